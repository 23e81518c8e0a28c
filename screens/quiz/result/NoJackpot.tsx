import { Notice } from '@/member-frame/kit/Notice';
import { minutesAndSeconds } from '@/utils/dates';
import { JACKPOT_LIMIT_SECONDS } from '@/utils/quizPay';

const LIMIT_TEXT = `the time limit of ${minutesAndSeconds(JACKPOT_LIMIT_SECONDS)}`;

/** True even if the life wasn't needed, which the phone can't always tell. */
const LIFE = 'No jackpot was paid. To win it, you need 10 right answers without an extra life.';

interface NoJackpotProps {
  /** The playing time. */
  seconds: number | undefined;
  /** An extra life made the round perfect. */
  hasExtraLife: boolean;
}

/** Says why a perfect round won no jackpot. */
export function NoJackpot({ seconds = 0, hasExtraLife }: NoJackpotProps) {
  const lateText =
    seconds > JACKPOT_LIMIT_SECONDS
      ? `No jackpot was paid: the round took longer than ${LIMIT_TEXT}.`
      : `No jackpot was paid. Your answers reached us too late to confirm that you gave them within ${LIMIT_TEXT}.`;
  return <Notice tone="orange" text={hasExtraLife ? LIFE : lateText} />;
}
