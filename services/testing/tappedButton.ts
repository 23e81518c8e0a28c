import type { TapTarget } from '@/platform/tapRule';

/** A button for tests that call `beginTap`. Its text never changes. */
export const tappedButton: TapTarget = {
  isConnected: true,
  textContent: '',
  contains: () => true,
  getBoundingClientRect: () => ({ left: 0, top: 0, right: 44, bottom: 44 }),
};
