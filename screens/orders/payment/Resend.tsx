import { useState } from 'react';
import { type Order, orderApi } from '../../../member-frame/data/orders';
import { Button } from '../../../member-frame/kit';
import { usePrompt } from '../../../member-frame/kit/payment/usePrompt';
import { useAction } from '../../../member-frame/kit/useAction';
import { useCountdown } from '../../../member-frame/kit/useCountdown';
import { serverTime } from '../../../utils/time';
import type { HeldOrder } from '../useOrder';

const LOCKED_S = 90;

interface ResendProps {
  order: Order;
  held: HeldOrder;
  look: () => Promise<Order | undefined>;
}

/** Sends the prompt again, once the last one has had its time. Each prompt has a button of its own. */
export function Resend({ order, held, look }: ResendProps) {
  const { id, payment, updatesOptIn } = order;
  const { sentAt } = payment;
  // A phone whose clock is slow would wait for longer.
  const [endsAt] = useState(() => Math.min(serverTime(sentAt), Date.now()) + LOCKED_S * 1000);
  const counted = useCountdown(sentAt ? endsAt : undefined);
  const left = sentAt ? counted : LOCKED_S;

  const isNewer = (now?: Order) => now && now.payment.sentAt !== sentAt;
  const prompt = usePrompt(
    async () => {
      await held.change(() => orderApi.pay(id, payment.phone, updatesOptIn));
      return 'sent';
    },
    async () => (isNewer(await look()) ? 'sent' : undefined),
  );
  const sending = useAction(
    async () => {
      // It may have been paid or refused since the last look: what shows then needs no new prompt.
      const now = await look();
      if (now?.state !== 'pending_payment' || isNewer(now)) return;
      await prompt();
    },
    { alert: 'Prompt not sent' },
  );
  return (
    <Button
      title={`Didn't get the prompt? Resend${left > 0 ? ` in ${left}s` : ''}`}
      variant="secondary"
      disabled={left > 0}
      busy={sending.busy}
      onPress={sending.run}
    />
  );
}
