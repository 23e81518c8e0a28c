import { type CreatorContest, readContests } from '../../../member-frame/data/creatorContests';
import { Card, ErrorState, LoadingState } from '../../../member-frame/kit';
import { MintPage } from '../../../member-frame/kit/mint/MintPage';
import { pullToRefresh } from '../../../member-frame/kit/useAsync';
import { useCached } from '../../../member-frame/kit/useCached';
import { ContestBoard } from '../cards/ContestBoard';
import { Briefs } from './Briefs';

interface ContestProps {
  /** The contest as the previous page showed it. Its leaderboard may have changed since. */
  chosen: CreatorContest;
  onBack: () => void;
}

/** One contest: its leaderboard, what each place pays, and the brief for each day. */
export function Contest({ chosen, onBack }: ContestProps) {
  // A link contains only the contest's id, so the rest has to be loaded first.
  const isWhole = chosen.state !== '';
  const load = useCached('contest', readContests, [], isWhole ? () => [chosen] : undefined);
  const found = load.data?.find(({ id }) => id === chosen.id);
  const contest = found ?? (isWhole || load.data ? chosen : undefined);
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
