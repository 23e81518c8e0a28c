import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c } from '@/theme/tokens';

interface IconLineProps {
  icon: IconName;
  text: string;
  /** White, for text on a photo. */
  light?: boolean;
}

/** Shows one detail of an event, such as its date, on one line. */
export function IconLine({ icon, text, light }: IconLineProps) {
  if (!text) return null;
  return (
    <View style={styles.line}>
      <Icon name={icon} size={14} color={light ? c.white : c.green} />
      <Text numberOfLines={1} style={[styles.text, light && styles.light]}>
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  text: { flexShrink: 1, fontSize: 13, lineHeight: 18, color: c.textSoft },
  light: { fontSize: 14, lineHeight: 19, color: c.white },
});
