import { type CreatorContest, readContests } from '@/member-frame/data/creatorContests';
import { Card, ErrorState, LoadingState } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { ContestBoard } from '@/screens/studio/cards/ContestBoard';
import { Briefs } from './Briefs';

interface ContestProps {
  /** The contest as the previous page showed it. Its leaderboard may have changed since. */
  preview: CreatorContest;
  onBack: () => void;
}

/** One contest: its leaderboard, what each place pays, and the brief for each day. */
export function Contest({ preview, onBack }: ContestProps) {
  // A link contains only the contest's id, so the rest has to be loaded first.
  const isComplete = preview.state !== '';
  const load = useCached('contest', readContests, [], isComplete ? () => [preview] : undefined);
  const latest = load.data?.find(({ id }) => id === preview.id);
  const contest = latest ?? (isComplete || load.data ? preview : undefined);
  return (
    <MintPage title="Leaderboard & Rules" onBack={onBack} refresh={pullToRefresh(load)}>
      {contest ? (
        <>
          <ContestBoard contest={contest} />
          {contest.briefs.length > 0 && (
            <Card>
              <Briefs briefs={contest.briefs} />
            </Card>
          )}
        </>
      ) : load.loading ? (
        <LoadingState />
      ) : (
        <ErrorState code={load.error} onRetry={load.reload} />
      )}
    </MintPage>
  );
}
