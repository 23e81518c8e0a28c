import { useEffect, useReducer, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppHeader } from '@/member-frame/chrome/AppHeader';
import { tabsFor, V1_TAB_KEYS } from '@/member-frame/chrome/tabs';
import { V1Drawer } from '@/member-frame/chrome/V1Drawer';
import { V1TabBar } from '@/member-frame/chrome/V1TabBar';
import { publicRepository } from '@/member-frame/data/featured';
import { BarePageBack } from '@/member-frame/kit/BackArrow';
import { Column } from '@/member-frame/kit/Column';
import { leaveAllPages, leavePage } from '@/member-frame/kit/forms/useLeave';
import { useAppResume } from '@/member-frame/kit/useAppResume';
import { useBackButton } from '@/platform/backButton';
import { whenIdle } from '@/platform/idle';
import { useStepChange } from '@/platform/tapRule';
import { AccountStore } from '@/services/accountStore';
import { dismissQuestion } from '@/services/alert';
import { auth, authStore } from '@/services/auth';
import { refreshBalance } from '@/services/balance';
import { startMessageNotifications } from '@/services/chat/messageNotifier';
import { unread } from '@/services/chat/unread';
import { refreshFigures } from '@/services/headerFigures';
import { meStore } from '@/services/me';
import { pageCache } from '@/services/pageCache';
import { keepPushesRegistered } from '@/services/push';
import { unfinishedWork } from '@/services/unfinishedWork';
import { unsentForms } from '@/services/unsentForms';
import { resumeUploads } from '@/services/videos/resumeUploads';
import { colors } from '@/theme/colors';
import type { Navigate, RouteKey, RouteParams, RouteTarget } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { EmailVerifyBanner } from './EmailVerifyBanner';
import {
  type Destination,
  hardwareBack,
  isTab,
  type NavigatorState,
  navigate,
  startState,
} from './navigator';
import { Recorder } from './recording/Recorder';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';
import { fetchAhead, isWide, ScreenHost } from './ScreenHost';
import { useLinks } from './useLinks';

// Members see this page first, so its code is loaded while the server is asked who is signed in.
fetchAhead('community-home').catch(() => undefined);
publicRepository.prepare();

/**
 * Wait for this before forms open: they would be empty, and replace what was typed in an earlier
 * run.
 */
export const formsReady = unsentForms.read();

/**
 * In lower frames, a form has no room between the header and the tabs. The window of a laptop is
 * that low at 200% zoom.
 */
const LOW_FRAME = 400;

/** Asks first if the member would lose an unsent form or a running round. */
const logout = () => leavePage(() => leaveAllPages(() => void auth.logout()), true);

/** The member's place in the app. If the session expires, the same member continues there. */
const savedState = new AccountStore<NavigatorState | undefined>(undefined, true);

function initialState(): NavigatorState {
  const lastState = savedState.get();
  return lastState ? { ...lastState, isRestored: true } : startState();
}

/**
 * The frame for members. It owns the navigator and shows one screen at a time. Parts around the
 * screen that change automatically use their own stores, so that only they are rendered again.
 */
