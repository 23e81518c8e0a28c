import { useState } from 'react';
import { sendKey, underKey } from '../../../api/request';
import { type Order, OrderError, orderApi } from '../../../member-frame/data/orders';
import { Button } from '../../../member-frame/kit';
import { useAction } from '../../../member-frame/kit/useAction';
import { useCountdown } from '../../../member-frame/kit/useCountdown';
import { serverNow, serverTime } from '../../../utils/time';
import { paidOnce } from '../checkout';
import type { HeldOrder } from '../useOrder';

const LOCKED_S = 90;

interface ResendProps {
  order: Order;
  held: HeldOrder;
  look: () => Promise<Order | undefined>;
  /** The server sends no other prompt, in its words: the order can't be had as it is. */
  onRefused: (words: string) => void;
}

/** Sends the prompt again, once the last one has had its time. Each prompt has a button of its own. */
export function Resend({ order, held, look, onRefused }: ResendProps) {
  const { id, payment, updatesOptIn } = order;
  const { sentAt } = payment;
  const [endsAt] = useState(() => {
    const since = Math.max(0, serverNow() - serverTime(sentAt));
    return Date.now() + LOCKED_S * 1000 - since;
  });
  const counted = useCountdown(sentAt ? endsAt : undefined);
  const left = sentAt ? counted : LOCKED_S;

  const sending = useAction(
    async (phone: string, withUpdates: boolean, before: string) => {
      const key = sendKey();
      // It may have been paid or refused since the last look: what shows then needs no new prompt.
      const now = await look();
      if (now?.state === 'pending_payment' && now.payment.sentAt === before) {
        const asked = held.change(() => underKey(key, () => orderApi.pay(id, phone, withUpdates)));
        await asked.catch((error) => {
          if (error instanceof OrderError) onRefused(error.message);
          throw error;
        });
      }
      return 'sent';
    },
    {
      alert: 'Prompt not sent',
      once: {
        ...paidOnce(id),
        async ask(_phone, _withUpdates, before) {
          // The first prompt came after none, and says nothing of this one.
          const now = before ? await look() : undefined;
          return now && now.payment.sentAt !== before ? 'sent' : undefined;
        },
      },
    },
  );
  return (
    <Button
      title={`Didn't get the prompt? Resend${left > 0 ? ` in ${left}s` : ''}`}
      variant="secondary"
      disabled={left > 0}
      busy={sending.busy}
      onPress={() => void sending.run(payment.phone, updatesOptIn, sentAt)}
    />
  );
}
