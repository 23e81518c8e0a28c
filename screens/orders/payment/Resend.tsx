import { useState } from 'react';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { type Order, OrderError, orderApi } from '@/member-frame/data/orders';
import { Button } from '@/member-frame/kit';
import { useAction } from '@/member-frame/kit/useAction';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { paymentOnce } from '@/screens/orders/checkout';
import type { LiveOrder } from '@/screens/orders/useOrder';
import { serverNow, serverTime } from '@/utils/time';

const LOCKED_S = 90;

interface ResendProps {
  order: Order;
  liveOrder: LiveOrder;
  checkNow: () => Promise<Order | undefined>;
  /**
   * Called with the server's message if it refuses another prompt because the order is no longer
   * possible.
   */
  onRefused: (message: string) => void;
}

/**
 * Sends the prompt again after the last one has expired. Needs `sentAt` as its React key, so that
 * each prompt has its own timer.
 */
export function Resend({ order, liveOrder, checkNow, onRefused }: ResendProps) {
  const { id, payment, updatesOptIn } = order;
  const { sentAt } = payment;
  const [endsAt] = useState(() => Math.min(serverNow(), serverTime(sentAt)) + LOCKED_S * 1000);
  const countdown = useCountdown(sentAt ? endsAt : undefined);
  const secondsLeft = sentAt ? countdown : LOCKED_S;

  const sending = useAction(
    async (phone: string, withUpdates: boolean, previousSentAt: string) => {
      const key = currentIdempotencyKey();
      // The payment may have been made or refused since the last check. Then no new prompt is
      // needed.
      const latest = await checkNow();
      if (latest?.state === 'pending_payment' && latest.payment.sentAt === previousSentAt) {
        const reply = liveOrder.change(() =>
          withIdempotencyKey(key, () => orderApi.pay(id, phone, withUpdates)),
        );
        await reply.catch((error) => {
          if (error instanceof OrderError) onRefused(error.message);
          throw error;
        });
      }
      return 'sent';
    },
    {
      alert: 'Prompt not sent',
      once: {
        ...paymentOnce(id),
        async check(_phone, _withUpdates, previousSentAt) {
          // Without an earlier prompt to compare with, nobody can tell whether this one was sent.
          const latest = previousSentAt ? await checkNow() : undefined;
          return latest && latest.payment.sentAt !== previousSentAt ? 'sent' : undefined;
        },
        // Before the reply comes, the member may have paid with the first prompt.
        isQuiet: true,
      },
    },
  );
  return (
    <Button
      title={`Didn't get the prompt? Resend${secondsLeft > 0 ? ` in ${secondsLeft}s` : ''}`}
      variant="secondary"
      disabled={secondsLeft > 0}
      busy={sending.busy}
      onPress={() => void sending.run(payment.phone, updatesOptIn, sentAt)}
    />
  );
}
