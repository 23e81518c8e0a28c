import { Notice } from '@/member-frame/kit/Notice';

export const NOT_PRACTICE = 'This isn’t practice. Your next round counts for a battle or a cup.';

/** Says that a free round counts. Members would otherwise think that it is practice. */
export const NotPracticeNotice = () => (
  <Notice tone="orange" icon="trophy-outline" text={NOT_PRACTICE} />
);
