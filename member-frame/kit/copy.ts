import { useState } from 'react';
import { copy } from '../../platform/clipboard';
import { bvAlert } from '../../services/alert';
import { useWhen } from './useWhen';

/** Copies a text and then says so. Tells whether it worked; a failure goes unsaid. */
export async function copyText(text: string, title?: string, message?: string): Promise<boolean> {
  try {
    await copy(text);
  } catch {
    return false;
  }
  if (title) bvAlert(title, message);
  return true;
}

/** For a button that reads "Copied" for a while. */
export function useCopied(ms = 1600) {
  /** The last time; each begins the while anew. */
  const [copied, setCopied] = useState<object>();
  useWhen(copied, () => setCopied(undefined), ms);
  return {
    copied: copied !== undefined,
    copy: async (text: string) => {
      if (await copyText(text)) setCopied({});
    },
  };
}
