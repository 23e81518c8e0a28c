/*
 * Shows the ranking of one quiz category, with the first three players on a podium and then
 * everyone in a list. The category from the route serves as the page title and as the input of the
 * cached load. A rank is simply the position in the loaded array; nothing here sorts, so the
 * reader has to deliver the best player first. What is drawn comes from `leaders`, which is
 * derived from the load, and not from the value that `Async` hands to its child.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type CategoryLeader, readCategoryLeaders } from '@/member-frame/data/boards';
import { Async, Card, EmptyState } from '@/member-frame/kit';
import { BoardRow, MEDAL_COLORS } from '@/member-frame/kit/mint/BoardRow';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import { logAndThrow } from '@/utils/failure';
import { firstFilled, text } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';

/** The best players of one quiz category. */
export default function CategoryLeaderboardScreen({
  params,
  onBack,
}: Pick<ScreenProps, 'params' | 'onBack'>) {
  // Falls back to "All" if neither parameter yields a text. The fallback is then both shown as the
  // title and passed to the reader.
  const category = text(firstFilled(params.categoryName, params.category)) || 'All';
  // The reader uses `category`, so it has to be in the dependency list; the name 'leaders' is the
  // same for each category. The error handler has to throw again, because a value returned from it
  // would be taken for the list of leaders.
  const board = useCached(
    'leaders',
    () => readCategoryLeaders(category).catch(logAndThrow('[CategoryLeaderboard] Error:')),
    [category],
  );
  // An empty list is turned into `undefined`, so that it doesn't count as a defined value and
  // replace a list that was found before. The empty array at the end covers the case in which
  // there has been no list yet, and leads to the "No players yet" message.
  const leaders = useLastDefined(board.data?.length ? board.data : undefined) ?? [];
  return (
    <MintPage
      title={category}
      subtitle="LEADERBOARD"
      onBack={onBack}
      refresh={pullToRefresh(board)}
    >
      <Async load={board}>
        {() =>
          leaders.length > 0 ? (
            <>
              {leaders.length >= MEDAL_COLORS.length && <Podium leaders={leaders} />}
              {leaders.map(({ initial, name, diamonds, plays, perfect }, index) => (
                <BoardRow
                  // biome-ignore lint/suspicious/noArrayIndexKey: the place identifies the player
                  key={index}
                  rank={`${index + 1}`}
                  name={name}
                  symbol={initial}
                  color={MEDAL_COLORS[index] ?? colors.greenVal}
                  sub={`${pluralize(plays, 'play')} · ${formatWhole(perfect)} perfect`}
                  value={formatWhole(diamonds)}
                  note="diamonds"
                  isTinted={index < MEDAL_COLORS.length}
                />
              ))}
            </>
          ) : (
            <EmptyState icon="trophy-outline" title="No players yet — be the first!" />
          )
        }
      </Async>
    </MintPage>
  );
}

/** The places on the podium, from left to right. */
const PODIUM_ORDER = [1, 0, 2];

/**
 * Needs a leader for each index in `PODIUM_ORDER`. The screen checks the length against
 * `MEDAL_COLORS` before it renders this, so the order, the colors and that check have to change
 * together.
 */
function Podium({ leaders }: { leaders: readonly CategoryLeader[] }) {
  return (
    <Card style={styles.podium}>
      {PODIUM_ORDER.map((index) => {
        // The cast only removes `undefined` from the type. It relies on the length check in the
        // screen: with two leaders, index 2 would be `undefined` and the destructuring would
        // throw.
        const { initial, name, diamonds, plays } = leaders[index] as CategoryLeader;
        // The winner's disc is larger, and the initial grows with it: 68 * 0.4 = 27.2 against 52 *
        // 0.4 = 20.8. The steps are aligned at the bottom, so the larger disc also raises the
        // middle one.
        const size = index === 0 ? 68 : 52;
        const color = MEDAL_COLORS[index];
        return (
          <View key={index} style={styles.step}>
            <View
              aria-hidden
              style={[styles.disc, { width: size, height: size, backgroundColor: color }]}
            >
              <Text allowFontScaling={false} style={[styles.initial, { fontSize: size * 0.4 }]}>
                {initial}
              </Text>
            </View>
            <FitText size={14} maxLines={2} style={styles.name}>
              {name}
            </FitText>
            <Text style={styles.diamonds}>{`💎 ${formatWhole(diamonds)}`}</Text>
            <Text style={styles.plays}>{pluralize(plays, 'play')}</Text>
            <Text style={[styles.place, { color }]}>{`#${index + 1}`}</Text>
          </View>
        );
      })}
    </Card>
  );
}

/**
 * `flex: 1` with `minWidth: 0` gives the three steps equal widths even if one name is long. The
 * radius of 99 is more than half of either disc size, so both are full circles.
 */
const styles = StyleSheet.create({
  podium: { flexDirection: 'row', alignItems: 'flex-end', gap: 8 },
  step: { flex: 1, minWidth: 0, alignItems: 'center', gap: 2 },
  disc: { borderRadius: 99, alignItems: 'center', justifyContent: 'center' },
  initial: { fontWeight: '800', color: colors.btnInk },
  name: { marginTop: 4, fontWeight: '700', textAlign: 'center', color: colors.text1 },
  diamonds: { fontSize: 14, fontWeight: '800', color: colors.greenVal },
  plays: { fontSize: 12, color: colors.text2 },
  place: { fontSize: 15, fontWeight: '800' },
});
