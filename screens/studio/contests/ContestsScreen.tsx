/*
 * Shows a single contest when the route carries a `contest` record, and the list of contests
 * otherwise. The record goes through `toContest` before `Contest` gets it as a preview. The list
 * alone is given `onNavigate`.
 */
import { toContest } from '@/member-frame/data/creatorContests';
import { isRecord } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import type { StudioParams } from '@/utils/routes/studio';
import { Contest } from './Contest';
import { Contests } from './Contests';

interface ContestsProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  params: StudioParams['studio-contest-detail'];
}

/** All creator contests, or the one that the member has chosen. */
export default function ContestsScreen({ params: { contest }, onNavigate, onBack }: ContestsProps) {
  return isRecord(contest) ? (
    <Contest preview={toContest(contest)} onBack={onBack} />
  ) : (
    <Contests onNavigate={onNavigate} onBack={onBack} />
  );
}
