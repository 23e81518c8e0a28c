import { useEffect, useEffectEvent, useState } from 'react';
import { messageOf } from '../../../utils/failure';
import { type OfferQuote, workspaceApi } from '../calls';

/** Typing goes on within it. */
const PAUSE_MS = 350;

interface Quoted {
  quote?: OfferQuote;
  problem?: string;
}

type Asked = Parameters<typeof workspaceApi.quoteOffer>[0];

/** What the server makes of a saving while it is typed; only its newest answer counts. */
export function useQuote(asked: Asked, isAsked: boolean): Quoted {
  const { itemId, discountType, discountValue, maxRedemptions } = asked;
  const [quoted, setQuoted] = useState<Quoted>({});
  const ask = useEffectEvent(() => workspaceApi.quoteOffer(asked));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them changes the answer.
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
