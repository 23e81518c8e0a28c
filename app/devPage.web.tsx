import { type ComponentType, lazy, type ReactNode, Suspense } from 'react';

/** Pages for whoever works on the app, by their address in the browser. */
const PAGES: Record<string, ComponentType | undefined> = {
  '/kit': lazy(() => import('../screens/gallery/KitGallery')),
  '/recorder': lazy(() => import('./recording/RecorderPage')),
};

const Page = PAGES[window.location.pathname];

export const devPage: ReactNode = Page && (
  <Suspense>
    <Page />
  </Suspense>
);
