import { Notice } from '../../../member-frame/kit/Notice';

export const AWAITED = 'This is no practice: your next round counts for a battle or a cup.';

/** Says that a free round counts, as members would think it is practice. */
export const Awaited = () => <Notice tone="orange" icon="trophy-outline" text={AWAITED} />;
