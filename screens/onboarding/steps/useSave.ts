import { api } from '@/api/backend';
import { useAction } from '@/member-frame/kit/useAction';
import { meStore } from '@/services/me';

/** Saves the member's answer and opens the next step, even if saving failed. */
export function useSave(onNext: () => void) {
  const { busy: isSaving, run } = useAction(
    async (answers: object) => {
      await api.saveOnboarding(answers).catch(() => undefined);
      void meStore.refreshAfterChange();
    },
    { onDone: onNext },
  );
  const save = (answers?: object) => (answers ? run(answers) : onNext());
  return { isSaving, save };
}
