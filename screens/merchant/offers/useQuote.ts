import { useEffect, useEffectEvent, useState } from 'react';
import { type OfferQuote, workspaceApi } from '@/screens/merchant/calls';
import { messageOf } from '@/utils/failure';

/** If no key is pressed for this long, typing has stopped. */
const PAUSE_MS = 350;

interface QuoteResult {
  quote?: OfferQuote;
  problem?: string;
}

type QuoteRequest = Parameters<typeof workspaceApi.quoteOffer>[0];

/**
 * Asks the server what an offer would cost while it is typed. Only the reply to the newest request
 * counts.
 */
export function useQuote(request: QuoteRequest, isComplete: boolean): QuoteResult {
  const { itemId, discountType, discountValue, maxRedemptions } = request;
  const [result, setResult] = useState<QuoteResult>({});
  const readQuote = useEffectEvent(() => workspaceApi.quoteOffer(request));

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them changes the quote.
  useEffect(() => {
    if (!isComplete) {
      setResult({});
      return;
    }
    let isLatest = true;
    const showResult = (newResult: QuoteResult) => {
      if (isLatest) setResult(newResult);
    };
    const timer = setTimeout(() => {
      readQuote().then(
        ({ quote }) => showResult({ quote }),
        (error) => showResult({ problem: messageOf(error) || 'Check the discount.' }),
      );
    }, PAUSE_MS);
    return () => {
      isLatest = false;
      clearTimeout(timer);
    };
  }, [isComplete, itemId, discountType, discountValue, maxRedemptions]);

  return result;
}
