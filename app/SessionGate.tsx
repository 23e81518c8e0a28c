import { type ReactNode, useDeferredValue, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { loadable } from '../member-frame/kit/loadable';
import { LiveText } from '../platform/Live';
import { auth, authStore } from '../services/auth';
import { c, space, type } from '../theme/tokens';
import { useStore } from '../utils/store';
import { V1AuthFlow } from './AuthFlow';
import { SplashScreen } from './SplashScreen';

const MainApp = loadable(async () => {
  const main = await import('./MainApp');
  await main.ready;
  return main;
}, SplashScreen);
const OnboardingPasswordScreen = loadable(
  () => import('../screens/onboarding/Password'),
  SplashScreen,
);
const V1Username = loadable(() => import('../screens/onboarding/Username'), SplashScreen);

/** Fetches what follows the splash for members. */
export const getReady = (): Promise<unknown> => MainApp.load().catch(() => undefined);

/** Decides what fills the screen; the first match wins. */
export function AppContent() {
  // Drawn in small pieces: a whole frame at once would freeze a slow phone.
  const now = useStore(authStore);
  const { user, loading, waiting, expired } = useDeferredValue(now);
  const [usernameSkipped, setUsernameSkipped] = useState(false);
  // Nothing of the last member stays on show until the next one's frame is drawn.
  const isAnother = user && now.user && user.uid !== now.user.uid;
  if (loading || isAnother) return <SplashScreen />;
  if (!user) {
    return (
      <Padded>
        {waiting && <Strip text={NO_CONNECTION} />}
        {expired && <Strip text="You were signed out. Log in again." />}
        <V1AuthFlow />
      </Padded>
    );
  }
  if (user.mustResetPassword) {
    return (
      <Padded>
        <OnboardingPasswordScreen onNext={auth.refresh} onBack={auth.refresh} />
      </Padded>
    );
  }
  // A username that could not be read is not an empty one.
  if (user.username === '' && !usernameSkipped) {
    return (
      <Padded>
        <V1Username onDone={auth.refresh} onSkip={() => setUsernameSkipped(true)} />
      </Padded>
    );
  }
  return <MainApp key={user.uid} />;
}

const NO_CONNECTION =
  'Brivano can’t be reached. You are still signed in and go on as soon as there is a connection.';

/** A member who finds the way in instead of the home must not think that the account is gone. */
function Strip({ text }: { text: string }) {
  return (
    <LiveText style={styles.notice} role="status">
      {text}
    </LiveText>
  );
}

function Padded({ children }: { children: ReactNode }) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View role="main" style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
  notice: {
    ...type.small,
    paddingHorizontal: space.lg,
    paddingVertical: space.sm,
    color: c.goldDark,
    backgroundColor: c.orangeSoft,
    textAlign: 'center',
  },
});
