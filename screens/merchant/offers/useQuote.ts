import { useEffect, useEffectEvent, useState } from 'react';
import { messageOf } from '../../../utils/failure';
import { type OfferQuote, workspaceApi } from '../calls';

/** If no key is pressed for this long, typing has stopped. */
const PAUSE_MS = 350;

interface Quoted {
  quote?: OfferQuote;
  problem?: string;
}

type QuoteRequest = Parameters<typeof workspaceApi.quoteOffer>[0];

/**
 * Asks the server what an offer would cost while it is typed. Only the reply to the newest request
 * counts.
 */
export function useQuote(request: QuoteRequest, isComplete: boolean): Quoted {
  const { itemId, discountType, discountValue, maxRedemptions } = request;
  const [quoted, setQuoted] = useState<Quoted>({});
  const readQuote = useEffectEvent(() => workspaceApi.quoteOffer(request));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them changes the quote.
  useEffect(() => {
    if (!isComplete) {
      setQuoted({});
      return;
    }
    let isLatest = true;
    const settle = (outcome: Quoted) => {
      if (isLatest) setQuoted(outcome);
    };
    const timer = setTimeout(() => {
      readQuote().then(
        ({ quote }) => settle({ quote }),
        (error) => settle({ problem: messageOf(error) || 'Check the discount.' }),
      );
    }, PAUSE_MS);
    return () => {
      isLatest = false;
      clearTimeout(timer);
    };
  }, [isComplete, itemId, discountType, discountValue, maxRedemptions]);

  return quoted;
}
