import { useOnce } from '../../../member-frame/kit/useOnce';
import { applyApi, type MerchantApplication } from './applyApi';

const UNSURE =
  'We could not find out whether your application arrived. Check your connection and try again.';

/** Hands the application to the reviewers, once. */
export const useSubmitting = () => useOnce(applyApi.submit, findSubmitted, UNSURE);

/** Whether an application whose answer was lost has arrived all the same. */
async function findSubmitted(): Promise<MerchantApplication | undefined> {
  const { application } = await applyApi.get();
  const isOpen = application?.state === 'draft' || application?.state === 'changes';
  return isOpen ? undefined : application;
}
