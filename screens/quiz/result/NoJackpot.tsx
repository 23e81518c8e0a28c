import { Notice } from '../../../member-frame/kit/Notice';
import { minutesAndSeconds } from '../../../utils/dates';
import { LIMIT_SECONDS } from '../../../utils/quizPay';

const LIMIT = `the time limit of ${minutesAndSeconds(LIMIT_SECONDS)}`;

/** True even if the life wasn't needed, which the phone can't always tell. */
const LIFE = 'No jackpot was paid. To win it, you need 10 right answers without an extra life.';

interface NoJackpotProps {
  /** The playing time. */
  seconds: number | undefined;
  /** An extra life made the round perfect. */
  withLife: boolean;
}

/** Says why a perfect round won no jackpot. */
export function NoJackpot({ seconds = 0, withLife }: NoJackpotProps) {
  const late =
    seconds > LIMIT_SECONDS
      ? `No jackpot was paid: the round took longer than ${LIMIT}.`
      : `No jackpot was paid. Your answers reached us too late to confirm that you gave them within ${LIMIT}.`;
  return <Notice tone="orange" text={withLife ? LIFE : late} />;
}
