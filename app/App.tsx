import { useEffect } from 'react';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { DarkStatusBar } from '../platform/StatusBar';
import { startSession } from '../services/auth';
import { AppContent } from './SessionGate';

export function App() {
  useEffect(() => {
    void startSession();
  }, []);
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <AppContent />
      <DarkStatusBar />
    </SafeAreaProvider>
  );
}
