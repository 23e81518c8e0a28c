/*
 * Offers the four ways to compete as cards, each with its stake, a short description and a button.
 * The modes are described as data, built anew on each render because some of their texts come from
 * the hub, and one card component draws them all. Three buttons switch to another view of the hub,
 * while the crash quiz leaves for its own page. The notes beside two of the buttons reflect live
 * pool and cup data and stay away until it has loaded.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row, Section } from '@/member-frame/kit';
import { usePageWidth } from '@/member-frame/kit/Column';
import { formatMoney } from '@/screens/compete/crash/look';
import { isFilling } from '@/screens/compete/hub/pool';
import type { HubData } from '@/screens/compete/hub/useHub';
import type { ViewProps } from '@/screens/compete/hub/views';
import { colors, mintType } from '@/theme/colors';
import { type HexColor, tintOf } from '@/theme/palettes';
import { bp, radius, space } from '@/theme/tokens';
import { CRASH_STAKES, TOP_MULTIPLIER } from '@/utils/crashLadder';

interface Mode {
  /**
   * Also serves as the React key, so two modes must not share a name.
   */
  name: string;
  icon: string;
  /**
   * Used for the border and, through tintOf, for the icon's background. That helper is why the
   * type is stricter than the one for the ink.
   */
  color: HexColor;
  /**
   * Colours the stake line only. It is separate from the main colour, so two modes with the same
   * border can still differ: the duel card is green with purple text.
   */
  ink: string;
  stake: string;
  text: string;
  button: string;
  /** Shown next to the button. */
  note?: string;
  /**
   * Gives the button its secondary look. Left out, the button is primary.
   */
  isOutlined?: boolean;
  onPress: () => void;
}

export function Modes({ hub, onShow, onNavigate: go }: ViewProps) {
  // Decides between a wrapping grid and a plain stack, and is handed to each card so that
  // container and cards switch together.
  const isWide = usePageWidth() >= bp.tablet;
  const modes: Mode[] = [
    {
      name: 'Squad pool',
      icon: '👥',
      color: colors.green,
      ink: colors.greenVal,
      stake: `${hub.entryRange} entry`,
      text: 'Six to twelve taskers, ten questions. Top three split the pool 50/30/20. The most forgiving mode — you do not have to win to get paid.',
      button: 'Browse pools',
      note: fillingNote(hub),
      onPress: () => onShow('Pools'),
    },
    {
      name: '1v1 duel',
      icon: '⚔️',
      color: colors.green,
      ink: colors.purpleSub,
      stake: 'Matched stake',
      text: 'One opponent, winner takes both stakes minus the platform cut. Matched on level and recent accuracy — a new account cannot be dropped on a level 12.',
      button: 'Find opponent',
      note: 'Usually under 20s',
      onPress: () => onShow('Duel'),
    },
    {
      name: 'Tournament',
      icon: '🏆',
      color: colors.gold,
      ink: colors.goldVal,
      stake: 'One entry, several rounds',
      text: 'Miss a round and you are out — the cut is by score, and everyone answers the same set in the same window.',
      button: 'See the cup',
      note: cupNote(hub),
      isOutlined: true,
      onPress: () => onShow('Tournament'),
    },
    {
      name: 'Crash quiz',
      icon: '🎲',
      color: colors.red,
      ink: colors.red,
      stake: `${formatMoney(Math.min(...CRASH_STAKES))} – ${formatMoney(Math.max(...CRASH_STAKES))} entry`,
      text: `Answer, bank or push. Every correct answer raises the multiplier and a wrong one ends the run at zero. The curve runs to twenty questions and tops out at ${TOP_MULTIPLIER}×.`,
      button: 'Play crash quiz',
      note: 'Solo mode',
      isOutlined: true,
      // Navigates away instead of calling onShow, since this mode isn't one of the hub's views.
      onPress: () => go('crash'),
    },
  ];
  return (
    <Section cards title="Pick a mode">
      <Text style={styles.line}>Every mode is answer-based. No chance elements.</Text>
      <View style={isWide && styles.grid}>
        {modes.map((mode) => (
          <ModeCard key={mode.name} mode={mode} isWide={isWide} />
        ))}
      </View>
    </Section>
  );
}

/**
 * No note appears for missing data or an empty list. A loaded list in which no pool is filling
 * still gives "0 filling now", because the check looks at the list before the filter.
 */
function fillingNote({ pools }: HubData): string | undefined {
  if (!pools.data?.length) return undefined;
  return `${pools.data.filter(isFilling).length} filling now`;
}

/**
 * Looks at the first cup only, so the order of the list decides which one is described. Data that
 * hasn't loaded gives no note, while a loaded but empty list says that nothing is scheduled.
 */
function cupNote({ cups }: HubData): string | undefined {
  if (!cups.data) return undefined;
  const [cup] = cups.data;
  if (!cup) return 'Nothing scheduled';
  // A live cup in round 2 gives "Round 2 open". If it isn't live, or its round is 0 or missing,
  // the number of entrants is shown instead, such as "16 entered".
  return cup.isLive && cup.round ? `Round ${cup.round} open` : `${cup.playerCount} entered`;
}

/**
 * The icon is hidden from screen readers because the heading beside it already names the mode.
 * Font scaling is off for it, as its box has a fixed size that a larger emoji could outgrow.
 */
function ModeCard({ mode, isWide }: { mode: Mode; isWide: boolean }) {
  const { name, icon, color, ink, stake, text, button, note, isOutlined, onPress } = mode;
  return (
    <Card style={[{ borderColor: color }, isWide && styles.half]}>
      <Row style={styles.head}>
        <View aria-hidden style={[styles.icon, { backgroundColor: tintOf(color) }]}>
          <Text allowFontScaling={false} style={styles.emoji}>
            {icon}
          </Text>
        </View>
        <View style={styles.words}>
          <Heading level={3} style={styles.name}>
            {name}
          </Heading>
          <Text style={[styles.stake, { color: ink }]}>{stake}</Text>
        </View>
      </Row>
      <Text style={styles.text}>{text}</Text>
      <Row style={styles.foot}>
        <Button title={button} variant={isOutlined ? 'secondary' : 'primary'} onPress={onPress} />
        {note && <Text style={styles.note}>{note}</Text>}
      </Row>
    </Card>
  );
}

/**
 * Two cards at 45% fit in one row and leave room for the gap, a third wraps, and flexGrow
 * stretches them over the rest. The negative top margin pulls the intro line closer to the section
 * title.
 */
const styles = StyleSheet.create({
  line: { marginTop: -8, marginBottom: 12, fontSize: 13, color: colors.text2 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.md },
  half: { flexGrow: 1, flexBasis: '45%' },
  head: { gap: 12 },
  icon: {
    width: 44,
    height: 44,
    borderRadius: radius.sm,
    alignItems: 'center',
    justifyContent: 'center',
  },
  emoji: { fontSize: 22 },
  words: { flex: 1, minWidth: 0 },
  name: mintType.h3,
  stake: { fontSize: 13, fontWeight: '700' },
  text: { ...mintType.body, marginVertical: 12 },
  foot: { flexWrap: 'wrap', columnGap: 12, rowGap: 6 },
  note: { fontSize: 13, color: colors.text2 },
});
