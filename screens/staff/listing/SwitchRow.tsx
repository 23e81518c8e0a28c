/*
 * Lays out a title and an explanation next to a switch whose state belongs to the parent: `value`
 * comes in, and a change goes out through `onChange`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Toggle } from '../../../member-frame/kit';
import { space, type } from '../../../theme/tokens';

interface SwitchRowProps {
  title: string;
  text: string;
  value: boolean;
  onChange: (on: boolean) => void;
}

/**
 * The title is passed to the toggle as its accessibility label too, because the visible text is a
 * separate element.
 */
export function SwitchRow({ title, text, value, onChange }: SwitchRowProps) {
  return (
    <View style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={type.small}>{text}</Text>
      </View>
      <Toggle value={value} onChange={onChange} accessibilityLabel={title} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, fontWeight: '700' },
});
