import { useEffect, useRef, useState } from 'react';
import { copy } from '../../platform/clipboard';
import { bvAlert } from '../../services/alert';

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
  const [copied, setCopied] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return {
    copied,
    copy: async (text: string) => {
      if (!(await copyText(text))) return;
      clearTimeout(timer.current);
      setCopied(true);
      timer.current = setTimeout(() => setCopied(false), ms);
    },
  };
}
