import { Notice } from '../../../member-frame/kit/Notice';

const LIMIT_SECONDS = 150;

/** Why a perfect round brought no jackpot. */
export const TooLate = ({ seconds = 0 }: { seconds: number | undefined }) => (
  <Notice
    tone="orange"
    text={`All 10 are right, but ${
      seconds > LIMIT_SECONDS
        ? 'not inside the time limit of 2:30'
        : 'they reached us too late to be sure that they were given inside the time limit of 2:30'
    }. The jackpot needs both.`}
  />
);
