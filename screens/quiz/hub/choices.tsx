/*
 * Builds the chips with which the quiz hub is filtered and sorted. The lists hold pairs of a
 * visible text and the value behind it, and `Choices` turns one list into chips. It keeps no
 * state: the parent passes the current value in and gets the pressed one back through `onChange`.
 * `ChoiceGroup` puts a title above the chips and lets them wrap.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Chip } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

type Options = readonly (readonly [label: string, value: string])[];

/**
 * `price` and `anyPrice` share these pairs. They differ just in the text of the first chip, "All"
 * or "Any", while its value is `all` in both.
 */
const PRICES: Options = [
  ['Free', 'free'],
  ['$0.50', '0.5'],
  ['$1.00', '1'],
  ['$1.50', '1.5'],
  ['$2.00', '2'],
];

/**
 * The order matters: `firstGroups` takes the first three, so it offers Fun, Career and Academic
 * after "All".
 */
const GROUPS: Options = [
  ['Fun', 'fun'],
  ['Career', 'career'],
  ['Academic', 'academic'],
  ['Culture', 'culture'],
  ['Finance', 'finance'],
  ['Tech & AI', 'tech'],
];

/** The filters and sort orders of the hub. */
export const CHOICES = {
  difficulty: [
    ['All levels', 'all'],
    ['Easy', 'easy'],
    ['Medium', 'medium'],
    ['Hard', 'hard'],
    ['Very Hard', 'very_hard'],
  ],
  price: [['All', 'all'], ...PRICES],
  anyPrice: [['Any', 'all'], ...PRICES],
  firstGroups: [['All', 'all'], ...GROUPS.slice(0, 3)],
  anyGroup: [['Any', 'all'], ...GROUPS],
  sort: [
    ['Most tested', 'popular'],
    ['Price: low', 'low'],
    ['Price: high', 'high'],
    ['A-Z', 'az'],
  ],
} satisfies Record<string, Options>;

interface ChoicesProps {
  /** What the choices are about, for screen readers. */
  label: string;
  options: Options;
  value: string;
  onChange: (value: string) => void;
}

export function Choices({ label, options, value, onChange }: ChoicesProps) {
  // The value is also the React key, so it must be unique within a list. The chips come without a
  // wrapper, which leaves the layout to the parent.
  return options.map(([name, key]) => (
    <Chip
      key={key}
      label={name}
      accessibilityLabel={`${label}: ${name}`}
      selected={key === value}
      onPress={() => onChange(key)}
    />
  ));
}

export function ChoiceGroup({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View>
      <Text style={styles.title}>{title}</Text>
      <View style={styles.group}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  title: {
    marginTop: space.md,
    marginBottom: space.sm,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.8,
    color: colors.text3,
  },
  group: { flexDirection: 'row', flexWrap: 'wrap' },
});
