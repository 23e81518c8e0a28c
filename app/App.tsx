import { useEffect } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { whenIdle } from '../platform/idle';
import { DarkStatusBar } from '../platform/StatusBar';
import { fetchSharedLater } from '../platform/shared';
import { tapWatch } from '../platform/taps';
import { initialWindowMetrics } from '../platform/window';
import { startSession } from '../services/auth';
import { AlertLayer, BvAlertProvider } from './BvAlertProvider';
import { devPage } from './devPage';
import { watchLinks } from './links';
import { AppContent, getReady } from './SessionGate';
import { UpdateChecker } from './UpdateChecker';
import { UploadProgressBar } from './UploadProgressBar';

/** Called before anything is drawn, so that the first answers come while the splash is. */
export function start(): void {
  fetchSharedLater();
  void startSession(getReady).then(() => whenIdle(loadAlerts));
}

/** A dead line must not keep away the words that tell of it. */
const loadAlerts = () => void AlertLayer.load().catch(() => undefined);

export function App() {
  useEffect(watchLinks, []);
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics} {...tapWatch}>
      {devPage ?? <AppContent />}
      <UploadProgressBar />
      <BvAlertProvider />
      <UpdateChecker />
      <DarkStatusBar />
    </SafeAreaProvider>
  );
}
