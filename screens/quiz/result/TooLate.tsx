import { Notice } from '../../../member-frame/kit/Notice';

/** Why a perfect round brought no jackpot. */
export const TooLate = () => (
  <Notice
    tone="orange"
    text="All 10 are right, but not inside the time limit of 2:30. The jackpot needs both."
  />
);
