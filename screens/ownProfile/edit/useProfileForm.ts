import { useRef, useState } from 'react';
import { type CommunityMe, getMe, updateMe } from '@/member-frame/data/ownProfile';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { useRebasedValues } from '@/member-frame/kit/forms/useRebasedValues';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { meStore } from '@/services/me';
import { sameContent } from '@/utils/same';
import {
  birthdayProblem,
  EMPTY_VALUES,
  fieldsOf,
  nameProblems,
  type ProfileValues,
  valuesOf,
} from './values';

/** Loads the member's own profile, and fills the form from it once, so that typed text stays. */
export function useProfileForm(onSaved: () => void) {
  const [me, setMe] = useState<CommunityMe>();
  /** Whether the form was filled. Later loads only update the photos. */
  const isFilled = useRef(false);
  const readCount = useRef(0);
  const shownReadNumber = useRef(0);
  /** What the form was filled with, even on an earlier visit. Any other value was typed. */
  const [original, setOriginal] = useFormDraft('before', () => ({ values: EMPTY_VALUES }), {
    copy: 'profile before',
  });
  // Android may end the app while the member chooses a photo.
  const lifetime = { copy: 'profile' };
  const form = useForm({
    name: 'your profile',
    lifetime,
    initial: EMPTY_VALUES,
    check: (values) => nameProblems(values, original.values),
    send: saveProfile,
    onDone: onSaved,
  });
  const rebase = useRebasedValues(original.values, (values) => values);

  async function saveProfile(values: ProfileValues) {
    try {
      const problem = birthdayProblem(values.dob);
      if (problem) throw new Error(problem);
      // Otherwise this phone would undo changes from another one, such as who can see the profile.
      const newest = await getMe();
      const saved = await updateMe(fieldsOf(rebase(valuesOf(newest), values), newest));
      void meStore.refreshAfterChange();
      return saved;
    } catch (error) {
      showFailure('Could not save', error);
      throw error;
    }
  }

  /** Loads the profile. If two loads overlap, the one that started later counts. */
  async function read(): Promise<void> {
    const readNumber = ++readCount.current;
    const latest = await getMe();
    if (readNumber < shownReadNumber.current) return;
    shownReadNumber.current = readNumber;
    setMe(latest);
    if (isFilled.current) return;
    isFilled.current = true;
    const values = valuesOf(latest);
    if (form.isChanged) form.accept(original.values, values);
    else form.fill(values);
    setOriginal({ values });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the profile loads once on each visit
  const load = useAsync(read, []);
  // When the member comes back, the form is filled before the profile has loaded.
  const isChanged = me ? form.isChanged : !sameContent(form.values, original.values);
  return { form, isChanged, me, setMe, load, readAgain: () => read().catch(() => undefined) };
}
