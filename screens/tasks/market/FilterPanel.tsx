import { StyleSheet, Text, View } from 'react-native';
import { Card, Chip } from '../../../member-frame/kit';
import { colors } from '../../../theme/colors';
import type { Hex } from '../../../theme/palettes';
import { type Choices, FORMATS, LOCATIONS, SORTS, TIER_OPTIONS } from './filters';

interface FilterPanelProps {
  choices: Choices;
  onChoose: (some: Partial<Choices>) => void;
}

/** A press on a filter that holds takes it back. */
export function FilterPanel({ choices, onChoose }: FilterPanelProps) {
  const { tier, format, location, sort } = choices;
  return (
    <Card style={styles.panel}>
      <Group
        name="TIER"
        value={tier}
        options={TIER_OPTIONS}
        onChange={(key) => onChoose({ tier: key === tier ? '' : key, page: 1, turned: false })}
      />
      <Group
        name="FORMAT"
        value={format}
        options={FORMATS}
        onChange={(key) => onChoose({ format: key === format ? '' : key })}
      />
      <Group
        name="LOCATION"
        value={location}
        options={LOCATIONS}
        onChange={(key) => onChoose({ location: key === location ? '' : key })}
      />
      <Group name="SORT" value={sort} options={SORTS} onChange={(key) => onChoose({ sort: key })} />
    </Card>
  );
}

interface GroupProps<Key extends string> {
  name: string;
  value: Key;
  options: readonly { key: Key; label: string; color?: Hex }[];
  onChange: (key: Key) => void;
}

function Group<Key extends string>({ name, value, options, onChange }: GroupProps<Key>) {
  return (
    <View role="group" aria-label={name} style={styles.group}>
      <Text style={styles.name}>{name}</Text>
      <View style={styles.options}>
        {options.map(({ key, label, color }) => (
          <Chip
            key={key}
            label={label}
            color={color}
            selected={key === value}
            onPress={() => onChange(key)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { marginTop: 12, marginBottom: 0, paddingBottom: 4 },
  group: { marginBottom: 6 },
  name: { marginBottom: 6, fontSize: 12, fontWeight: '700', color: colors.text3 },
  options: { flexDirection: 'row', flexWrap: 'wrap' },
});
