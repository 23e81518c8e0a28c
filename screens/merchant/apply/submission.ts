import type { Once } from '../../../member-frame/kit/once';
import { applyApi, isOpen, type Saved } from './calls';

/** The application goes to the reviewers once, from whatever page. */
export const SUBMISSION: Once<[], Saved, never> = {
  name: 'shop application',
  told: () => ['your application', 'submitted'],
  async ask() {
    const { application } = await applyApi.get();
    return application && !isOpen(application) ? { application, missing: [] } : undefined;
  },
};
