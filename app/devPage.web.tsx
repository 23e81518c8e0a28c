/*
 * Picks a page by the exact path in the address bar, once, when the module loads, and exports its
 * element, or `undefined` for other paths.
 */
import type { ComponentType, ReactNode } from 'react';
import { loadable } from '@/member-frame/kit/loadable';

/** Pages for developers, by their path in the browser. */
const PAGES: Record<string, ComponentType | undefined> = {
  '/kit': loadable(() => import('@/screens/kitGallery/KitGallery')),
  '/older': loadable(() => import('@/screens/onboarding/older/OlderWayIn')),
  '/recorder': loadable(() => import('./recording/RecorderPage')),
};

/**
 * `/kit/` with a slash at the end finds nothing.
 */
const Page = PAGES[window.location.pathname];

export const devPage: ReactNode = Page && <Page />;
