/*
 * Builds three groups of link tiles for the home page: shortcuts, contests for money and games
 * with friends. Each group is a list of entries whose key is also the route, so a tap passes that
 * key to onNavigate. Tile draws them all and leaves out the parts an entry doesn't have. Only the
 * entry fee of the quiz pools is loaded here; the streak and the cash come from the parent, and
 * the rest is fixed.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { WAGERS } from '@/member-frame/data/battles';
import { feeRange, readPools } from '@/member-frame/data/pools';
import { SQUAD_FEES } from '@/member-frame/data/squads';
import { Card, Section } from '@/member-frame/kit';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon, type IconName } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { TOP_MULTIPLIER } from '@/utils/crashLadder';
import type { Navigate } from '@/utils/routes';

interface LinksProps {
  onNavigate: Navigate;
}

interface TileProps {
  /**
   * Optional, because the tiles for friends have none. Without an icon and a live mark, the tile
   * has no top row.
   */
  icon?: IconName;
  title: string;
  text: string;
  /** Shown below the text. */
  meta?: string;
  isLive?: boolean;
  onPress: () => void;
}

function Tile({ icon, title, text, meta, isLive, onPress }: TileProps) {
  // Screen readers get the whole tile as one phrase, such as "Quick test, Any category". The word
  // "live" follows the title, although the mark is drawn above it.
  const label = [title, isLive && 'live', text, meta].filter(Boolean).join(', ');
  return (
    <Card onPress={onPress} accessibilityLabel={label} style={styles.tile}>
      {(icon || isLive) && (
        <View style={styles.head}>
          {icon && <Icon name={icon} size={22} color={colors.greenVal} />}
          {isLive && <Text style={styles.live}>Live</Text>}
        </View>
      )}
      <Text style={styles.title}>{title}</Text>
      <Text style={styles.text}>{text}</Text>
      {meta && <Text style={styles.meta}>{meta}</Text>}
    </Card>
  );
}

const Grid = ({ children }: { children: ReactNode }) => <View style={styles.grid}>{children}</View>;

interface QuickLinksProps extends LinksProps {
  /** In days. Undefined until it is loaded. */
  streak: number | undefined;
  /** In US dollars. Undefined until it is loaded. */
  cash: number | undefined;
}

export function QuickLinks({ streak, cash, onNavigate: go }: QuickLinksProps) {
  // Only a missing value becomes a dash: a streak of 0 reads "Day 0" and cash of 0 reads "$0.00".
  // The "as const" at the end keeps keys and icons as literal types, so that a misspelt route or
  // icon fails the type check.
  const links = [
    { key: 'quiz', icon: 'play-circle', title: 'Quick test', text: 'Any category' },
    { key: 'streak', icon: 'flame', title: 'Daily', text: `Day ${streak ?? '—'}` },
    { key: 'compete', icon: 'trophy', title: 'Pools', text: 'Compete' },
    {
      key: 'wallet',
      icon: 'wallet',
      title: 'Wallet',
      text: cash === undefined ? '—' : `$${cash.toFixed(2)}`,
    },
    { key: 'shop', icon: 'cart', title: 'Shop', text: 'Power-ups' },
  ] as const;
  // The key is taken out of the entry because React doesn't pass it on to Tile as a prop, and go
  // needs it too.
  return (
    <Grid>
      {links.map(({ key, ...link }) => (
        <Tile key={key} {...link} onPress={() => go(key)} />
      ))}
    </Grid>
  );
}

/**
 * A function rather than a constant, because the range for quiz pools depends on loaded fees. The
 * parameter type is borrowed from feeRange, so it follows that function if its input changes. The
 * other ranges and the top multiplier come from imported constants.
 */
const competitionsWith = (poolFees: Parameters<typeof feeRange>[0]) =>
  [
    {
      key: 'pools',
      icon: 'people',
      title: 'Quiz pools',
      text: 'Stake cash, answer the same ten questions, top scorers split 80%.',
      meta: `Entry ${feeRange(poolFees)}`,
      isLive: true,
    },
    {
      key: 'squad-pools',
      icon: 'shield',
      title: 'Squad pools',
      text: 'Build your own team. Invite by code and split the pool as a squad.',
      meta: `Entry ${feeRange(SQUAD_FEES)}`,
      isLive: false,
    },
    {
      key: 'battles',
      icon: 'flash',
      title: 'Quiz battle',
      text: '1v1 or 2v2 duel. Same questions, fastest correct answer wins.',
      meta: `Stake ${feeRange(WAGERS)}`,
      isLive: true,
    },
    {
      key: 'crash',
      icon: 'trending-up',
      title: 'Crash quiz',
      text: 'Push your luck. Each correct answer raises the multiplier — one wrong and you lose it all.',
      meta: `Max ${TOP_MULTIPLIER}×`,
      isLive: false,
    },
  ] as const;

export function Competitions({ onNavigate: go }: LinksProps) {
  // The tiles are drawn before the pools arrive. Until then data is undefined, the optional call
  // passes undefined on, and feeRange has to cope with that.
  const pools = useCached('pools', readPools, []);
  return (
    <Section title="Compete for money">
      <Text style={styles.badge}>Compete · real $</Text>
      <Grid>
        {competitionsWith(pools.data?.map(({ fee }) => fee)).map(({ key, ...game }) => (
          <Tile key={key} {...game} onPress={() => go(key)} />
        ))}
      </Grid>
    </Section>
  );
}

/**
 * These entries need nothing that is loaded, so the list is built once, outside the component.
 */
const FRIENDS = [
  {
    key: 'polls',
    title: 'Opinion polls',
    text: 'One question, two sides',
    meta: 'Free to post',
  },
  { key: 'spills', title: 'Spill', text: 'Say it anonymously', meta: 'Moderated' },
  {
    key: 'friend-quiz',
    title: 'Friend quizzes',
    text: 'Challenge someone you know',
    meta: 'Free',
  },
  { key: 'dares', title: 'Dares', text: 'Dare them to score higher', meta: 'Free' },
] as const;

export function Friends({ onNavigate: go }: LinksProps) {
  return (
    <Section title="Test with friends">
      <Text style={styles.badge}>Social · share to test</Text>
      <Grid>
        {FRIENDS.map(({ key, ...game }) => (
          <Tile key={key} {...game} onPress={() => go(key)} />
        ))}
      </Grid>
    </Section>
  );
}

/**
 * Tiles start at 140 and grow to fill their row: two with a gap of 10 need 290, three need 440, so
 * a width of 320 holds two. The gap does the spacing, which is why a tile has no bottom margin.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tile: { flexGrow: 1, flexShrink: 1, flexBasis: 140, marginBottom: 0 },
  head: { flexDirection: 'row', justifyContent: 'space-between', marginBottom: 8 },
  live: {
    paddingHorizontal: 9,
    paddingVertical: 2,
    borderRadius: radius.pill,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '700',
    color: colors.red,
    backgroundColor: colors.redBg,
  },
  title: mintType.label,
  text: { ...mintType.small, marginTop: 3 },
  meta: { marginTop: 8, fontSize: 13, fontWeight: '700', color: colors.goldVal },
  badge: { marginTop: -8, marginBottom: 10, fontSize: 13, color: colors.text2 },
});
