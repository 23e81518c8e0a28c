/*
 * Shows a centred spinner while content loads, and reserves at least `height` points so that the
 * page moves less when the content arrives.
 */
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { space, type } from '@/theme/tokens';
import { usePalette } from './palette';

interface LoadingStateProps {
  label?: string;
  /** The height to reserve for the content. */
  height?: number;
}

/**
 * The label is both shown and read out. Without one, screen readers say "Loading" and no text is
 * drawn.
 */
export function LoadingState({ label, height = 260 }: LoadingStateProps) {
  const { accent, muted } = usePalette();
  return (
    <View
      accessible
      role="status"
      aria-busy
      aria-label={label ?? 'Loading'}
      style={[styles.panel, { minHeight: height }]}
    >
      <ActivityIndicator aria-hidden size="large" color={accent} />
      {label && <Text style={[type.small, styles.label, { color: muted }]}>{label}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { alignItems: 'center', justifyContent: 'center' },
  label: { marginTop: space.sm, textAlign: 'center' },
});
