/** Shown if the server kept the work as a draft. */
export const BAD_LINK =
  'That proof link could not be validated, so nothing was submitted. Check the link and try again.';
