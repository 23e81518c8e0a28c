import { useEffect } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
// Needed on every page, also on those that don't handle the back button themselves.
import '@/platform/backButton';
import { whenIdle } from '@/platform/idle';
import { DarkStatusBar } from '@/platform/StatusBar';
import { loadSharedCodeLater } from '@/platform/sharedCode';
import { tapWatch } from '@/platform/taps';
import { initialWindowMetrics } from '@/platform/window';
import { startSession } from '@/services/auth';
import { AlertLayer, BvAlertProvider } from './BvAlertProvider';
import { devPage } from './devPage';
import { watchLinks } from './links';
import { AppContent, loadMainApp } from './SessionGate';
import { UpdateChecker } from './UpdateChecker';
import { UploadProgressBar } from './UploadProgressBar';

/** Called before anything is rendered, so that the first replies arrive during the splash. */
export function startApp(): void {
  loadSharedCodeLater();
  void startSession(loadMainApp).then(() => whenIdle(loadAlerts));
}

/** Loaded early, so that alerts also appear without a connection. */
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
