import { Notice } from '../../../member-frame/kit/Notice';

const LIMIT_SECONDS = 150;

/** Why a perfect round brought no jackpot; an extra life can have made it perfect. */
export const TooLate = ({ seconds = 0 }: { seconds: number | undefined }) => (
  <Notice
    tone="orange"
    text={
      seconds > LIMIT_SECONDS
        ? 'No jackpot was paid: the round took longer than the time limit of 2:30.'
        : 'No jackpot was paid. It takes 10 right answers that reach us soon enough to be sure that they were given inside the time limit of 2:30.'
    }
  />
);
