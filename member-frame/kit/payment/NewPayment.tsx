import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { bvAlert } from '@/services/alert';

const TITLE = 'Start a new payment';

/** For a page that waits for M-Pesa. Pass `startOver` of `usePayment` as `onPress`. */
export const NewPayment = ({ onPress }: { onPress: () => void }) => (
  <TextLink muted title={TITLE} onPress={onPress} />
);

export const askForNewPayment = (startPayment: () => void) =>
  bvAlert(
    `${TITLE}?`,
    'If you have already entered your PIN, the first payment may still go through, and you would pay twice.',
    [
      { text: 'Keep waiting', style: 'cancel' },
      { text: TITLE, style: 'destructive', onPress: startPayment },
    ],
  );
