/*
 * Puts the title and the rows of a leaderboard into the shared board layout, from players as
 * `board.ts` reads them.
 */
import { StyleSheet } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { BoardRow, MEDAL_COLORS } from '@/member-frame/kit/mint/BoardRow';
import { colors, mintType } from '@/theme/colors';
import { formatWhole } from '@/utils/currency';
import type { Player } from './board';

export const BoardTitle = ({ title }: { title: string }) => (
  <Heading style={styles.title}>🏆 {title}</Heading>
);

interface PlayerRowProps {
  player: Player;
  /** A line under the name. */
  sub: string;
}

export function PlayerRow({ player, sub }: PlayerRowProps) {
  const { rank, name, coins, isAmbassador } = player;
  // Rank 1 takes the first medal colour. A rank without a medal, or 0, finds no entry and gets the
  // plain text colour.
  const color = MEDAL_COLORS[rank - 1] ?? colors.text2;
  return (
    <BoardRow
      rank={`#${rank}`}
      rankColor={color}
      name={name || '?'}
      color={color}
      sub={sub}
      value={`${formatWhole(coins)}${isAmbassador ? ' ⭐' : ''}`}
      note="coins"
    />
  );
}

const styles = StyleSheet.create({
  title: { ...mintType.h2, marginBottom: 10 },
});
