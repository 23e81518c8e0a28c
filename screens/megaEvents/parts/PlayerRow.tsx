import { BoardRow } from '../../../member-frame/kit/older/BoardRow';
import { colors } from '../../../theme/colors';
import { grouped } from '../../../utils/currency';
import type { Player } from './board';

const MEDALS = [colors.goldVal, '#64748B', '#9A5B2C'];

interface PlayerRowProps {
  player: Player;
  line: string;
}

export function PlayerRow({ player, line }: PlayerRowProps) {
  const { rank, name, coins, isAmbassador } = player;
  const color = MEDALS[rank - 1] ?? colors.text2;
  return (
    <BoardRow
      place={`#${rank}`}
      placeColor={color}
      name={name || '?'}
      color={color}
      line={line}
      value={`${grouped(coins)}${isAmbassador ? ' ⭐' : ''}`}
      note="coins"
    />
  );
}
