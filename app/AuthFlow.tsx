import { lazy, useState } from 'react';
import { useBackButton } from '../platform/backButton';

const V1Welcome = lazy(() => import('../screens/onboarding/Welcome'));
const V1Auth = lazy(() => import('../screens/onboarding/Auth'));
const V1Events = lazy(() => import('../screens/onboarding/Events'));
const V1FeaturedOffers = lazy(() => import('../screens/onboarding/FeaturedOffers'));

type Tab = 'welcome' | 'events' | 'offers' | 'signup' | 'login';

/** What a visitor sees before signing in. */
export default function V1AuthFlow() {
  const [tab, setTab] = useState<Tab>('welcome');
  const toWelcome = () => setTab('welcome');
  useBackButton(() => {
    if (tab === 'welcome') return false;
    toWelcome();
    return true;
  });
  if (tab === 'events') return <V1Events onBack={toWelcome} />;
  if (tab === 'offers') {
    return <V1FeaturedOffers onBack={toWelcome} onGetStarted={() => setTab('signup')} />;
  }
  if (tab !== 'welcome') return <V1Auth initialTab={tab} onBack={toWelcome} />;
  return (
    <V1Welcome
      onGetStarted={() => setTab('signup')}
      onLogin={() => setTab('login')}
      onEvents={() => setTab('events')}
      onOffers={() => setTab('offers')}
    />
  );
}
