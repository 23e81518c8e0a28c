import { lazy, type ReactNode, Suspense } from 'react';

const KitGallery = lazy(() => import('../screens/gallery/KitGallery'));

/** At the address /kit the browser shows the pieces from which the screens are made. */
export const devPage: ReactNode =
  window.location.pathname === '/kit' ? (
    <Suspense>
      <KitGallery />
    </Suspense>
  ) : undefined;
