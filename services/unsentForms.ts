import { account } from '@/api/account';
import { createPersistentStore } from './createPersistentStore';

/** What members typed into forms and haven't sent yet. Loaded before the first page appears. */
export const unsentForms = createPersistentStore('v1.forms');

/** Returns the name for a form's copy, which is deleted when the member signs out. */
export const formCopyKey = (form: string, uid?: number): string =>
  unsentForms.nameOf(`copy of ${form}`, uid);

account.onChange((nextUid, hasExpired) => {
  // If the session has expired, or another member signs in after that, the text waits for its
  // member.
  if (hasExpired || nextUid !== undefined) return;
  for (const name of Object.keys(unsentForms.store.get())) {
    if (name.startsWith(formCopyKey(''))) void unsentForms.keep(name, undefined);
  }
});
