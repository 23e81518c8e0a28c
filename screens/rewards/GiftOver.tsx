import { Notice } from '../../member-frame/kit/Notice';

/** In place of the ways to hand on a link that brings nobody anything any more. */
export const GiftOver = () => (
  <Notice text="A friend has unlocked this gift, or its 7 days are over: the link gives nobody else anything." />
);
