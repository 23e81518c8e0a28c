import { api } from '../../../api/backend';
import { useAction } from '../../../member-frame/kit/useAction';
import { meStore } from '../../../services/me';

/** Saves a step's answer and goes on. A lost answer must not hold the member up. */
export function useSave(onNext: () => void) {
  const { busy: saving, run } = useAction(
    async (answers: object) => {
      await api.saveOnboarding(answers).catch(() => undefined);
      void meStore.renew();
    },
    { done: onNext },
  );
  const save = (answers?: object) => (answers ? run(answers) : onNext());
  return { saving, save };
}