export default function MainApp() {
  const [state, dispatch] = useReducer(navigate, undefined, initialState);
  const [firstState] = useState(state);
  const [isMenuOpen, setMenuOpen] = useState(false);
  /**
   * Counts pages that were opened from outside the app. The header gets a new `key` each time,
   * which closes its menus.
   */
  const [outsideVisitCount, setOutsideVisitCount] = useState(0);
  const isStaff = useStore(authStore, ({ user }) => user?.is_system === true);
  const insets = useSafeAreaInsets();
  // Measures the frame, because the keyboard makes a browser's window lower.
  const [isLow, setLow] = useState(false);
  const measure = ({ nativeEvent }: LayoutChangeEvent) =>
    setLow(nativeEvent.layout.height - insets.top - insets.bottom < LOW_FRAME);
  const { key } = state.current;
  const isBare = isLow && !isTab(key);
  useStepChange(state.current);

  const openTarget = (target: Destination, params?: RouteParams, isRestored?: boolean) => {
    const openPage = () => dispatch({ type: 'go', target, params, isRestored });
    if (isTab(target)) leaveAllPages(openPage);
    else openPage();
  };
  const go = ((target: RouteTarget, params?: RouteParams) =>
    target === 'logout' ? logout() : openTarget(target, params)) as Navigate;
  /** For links outside the page, such as those in the menu. */
  const goFromFrame = ((target: RouteKey, params?: RouteParams) =>
    leavePage(() => go(target, params as never), isTab(target))) as Navigate;
  const openFromOutside = (target: Destination, params?: RouteParams) => {
    // The menus would cover the page.
    setMenuOpen(false);
    setOutsideVisitCount((count) => count + 1);
    dismissQuestion();
    leavePage(() => openTarget(target, params, true), isTab(target));
  };
  const frameProps = {
    onNavigate: go,
    onForward: (target: RouteKey, params?: RouteParams, finishedKeys?: readonly RouteKey[]) =>
      dispatch({ type: 'forward', from: state.current, key: target, params, finishedKeys }),
    onBack: () => dispatch({ type: 'back' }),
    isRestored: state.isRestored === true,
    onBalanceChange: refreshFrame,
  };

  useFreshFigures(key);
  useEffect(() => {
    // Don't return to the same page twice if the member hasn't used it, as it may be what ends the
    // session.
    savedState.set(state === firstState ? undefined : state);
  }, [state, firstState]);
  const saveState = () => savedState.set(state);
  /** Touches come from phones, the others from browsers. Text fields don't pass on their keys. */
  const touchHandlers = {
    onTouchStart: saveState,
    onPointerDown: saveState,
    onKeyDownCapture: saveState,
  };
  useLinks(openFromOutside);
  useEffect(() => {
    startMessageNotifications();
    whenIdle(() => {
      keepPushesRegistered();
      // The first page has requested a count, which can run now. On a slow phone it already has.
      unread.recountNow();
      void resumeUploads();
    });
    fetchTabs();
  }, []);
  const goBack = () => {
    const action = hardwareBack(state);
    if (action) dispatch(action);
    return action !== undefined;
  };
  useEffect(() => {
    console.log('[SAFE-AREA-DEBUG]', JSON.stringify(insets));
  }, [insets]);

  return (
    <View style={styles.frame} onLayout={measure}>
      <BackButton onPress={goBack} />
      <View role="banner" style={{ paddingTop: insets.top }}>
        {!isBare && (
          <AppHeader
            key={outsideVisitCount}
            onMenu={() => setMenuOpen(true)}
            onNavigate={goFromFrame}
            onLogout={logout}
          />
        )}
        <VerifyEmail />
      </View>
      <Column role="main" testID="screen" id={key} isWide={isWide(key)} {...touchHandlers}>
        <ScreenErrorBoundary routeKey={key} onGoHome={() => go('home')}>
          <BarePageBack value={isBare ? () => leavePage(goBack, true) : undefined}>
            <ScreenHost
              step={state.current}
              history={state.history}
              isStaff={isStaff}
              frame={frameProps}
            />
          </BarePageBack>
        </ScreenErrorBoundary>
      </Column>
      <View role="navigation" style={{ paddingBottom: insets.bottom }}>
        {!isBare && (
          <V1TabBar
            activeKey={key}
            onSelect={(tab) => goFromFrame(tab)}
            tabs={tabsFor(key, isStaff)}
          />
        )}
      </View>
      <V1Drawer
        open={isMenuOpen}
        onClose={() => setMenuOpen(false)}
        onNavigate={(target) => goFromFrame(target)}
        onLogout={logout}
        isAdmin={isStaff}
      />
      <Recorder routeKey={key} go={go} />
    </View>
  );
}

/** Rendered before the page, so that the page can handle the back button first. */
function BackButton({ onPress }: { onPress: () => boolean }) {
  useBackButton(onPress);
  return null;
}

/** Loads the figures around the screen again. */
function refreshFrame(): void {
  void refreshFigures();
  void refreshBalance();
  unread.refreshIfOld();
}

const LONG_AWAY_MS = 10 * 60_000;

function useFreshFigures(key: RouteKey): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: read again on every other screen
  useEffect(() => {
    refreshFrame();
    // The member may have changed the profile on another phone.
    void meStore.refreshIfOld();
  }, [key]);
  useEffect(() => pageCache.onInvalidate(refreshFrame), []);
  // Android may keep the app open for days. Members must see what is new without opening another
  // page.
  useAppResume((awayMs) => {
    refreshFrame();
    unread.scheduleRefresh();
    // The connection may be better now. Each attempt costs data, so not after every short break.
    if (awayMs > LONG_AWAY_MS) void resumeUploads();
    // Another tab may have sent a form that is open here too, or paid for the same thing.
    void unsentForms.read();
    void unfinishedWork.read();
  });
}

function VerifyEmail() {
  const isUnverified = useStore(authStore, ({ user }) => user?.needsEmailVerify === true);
  const email = useStore(authStore, ({ user }) => user?.email);
  const profileEmail = useStore(meStore, (me) => me?.email ?? '');
  const [isDismissed, setDismissed] = useState(false);
  if (!isUnverified || isDismissed) return null;
  return <EmailVerifyBanner email={email || profileEmail} onDismiss={() => setDismissed(true)} />;
}

/** Loads the code of the other tabs while the app is idle. */
function fetchTabs(): void {
  const remainingTabs = [...V1_TAB_KEYS];
  const fetchNext = () => {
    const tab = remainingTabs.shift();
    if (tab) fetchAhead(tab).then(() => whenIdle(fetchNext), fetchNext);
  };
  fetchNext();
}

const styles = StyleSheet.create({
  frame: { flex: 1, backgroundColor: colors.bg1 },
});
