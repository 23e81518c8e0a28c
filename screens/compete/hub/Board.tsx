import { BoardRow } from '../../../member-frame/kit/older/BoardRow';
import { colors } from '../../../theme/colors';
import { Loaded } from './pieces';
import type { ViewProps } from './views';

export default function BoardView({ hub }: ViewProps) {
  return (
    <Loaded state={hub.board} failed="Could not load the board.">
      {(entries) =>
        entries.map(({ name, score }, at) => (
          <BoardRow
            // biome-ignore lint/suspicious/noArrayIndexKey: a board may leave out ids
            key={at}
            place={`${at + 1}`}
            name={name}
            value={`${score}`}
            color={colors.greenVal}
          />
        ))
      }
    </Loaded>
  );
}
