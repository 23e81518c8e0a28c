/*
 * Shows a signed-out visitor one page at a time, chosen by a single `tab` value. The pages'
 * callbacks and the phone's back button change that value, and 'events', 'offers' and the sign-up
 * page lead back to 'welcome'. These three are fetched on demand behind a spinner, and idle time
 * is used to fetch the sign-up page early and to stop notifications.
 */
import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { loadable } from '@/member-frame/kit/loadable';
import { useBackButton } from '@/platform/backButton';
import { whenIdle } from '@/platform/idle';
import { useStepChange } from '@/platform/tapRule';
import V1Welcome from '@/screens/onboarding/Welcome';
import { authStore } from '@/services/auth';
import { stopNotifications } from '@/services/stopNotifications';
import { c } from '@/theme/tokens';
import { useStore } from '@/utils/store';

const V1Auth = loadable(() => import('@/screens/onboarding/Auth'), LoadingPage);
const V1Events = loadable(() => import('@/screens/onboarding/Events'), LoadingPage);
const V1FeaturedOffers = loadable(() => import('@/screens/onboarding/FeaturedOffers'), LoadingPage);

/**
 * 'signup' and 'login' render the same `V1Auth` page and differ only in the `initialTab` it gets.
 */
type Tab = 'welcome' | 'events' | 'offers' | 'signup' | 'login';

/** What a visitor sees before signing in. */
export function V1AuthFlow() {
  const [tab, setTab] = useState<Tab>('welcome');
  /** Always the same object, because the first page's content is cached by it. */
  const [firstStep] = useState({});
  const showWelcome = () => setTab('welcome');
  useStepChange(tab);
  // The first page is visible by now. The next one is loaded before it is needed.
  useEffect(() => whenIdle(() => void V1Auth.load().catch(() => undefined)), []);
  const isSignedOut = !useStore(authStore).isWaiting;
  // The dependency is a boolean, so other changes in the auth store don't stop the notifications
  // again. What `whenIdle` returns becomes the cleanup of the effect.
  useEffect(
    () => (isSignedOut ? whenIdle(() => void stopNotifications()) : undefined),
    [isSignedOut],
  );
  // `false` reports the press as unused, because there is no earlier page to show here.
  useBackButton(() => {
    if (tab === 'welcome') return false;
    showWelcome();
    return true;
  });
  return (
    <>
      {tab === 'welcome' && (
        <HistoryStep value={firstStep}>
          <V1Welcome
            onGetStarted={() => setTab('signup')}
            onLogin={() => setTab('login')}
            onEvents={() => setTab('events')}
            onOffers={() => setTab('offers')}
          />
        </HistoryStep>
      )}
      {tab === 'events' && <V1Events onBack={showWelcome} />}
      {tab === 'offers' && (
        <V1FeaturedOffers onBack={showWelcome} onGetStarted={() => setTab('signup')} />
      )}
      {(tab === 'signup' || tab === 'login') && <V1Auth initialTab={tab} onBack={showWelcome} />}
    </>
  );
}

function LoadingPage() {
  return <ActivityIndicator size="large" color={c.green} style={styles.coming} />;
}

const styles = StyleSheet.create({ coming: { flex: 1 } });
