import { useRef, useState } from 'react';
import { type CommunityMe, getMe, updateMe } from '../../../member-frame/data/ownProfile';
import { useForm } from '../../../member-frame/kit/forms/useForm';
import { useOnto } from '../../../member-frame/kit/forms/useOnto';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { tellFailure } from '../../../member-frame/kit/tellFailure';
import { useAsync } from '../../../member-frame/kit/useAsync';
import { meStore } from '../../../services/me';
import { sameContent } from '../../../utils/same';
import { birthdayProblem, EMPTY, fieldsOf, type ProfileValues, valuesOf } from './values';

/** The own profile, and the form that is filled from it once: what is typed since then stays. */
export function useProfileForm(onSaved: () => void) {
  const [me, setMe] = useState<CommunityMe>();
  /** Later reads bring photos only. */
  const isFilled = useRef(false);
  const reads = useRef({ asked: 0, shown: 0 });
  const form = useForm({ name: 'your profile', initial: EMPTY, send, done: onSaved });
  /** What the form was filled with, also on an earlier visit: all else in it was typed. */
  const [before, setBefore] = useTyped('before', () => ({ values: EMPTY }));
  const onto = useOnto(before.values, (values) => values);

  async function send(values: ProfileValues) {
    try {
      const problem = birthdayProblem(values.dob);
      if (problem) throw new Error(problem);
      // Else an old phone would take back what was changed on the new one, such as who may see it.
      const newest = await getMe();
      const saved = await updateMe(fieldsOf(onto(valuesOf(newest), values), newest));
      void meStore.renew();
      return saved;
    } catch (error) {
      tellFailure('Could not save', error);
      throw error;
    }
  }

  /** Of two reads that cross each other the one that began later counts. */
  async function read(): Promise<void> {
    const mine = ++reads.current.asked;
    const found = await getMe();
    if (mine < reads.current.shown) return;
    reads.current.shown = mine;
    setMe(found);
    if (isFilled.current) return;
    isFilled.current = true;
    const values = valuesOf(found);
    if (form.changed) form.accept(before.values, values);
    else form.fill(values);
    setBefore({ values });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: each visit reads the profile once
  const load = useAsync(read, []);
  // On the way back the form is there before the profile is.
  const changed = !sameContent(form.values, before.values);
  return { form, changed, me, setMe, load, readAgain: () => read().catch(() => undefined) };
}
