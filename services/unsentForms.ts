import { lasting } from './lasting';

/** What members typed into forms and have not sent yet. Read before the first page shows. */
export const unsentForms = lasting('v1.forms');
