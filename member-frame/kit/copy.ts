import { useState } from 'react';
import { copyToClipboard } from '@/platform/clipboard';
import { bvAlert } from '@/services/alert';
import { useEffectWhen } from './useEffectWhen';

/**
 * Copies a text, and shows an alert if there is a `title`. Returns whether copying worked. Failures
 * show no alert.
 */
export async function copyText(text: string, title?: string, message?: string): Promise<boolean> {
  try {
    await copyToClipboard(text);
  } catch {
    return false;
  }
  if (title) bvAlert(title, message);
  return true;
}

/** For a button that says "Copied" for a while. */
export function useCopied(ms = 1600) {
  /** A new object for each copy, so that the time starts again. */
  const [copied, setCopied] = useState<object>();
  useEffectWhen(copied, () => setCopied(undefined), ms);
  return {
    copied: copied !== undefined,
    copy: async (text: string) => {
      if (await copyText(text)) setCopied({});
    },
  };
}
