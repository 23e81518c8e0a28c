import { type ReactNode, useDeferredValue, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Column } from '@/member-frame/kit/Column';
import { loadable } from '@/member-frame/kit/loadable';
import { LiveRegionText } from '@/platform/LiveRegion';
import { auth, authStore } from '@/services/auth';
import { deletionRequest } from '@/services/deletionRequest';
import { c, space, type } from '@/theme/tokens';
import { useStore } from '@/utils/store';
import { V1AuthFlow } from './AuthFlow';
import { SplashScreen } from './SplashScreen';

const MainApp = loadable(async () => {
  const main = await import('./MainApp');
  await main.formsReady;
  return main;
}, SplashScreen);
const OnboardingPasswordScreen = loadable(
  () => import('@/screens/onboarding/Password'),
  SplashScreen,
);
const V1Username = loadable(() => import('@/screens/onboarding/Username'), SplashScreen);

/** Loads the code that members need after the splash. */
export const loadMainApp = (): Promise<unknown> => MainApp.load().catch(() => undefined);

/** If the session ended because the account was deleted, tells the member. */
async function finishDeletion(): Promise<void> {
  if (!(await deletionRequest.read())) return;
  // In a browser, this module is in the script that screens share, which has to load first.
  await loadMainApp();
  const deletion = await import('@/screens/account/care/useDeletion');
  await deletion.finishDeletion();
}

/** Decides what fills the screen. The first match wins. */
export function AppContent() {
  // Deferred, so that React renders in small steps. The whole frame at once would freeze a slow
  // phone.
  const currentState = useStore(authStore);
  const { user, loading, isWaiting, hasExpired } = useDeferredValue(currentState);
  const [hasSkippedUsername, setUsernameSkipped] = useState(false);
  useEffect(() => {
    if (hasExpired) finishDeletion().catch(() => undefined);
  }, [hasExpired]);
  const uid = user?.uid;
  useEffect(() => {
    // From now on, only this member's session can end, and their account exists.
    if (uid) void deletionRequest.drop();
  }, [uid]);
  // The last member's pages must not stay visible while the next member's frame is being rendered.
  const isOtherMember = user && currentState.user && user.uid !== currentState.user.uid;
  if (loading || isOtherMember) return <SplashScreen />;
  if (!user) {
    return (
      <Padded>
        {isWaiting && <Strip text={NO_CONNECTION} />}
        {hasExpired && <Strip text="You were signed out. Log in again." />}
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
  // An `undefined` username couldn't be loaded. Only an empty one is missing.
  if (user.username === '' && !hasSkippedUsername) {
    return (
      <Padded>
        <V1Username onDone={auth.refresh} onSkip={() => setUsernameSkipped(true)} />
      </Padded>
    );
  }
  return <MainApp key={user.uid} />;
}

const NO_CONNECTION =
  'Brivano can’t be reached. You are still signed in. The app will open as soon as there is a connection.';

/** Explains why members see the sign-in page, so that they don't think their account is gone. */
function Strip({ text }: { text: string }) {
  return (
    <LiveRegionText style={styles.notice} role="status">
      {text}
    </LiveRegionText>
  );
}

function Padded({ children }: { children: ReactNode }) {
  const { top, bottom } = useSafeAreaInsets();
  return (
    <View role="main" style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
      <Column>{children}</Column>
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
