import { NOTHING_DONE, type Once } from '@/member-frame/kit/once';
import { applyApi, isEditable, type SaveResult } from './calls';

/** Submits the application once, although two pages can submit it. */
export const SUBMISSION: Once<[], SaveResult, never> = {
  name: 'shop application',
  describe: () => ['your application', 'submitted'],
  async check() {
    const { application } = await applyApi.get();
    if (!application) return undefined;
    return isEditable(application) ? NOTHING_DONE : { application, missing: [] };
  },
};
