import { useEffect, useRef, useState } from 'react';
import { api } from '../../../api/backend';

/** Saves a step's answer and goes on. A lost answer must not hold the member up. */
export function useSave(onNext: () => void) {
  const [saving, setSaving] = useState(false);
  const sending = useRef(false);
  const open = useRef(false);
  useEffect(() => {
    open.current = true;
    return () => {
      open.current = false;
    };
  }, []);

  async function save(answers?: object) {
    if (sending.current) return;
    if (answers) {
      sending.current = true;
      setSaving(true);
      await api.saveOnboarding(answers).catch(() => undefined);
      sending.current = false;
      // Whoever left the step meanwhile is somewhere else already.
      if (!open.current) return;
      setSaving(false);
    }
    onNext();
  }

  return { saving, save };
}
