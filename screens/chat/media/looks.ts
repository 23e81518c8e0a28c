import { c } from '@/theme/tokens';

/** Returns the colours of an attachment. `isMine` means that the signed-in member sent it. */
export const lookOf = (isMine: boolean) => (isMine ? OWN_COLOURS : RECEIVED_COLOURS);

const OWN_COLOURS = {
  fill: c.greenDark,
  text: c.white,
  soft: 'rgba(255,255,255,0.8)',
  faint: 'rgba(255,255,255,0.4)',
  tile: 'rgba(255,255,255,0.18)',
};

const RECEIVED_COLOURS = {
  fill: c.chip,
  text: c.text,
  soft: c.muted,
  faint: '#C9CFD8',
  tile: c.white,
};
