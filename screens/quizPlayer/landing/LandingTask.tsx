/*
 * Renders one catalogue task as a card for visitors, whose button calls `onLogin` instead of
 * opening the task. Name, pay and spots come from the task itself, while the entry price and the
 * tag colour are looked up by its tier. Codes from the server are turned into words through small
 * tables with a default. The same content is laid out side by side or stacked, depending on
 * `isWide`.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CatalogueTask } from '@/member-frame/data/taskCatalogue';
import { TIERS } from '@/member-frame/data/tasks/tiers';
import { Button, Card, Heading } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { colors, mintType } from '@/theme/colors';
import { readableInk, tintOf } from '@/theme/palettes';
import { radius, space } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';
import { TIER_TERMS } from './tiers';

/**
 * A type that isn't listed reads as "Per task". The `undefined` in the value type makes callers
 * handle that case.
 */
const PAY_TYPES: Readonly<Record<string, string | undefined>> = {
  hourly: 'Per hour',
  retainer: 'Retainer',
  per_unit: 'Per unit',
};

/**
 * Works like the pay types, with "Remote" as the default.
 */
const LOCATIONS: Readonly<Record<string, string | undefined>> = {
  hybrid: 'Hybrid',
  onsite: 'Onsite',
};

interface LandingTaskProps {
  task: CatalogueTask;
  /**
   * Puts the pay column beside the description instead of under it.
   */
  isWide: boolean;
  onLogin: () => void;
}

export function LandingTask({ task, isWide, onLogin }: LandingTaskProps) {
  const { name, description, tier, category, isHot, isUniversal, pay, spots } = task;
  // The tier must exist in both TIER_TERMS and TIERS, as neither lookup has a fallback.
  const { ink, entry } = TIER_TERMS[tier];
  // Flags that are off leave `false` in the list, and the filter removes it along with an empty
  // category. "Audio" with `isUniversal` alone gives "Audio" and "Entry task". TypeScript may
  // still see `false` in the result, so the key below is made a string.
  const tags = [category, isHot && 'Urgent', isUniversal && 'Entry task'].filter(Boolean);
  // Pay has two decimals, so 7.5 reads "$7.50". A spots value of -1 reads "∞".
  return (
    <Card style={isWide && styles.wide}>
      <View style={styles.grow}>
        <View style={styles.tags}>
          <Text style={[styles.tag, { color: readableInk(ink), backgroundColor: tintOf(ink) }]}>
            {`${TIERS[tier].name} · ${tier}`}
          </Text>
          {tags.map((tag) => (
            <Text key={`${tag}`} style={styles.tag}>
              {tag}
            </Text>
          ))}
        </View>
        <Heading style={styles.name}>{name}</Heading>
        {description !== '' && (
          <Text numberOfLines={2} style={styles.text}>
            {description}
          </Text>
        )}
      </View>
      <View style={[styles.pay, isWide && styles.payWide]}>
        <Text style={styles.sum}>{`$${pay.toFixed(2)}`}</Text>
        <Text style={styles.text}>{lookUp(PAY_TYPES, task.payType) ?? 'Per task'}</Text>
        <ValueRow label="Entry" value={entry} />
        <ValueRow label="Spots" value={spots > 0 ? spots : '∞'} />
        <ValueRow label="Location" value={lookUp(LOCATIONS, task.location) ?? 'Remote'} />
        <Button title="Log in to apply" onPress={onLogin} style={styles.button} />
      </View>
    </Card>
  );
}

/**
 * `payWide` must come after `pay` in the style array, because its zero margin replaces the one
 * that separates the stacked parts.
 */
const styles = StyleSheet.create({
  wide: { flexDirection: 'row', gap: space.lg },
  grow: { flexShrink: 1, flexGrow: 1 },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: {
    paddingHorizontal: 9,
    paddingVertical: 3,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: colors.text2,
    backgroundColor: colors.bg3,
  },
  name: { marginTop: 10, fontSize: 17, fontWeight: '700', lineHeight: 23, color: colors.text1 },
  text: { ...mintType.body, marginTop: 3 },
  pay: { marginTop: space.md },
  payWide: { width: 210, marginTop: 0 },
  sum: { fontSize: 21, fontWeight: '800', color: colors.greenVal },
  button: { marginTop: 8 },
});
