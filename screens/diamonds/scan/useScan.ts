import { useRef, useState } from 'react';
import { merchantRepository, type ScanResult } from '@/member-frame/data/merchants';
import { errorText } from '@/member-frame/kit/errorText';
import { useAction } from '@/member-frame/kit/useAction';
import { pickQrCode } from '@/platform/qrPhoto';
import { messageOf } from '@/utils/failure';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';

/** A code that stays in view is sent again after this time. */
const REPEAT_MS = 1_500;

/** Codes printed on a merchant's card have at least as many characters. */
export const MIN_CODE_LENGTH = 8;

const TOO_SHORT = "That code looks too short. Check it against the merchant's card.";
const NO_CODE_FOUND = 'No QR code in that picture. Try another photo, or type the code.';

/**
 * Sends codes from the camera, a photo or the keyboard to the server, one at a time. Only the
 * server can tell whether a code is valid.
 */
export function useScan({ params, onNavigate }: Pick<ScreenProps, 'params' | 'onNavigate'>) {
  const offerId = number(params.offerId);
  const merchantId = number(params.merchantId);
  const [scanResult, setScanResult] = useState<ScanResult>();
  const lastCode = useRef({ text: '', at: 0 });

  async function checkCode(code: string, wasTyped = false): Promise<ScanResult> {
    if (wasTyped && code.length < MIN_CODE_LENGTH) throw new Error(TOO_SHORT);
    const result = await merchantRepository.scan(code).catch((error: unknown) => {
      throw new Error(errorText(messageOf(error) || 'unknown_code'));
    });
    const { id, name } = result.merchant;
    if (offerId && merchantId && id !== merchantId) {
      throw new Error(
        `That code belongs to ${name}. Scan the code at the shop this offer is from.`,
      );
    }
    return result;
  }

  const checking = useAction(checkCode, {
    onDone(result) {
      const { merchant, scanToken } = result;
      if (!offerId) setScanResult(result);
      else onNavigate('community-redeem', { offerId, merchantId: merchant.id, scanToken });
    },
  });

  const reading = useAction(
    async () => {
      const photo = await pickQrCode();
      if (!photo) return;
      if (!photo.text) throw new Error(NO_CODE_FOUND);
      await checking.run(photo.text);
    },
    { failure: 'We could not read that picture.' },
  );

  function clear(): void {
    checking.clear();
    reading.clear();
  }

  return {
    result: scanResult,
    isChecking: checking.busy,
    isReading: reading.busy,
    problem: reading.problem ?? checking.problem,
    clear,

    /** The camera calls this many times a second for the same code, also after a refusal. */
    async handleCode(text: string): Promise<void> {
      const isSame = text === lastCode.current.text && Date.now() - lastCode.current.at < REPEAT_MS;
      if (checking.busy || isSame) return;
      clear();
      await checking.run(text);
      lastCode.current = { text, at: Date.now() };
    },
    submitTypedCode(code: string): void {
      if (checking.busy) return;
      clear();
      void checking.run(code.replace(/\s+/g, '').toLowerCase(), true);
    },
    choosePhoto(): void {
      if (checking.busy) return;
      clear();
      void reading.run();
    },
    restart(): void {
      clear();
      setScanResult(undefined);
    },
  };
}

export type Scan = ReturnType<typeof useScan>;
