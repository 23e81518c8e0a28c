/*
 * Turns the state of loading a mission into a page: an error with a retry, a loading sign, or the
 * body. `children` and `footer` are functions, so they run only with a loaded mission and need no
 * checks of their own.
 */
import type { ComponentProps, ReactNode } from 'react';
import type { Mission } from '@/member-frame/data/missions';
import { ErrorState, LoadingState, Screen } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import type { AsyncState } from '@/member-frame/kit/useAsync';

interface MissionFrameProps {
  title: string;
  load: AsyncState<Mission>;
  onBack: () => void;
  /** False if the body is a virtualized list. */
  scroll?: boolean;
  /**
   * Passed on as it is, even while loading, so callers must cope with absent data when they work
   * it out.
   */
  missing?: ComponentProps<typeof Screen>['missing'];
  footer?: (mission: Mission) => ReactNode;
  children: (mission: Mission) => ReactNode;
}

/** The frame that all pages of a mission share. */
export function MissionFrame(props: MissionFrameProps) {
  const { title, load, onBack, scroll, missing, footer, children } = props;
  const { data, loading, error } = load;
  // Data left from an earlier load is ignored during a reload or after an error, so no button can
  // act on outdated figures. An error wins over the loading sign.
  const mission = loading || error ? undefined : data;
  return (
    <Screen
      title={title}
      onBack={onBack}
      scroll={scroll}
      missing={missing}
      footer={mission && footer?.(mission)}
    >
      {error ? (
        <ErrorState text={toMemberText(error)} onBack={onBack} onRetry={load.reload} />
      ) : mission ? (
        children(mission)
      ) : (
        <LoadingState />
      )}
    </Screen>
  );
}
