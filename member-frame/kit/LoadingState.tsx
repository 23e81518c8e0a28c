import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { c, space, type } from '../../theme/tokens';

interface LoadingStateProps {
  label?: string;
  /** The room that is kept for what loads. */
  height?: number;
}

export function LoadingState({ label, height = 260 }: LoadingStateProps) {
  return (
    <View
      accessible
      role="status"
      aria-busy
      aria-label={label ?? 'Loading'}
      style={[styles.panel, { minHeight: height }]}
    >
      <ActivityIndicator size="large" color={c.green} />
      {label && <Text style={[type.small, styles.label]}>{label}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { alignItems: 'center', justifyContent: 'center' },
  label: { marginTop: space.sm, textAlign: 'center' },
});
