import { Button } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Notice } from '@/member-frame/kit/Notice';
import type { AsyncState } from '@/member-frame/kit/useAsync';

/** Says that the figures could not be loaded. The page keeps showing the last ones. */
export function LoadProblem({ load }: { load: AsyncState<unknown> }) {
  if (!load.error) return null;
  return (
    <Notice tone="red" text={toMemberText(load.error)}>
      <Button title="Retry" variant="secondary" busy={load.refreshing} onPress={load.refresh} />
    </Notice>
  );
}
