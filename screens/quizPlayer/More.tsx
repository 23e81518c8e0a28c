import { StyleSheet, Text } from 'react-native';
import { Touch } from '@/platform/Touch';
import { colors } from '@/theme/colors';

interface MoreProps {
  title: string;
  /** What the page behind the link shows, for screen readers. */
  topic: string;
  onPress: () => void;
}

/** The link in a section's heading. */
export function More({ title, topic, onPress }: MoreProps) {
  return (
    <Touch
      role="button"
      aria-label={`${title.replace(' →', '')}: ${topic}`}
      hitSlop={12}
      onPress={onPress}
    >
      <Text style={styles.title}>{title}</Text>
    </Touch>
  );
}

const styles = StyleSheet.create({
  title: { paddingVertical: 4, fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
