/*
 * Draws a clip as a card to press: the cover with its length and the member's code laid over it,
 * and below that the title, the figures and the earnings. What a press does is up to the parent.
 * Parts without content are left out, so a card with no code or no earnings label has no empty gap
 * in their place. The state and the date show only on request.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Clip } from '@/member-frame/data/clips';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Picture } from '@/platform/Picture';
import { colors } from '@/theme/colors';
import { bp, radius } from '@/theme/tokens';
import { formatWhole } from '@/utils/currency';
import { minutesAndSeconds } from '@/utils/dates';
import { lookUp } from '@/utils/lookUp';
import { dayOf } from './dayOf';
import { coverChip } from './WideCover';

/** For a clip whose length isn't known. */
const USUAL_LENGTH = '0:21';

/**
 * Has only the states with a label of their own; `ClipCard` shows any other one as `IN_REVIEW`.
 */
const STATES: Readonly<Record<string, { label: string; color: string } | undefined>> = {
  published: { label: 'PUBLISHED', color: colors.greenVal },
  draft: { label: 'DRAFT', color: colors.text3 },
};

/**
 * The fallback also covers states that the app doesn't know, so a card with `withState` always has
 * a label and a color.
 */
const IN_REVIEW = { label: 'IN REVIEW', color: colors.goldVal };

interface ClipCardProps {
  clip: Clip;
  /** The member's referral code. */
  code: string;
  /** Shows the clip's state and date. */
  withState?: boolean;
  onPress: () => void;
}

/** One of the member's clips, with its views, its likes and the taskers that it has brought. */
export function ClipCard({ clip, code, withState, onPress }: ClipCardProps) {
  // An empty topic name gives way to the caption, and an empty caption to "Untitled". The result
  // is also the name that screen readers announce.
  const title = clip.topic_name || clip.caption || 'Untitled';
  // On a phone two cards fit side by side, since 2 × 48% leaves 4% of the row for the gap. On
  // wider pages the cards keep a fixed width, and more of them fit as the row grows.
  const width = usePageWidth() < bp.phone ? '48%' : 180;
  const { label, color } = lookUp(STATES, clip.state) ?? IN_REVIEW;
  return (
    <Pressable
      role="button"
      aria-label={`Open ${title}`}
      onPress={onPress}
      style={({ pressed }) => [styles.card, { width }, pressed && styles.pressed]}
    >
      <View style={styles.area}>
        <Picture
          source={mediaSource(clip.cover_url)}
          style={styles.picture}
          fallback={<Text style={styles.placeholder}>Clip thumbnail</Text>}
        />
        <Text style={[coverChip, styles.length]}>
          {clip.duration > 0 ? minutesAndSeconds(clip.duration) : USUAL_LENGTH}
        </Text>
        {code !== '' && (
          <Text numberOfLines={1} style={[coverChip, styles.code]}>
            {code}
          </Text>
        )}
      </View>
      <View style={styles.words}>
        {withState && (
          <View style={styles.line}>
            <Text style={[styles.state, { color }]}>{label}</Text>
            <Text style={styles.small}>{dayOf(clip.create_date)}</Text>
          </View>
        )}
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        <View style={styles.figures}>
          <Figure value={String(clip.taskers)} name="taskers" />
          <Figure value={formatWhole(clip.views)} name="views" />
          <Figure value={formatWhole(clip.likes)} name="likes" />
        </View>
        {clip.earned_label !== '' && <Text style={styles.earned}>{clip.earned_label}</Text>}
      </View>
    </Pressable>
  );
}

/**
 * The texts are nested so that the value and its name flow as one piece of text; the inner one
 * changes only the weight and the color. The value comes as a string because the caller picks the
 * format: views and likes go through `formatWhole`, while taskers are shown as they are.
 */
function Figure({ value, name }: { value: string; name: string }) {
  return (
    <Text style={styles.small}>
      <Text style={styles.strong}>{value}</Text> {name}
    </Text>
  );
}

/**
 * The hidden overflow clips the cover to the round corners of the card. The fixed ratio of the
 * cover gives cards of one width covers of one height, whatever the shape of the picture: at a
 * width of 180 it is about 240 high. `length` and `code` add only their corner, and the rest of
 * their look comes from `coverChip`.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  pressed: { opacity: 0.75 },
  area: { aspectRatio: 3 / 4 },
  picture: { width: '100%', height: '100%', backgroundColor: colors.bg3 },
  placeholder: { fontSize: 13, color: colors.text3 },
  length: { top: 8, right: 8 },
  code: { bottom: 8, left: 8 },
  words: { gap: 4, padding: 10 },
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  figures: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  state: { fontSize: 12, fontWeight: '800' },
  title: { fontSize: 14, fontWeight: '700', color: colors.text1 },
  small: { fontSize: 12, lineHeight: 18, color: colors.text2 },
  strong: { fontWeight: '800', color: colors.text1 },
  earned: { fontSize: 13, fontWeight: '800', color: colors.greenVal },
});
