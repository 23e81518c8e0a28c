import { lasting } from './lasting';

/** What members typed into forms and haven't sent yet. Loaded before the first page appears. */
export const unsentForms = lasting('v1.forms');
