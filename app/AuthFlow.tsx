import { lazy, Suspense, useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { useBackButton } from '../platform/backButton';
import { whenIdle } from '../platform/idle';
import { c } from '../theme/tokens';

const V1Welcome = lazy(() => import('../screens/onboarding/Welcome'));
const loadAuth = () => import('../screens/onboarding/Auth');
const V1Auth = lazy(loadAuth);
const V1Events = lazy(() => import('../screens/onboarding/Events'));
const V1FeaturedOffers = lazy(() => import('../screens/onboarding/FeaturedOffers'));

type Tab = 'welcome' | 'events' | 'offers' | 'signup' | 'login';

/** What a visitor sees before signing in. */
export default function V1AuthFlow() {
  const [tab, setTab] = useState<Tab>('welcome');
  const toWelcome = () => setTab('welcome');
  // The first page stands by now; the next one comes before it is asked for.
  useEffect(() => whenIdle(() => void loadAuth().catch(() => undefined)), []);
  useBackButton(() => {
    if (tab === 'welcome') return false;
    toWelcome();
    return true;
  });
  if (tab === 'welcome') {
    return (
      <V1Welcome
        onGetStarted={() => setTab('signup')}
        onLogin={() => setTab('login')}
        onEvents={() => setTab('events')}
        onOffers={() => setTab('offers')}
      />
    );
  }
  return <Suspense fallback={<Coming />}>{content(tab)}</Suspense>;

  function content(shown: Exclude<Tab, 'welcome'>) {
    if (shown === 'events') return <V1Events onBack={toWelcome} />;
    if (shown === 'offers') {
      return <V1FeaturedOffers onBack={toWelcome} onGetStarted={() => setTab('signup')} />;
    }
    return <V1Auth initialTab={shown} onBack={toWelcome} />;
  }
}

function Coming() {
  return <ActivityIndicator size="large" color={c.green} style={styles.coming} />;
}

const styles = StyleSheet.create({ coming: { flex: 1 } });
