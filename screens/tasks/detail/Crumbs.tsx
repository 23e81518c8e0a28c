/*
 * Draws a one-row trail: a back link, a link labelled "Find tasks" and the current topic as plain
 * text. Both links go through CrumbLink, which holds no state and hands each press to the callback
 * it was given.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { colors } from '@/theme/colors';

interface CrumbsProps {
  topic: string;
  onBack: () => void;
  onTasks: () => void;
}

/** Shows where the member is, with buttons to go back. */
export function Crumbs({ topic, onBack, onTasks }: CrumbsProps) {
  return (
    <View style={styles.row}>
      <CrumbLink label="← Back" spokenLabel="Go back" onPress={onBack} />
      <Text style={styles.slash}>/</Text>
      <CrumbLink label="Find tasks" onPress={onTasks} />
      <Text style={styles.slash}>/</Text>
      <Text numberOfLines={1} style={styles.here}>
        {topic}
      </Text>
    </View>
  );
}

function CrumbLink({
  label,
  spokenLabel,
  onPress,
}: {
  label: string;
  /**
   * Read aloud in place of the label. Without it the label itself is used, so only "← Back" needs
   * one, to keep the arrow out of its spoken name.
   */
  spokenLabel?: string;
  onPress: () => void;
}) {
  return (
    <Pressable role="button" aria-label={spokenLabel ?? label} onPress={onPress} style={styles.way}>
      <Text style={styles.link}>{label}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: -8 },
  way: { minHeight: 44, justifyContent: 'center' },
  link: { fontSize: 14, fontWeight: '600', color: colors.greenVal },
  slash: { fontSize: 14, color: colors.text3 },
  here: { flexShrink: 1, fontSize: 14, color: colors.text2 },
});
