import { useEffect, useEffectEvent, useState } from 'react';
import { messageOf } from '../../../utils/failure';
import { type OfferQuote, workspaceApi } from '../calls';

/** If no key is pressed for this long, typing has stopped. */
const PAUSE_MS = 350;

interface Quoted {
  quote?: OfferQuote;
  problem?: string;
}

type Asked = Parameters<typeof workspaceApi.quoteOffer>[0];

/**
 * Asks the server what an offer would cost while it is typed. Only the reply to the newest request
 * counts.
 */
export function useQuote(asked: Asked, isAsked: boolean): Quoted {
  const { itemId, discountType, discountValue, maxRedemptions } = asked;
  const [quoted, setQuoted] = useState<Quoted>({});
  const ask = useEffectEvent(() => workspaceApi.quoteOffer(asked));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them changes the quote.
  useEffect(() => {
    if (!isAsked) {
      setQuoted({});
      return;
    }
    let current = true;
    const settle = (outcome: Quoted) => {
      if (current) setQuoted(outcome);
    };
    const timer = setTimeout(() => {
      ask().then(
        ({ quote }) => settle({ quote }),
        (error) => settle({ problem: messageOf(error) || 'Check the discount.' }),
      );
    }, PAUSE_MS);
    return () => {
      current = false;
      clearTimeout(timer);
    };
  }, [isAsked, itemId, discountType, discountValue, maxRedemptions]);

  return quoted;
}
