import { Notice } from '../../../member-frame/kit/Notice';

export const AWAITED = 'This is no practice: your next round counts for a battle or a cup.';

/** Stands by a free round that would be taken for practice. */
export const Awaited = () => <Notice tone="orange" icon="trophy-outline" text={AWAITED} />;
