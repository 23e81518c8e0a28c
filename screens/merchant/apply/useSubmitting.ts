import { useOnce } from '../../../member-frame/kit/useOnce';
import { applyApi, isOpen, type MerchantApplication } from './calls';

const UNSURE =
  'We could not find out whether your application arrived. Check your connection and try again.';

type Submitted = Promise<MerchantApplication | undefined>;

/** Hands the application to the reviewers, once. */
export const useSubmitting = <Given extends unknown[]>(submit: (...given: Given) => Submitted) =>
  useOnce(submit, findSubmitted, UNSURE);

/** Whether an application whose answer was lost has arrived all the same. */
async function findSubmitted(): Submitted {
  const { application } = await applyApi.get();
  return application && isOpen(application) ? undefined : application;
}
