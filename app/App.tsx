import { useEffect } from 'react';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { DarkStatusBar } from '../platform/StatusBar';
import { startSession } from '../services/auth';
import { BvAlertProvider } from './BvAlertProvider';
import { devPage } from './devPage';
import { watchLinks } from './links';
import { AppContent, getReady } from './SessionGate';
import { UpdateChecker } from './UpdateChecker';

export function App() {
  useEffect(() => {
    void startSession(getReady);
    watchLinks();
  }, []);
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      {devPage ?? <AppContent />}
      <BvAlertProvider />
      <UpdateChecker />
      <DarkStatusBar />
    </SafeAreaProvider>
  );
}
