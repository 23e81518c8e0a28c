import { type ComponentType, lazy, Suspense, useEffect, useReducer } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBackButton } from '../platform/backButton';
import { onNotificationTap } from '../platform/links';
import { auth } from '../services/auth';
import { refreshFigures } from '../services/figures';
import { parseNotificationNavigation } from '../services/notificationTarget';
import { c } from '../theme/tokens';
import type { Navigate, RouteKey } from '../utils/routes';
import { hardwareBack, navigate, START } from './navigator';
import { ROUTES } from './routes';
import type { Frame } from './routes/row';
import { SCREENS } from './screens';

/** The signed-in frame: it owns the navigator and shows one screen at a time. */
export default function MainApp() {
  const [state, dispatch] = useReducer(navigate, START);
  const { top, bottom } = useSafeAreaInsets();
  const { key, params } = state.current;

  const go: Navigate = (target, given) => {
    if (target === 'logout') void auth.logout();
    else dispatch({ type: 'go', target, params: given });
  };
  useBackButton(() => {
    const action = hardwareBack(state);
    if (action) dispatch(action);
    return action !== undefined;
  });
  useEffect(
    () =>
      onNotificationTap((data) => {
        const target = parseNotificationNavigation(data);
        if (!target) return;
        dispatch({ type: 'go', target: target.screen as RouteKey, params: target.params });
      }),
    [],
  );
  const frame: Frame = {
    go,
    back: () => dispatch({ type: 'back' }),
    params,
    refreshFigures: () => void refreshFigures(),
    refreshDiamonds: () => {},
    logout: () => void auth.logout(),
    armRecorder: () => {},
  };

  const row = ROUTES[key];
  const Screen = 'screen' in row ? screenOf(row.screen) : undefined;
  return (
    <View style={[styles.page, { paddingTop: top, paddingBottom: bottom }]}>
      <Suspense fallback={<ActivityIndicator color={c.green} />}>
        {Screen && 'screen' in row && <Screen {...row.props(frame)} />}
      </Suspense>
    </View>
  );
}

const loaded = new Map<string, ComponentType<object>>();

function screenOf(name: string): ComponentType<object> | undefined {
  const load = (SCREENS as Record<string, () => Promise<{ default: ComponentType<object> }>>)[name];
  if (!load) return undefined;
  const known = loaded.get(name) ?? lazy(load);
  loaded.set(name, known);
  return known;
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
});
