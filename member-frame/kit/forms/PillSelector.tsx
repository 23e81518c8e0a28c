/*
 * Shows options as a wrapping row of chips under a label. It keeps no choice itself: a press
 * passes the option's key to `onChange`, and the mark moves only once the parent hands that key
 * back as `value`.
 */
import { Text, View } from 'react-native';
import { Chip } from '@/member-frame/kit/Chip';
import { Row } from '@/member-frame/kit/layout';
import { paletteStyles, usePalette } from '@/member-frame/kit/palette';
import type { HexColor } from '@/theme/palettes';

interface PillSelectorProps<Key> {
  label: string;
  options: readonly { key: Key; label: string; icon?: string; color?: HexColor }[];
  /**
   * Compared strictly with each option's key, so the text "7" doesn't select the number 7. A value
   * that matches no key leaves all chips unselected.
   */
  value: Key;
  onChange: (key: Key) => void;
}

/**
 * A field that shows a few options, of which the member picks one: `<PillSelector
 * {...form.field('days')} label="Collect for" />`
 */
export function PillSelector<Key extends string | number>(props: PillSelectorProps<Key>) {
  const { label, options, value, onChange } = props;
  const styles = stylesFor(usePalette());
  return (
    <View role="group" aria-label={label} style={styles.choice}>
      <Text style={styles.label}>{label}</Text>
      <Row style={styles.options}>
        {options.map((option) => (
          <Chip
            key={option.key}
            label={option.label}
            icon={option.icon}
            color={option.color}
            selected={option.key === value}
            onPress={() => onChange(option.key)}
          />
        ))}
      </Row>
    </View>
  );
}

const stylesFor = paletteStyles((p) => ({
  choice: { marginTop: 10, marginBottom: 4 },
  label: { marginBottom: 8, fontSize: 14, fontWeight: '700', color: p.soft },
  options: { flexWrap: 'wrap' },
}));
