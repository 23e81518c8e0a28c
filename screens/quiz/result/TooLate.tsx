import { Notice } from '../../../member-frame/kit/Notice';
import { minutesAndSeconds } from '../../../utils/dates';
import { LIMIT_SECONDS } from '../../../utils/quizPay';

const LIMIT = `the time limit of ${minutesAndSeconds(LIMIT_SECONDS)}`;

/** Says why a perfect round won no jackpot. An extra life may have made it perfect. */
export const TooLate = ({ seconds = 0 }: { seconds: number | undefined }) => (
  <Notice
    tone="orange"
    text={
      seconds > LIMIT_SECONDS
        ? `No jackpot was paid: the round took longer than ${LIMIT}.`
        : `No jackpot was paid. Your answers reached us too late to confirm that you gave them within ${LIMIT}.`
    }
  />
);
