/*
 * Shows one feature as a card: its name, a coloured status pill, and a wrapping row of tags and
 * invariant codes. FoundFeature puts the path of chapter and epic above the same card, for a
 * feature shown outside its tree. Both only turn a raw server record into text and hold no state.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';
import { records, text, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { withSpaces } from '@/utils/pluralize';

/**
 * Keys are the raw status values from the server. The type admits undefined, so a status that is
 * not listed here must be given a fallback tone where it is looked up.
 */
const TONES: Readonly<Record<string, HexColor | undefined>> = {
  open: colors.orange,
  locked: colors.cyan,
  in_build: colors.purple,
  live: colors.greenVal,
  deferred: colors.text3,
  removed: colors.red,
  fix_needed: colors.goldVal,
};

export function FeatureCard({ feature }: { feature: Wire }) {
  const { name, journey_id, currency_in, currency_out, feeds_ladder, invariants } = feature;
  const status = text(feature.status);
  // An empty field yields '' and is filtered out, so its prefix never stands alone. With
  // journey_id 'J1', currency_in 'coins' and the rest empty, the result is ['J1', 'In: coins'].
  // The prefixes matter for the keys too, because each tag is its own React key: the same currency
  // going in and out still gives two different strings.
  const tags = [
    text(journey_id),
    text(currency_in) && `In: ${text(currency_in)}`,
    text(currency_out) && `Out: ${text(currency_out)}`,
    text(feeds_ladder) && `→ ${text(feeds_ladder)}`,
  ].filter(Boolean);
  // Counted together with the tags below, so the second row, with its top margin, is left out when
  // both lists are empty.
  const codes = records(invariants).map(({ code }) => text(code));
  return (
    <Card>
      <Row style={styles.head}>
        <Text numberOfLines={2} style={styles.name}>
          {text(name)}
        </Text>
        <StatusPill
          tone={lookUp(TONES, status) ?? colors.text3}
          label={withSpaces(status || 'open').toUpperCase()}
          dot={false}
          isCode
        />
      </Row>
      {tags.length + codes.length > 0 && (
        <Row style={styles.tags}>
          {tags.map((tag) => (
            <StatusPill key={tag} label={tag} dot={false} isCode />
          ))}
          {codes.map((code) => (
            <StatusPill key={code} tone={colors.orange} label={code} dot={false} isCode />
          ))}
        </Row>
      )}
    </Card>
  );
}

/** A feature with its place in the tree. */
export function FoundFeature({ hit }: { hit: Wire }) {
  // The hit itself is passed on as the feature, so it must carry the feature's fields at its top
  // level, next to chapter and epic, which are read here as plain text.
  return (
    <View>
      <Text style={styles.path}>{`${text(hit.chapter)} › ${text(hit.epic)}`}</Text>
      <FeatureCard feature={hit} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: 8, alignItems: 'flex-start' },
  name: { flex: 1, fontSize: 15, lineHeight: 20, fontWeight: '600', color: colors.text1 },
  tags: { flexWrap: 'wrap', gap: 6, marginTop: 10 },
  path: { marginBottom: 6, fontSize: 13, color: colors.text2 },
});
