/*
 * Collects notices about things the member can still return to, each of which leads to the page
 * that continues or checks it. The sources are separate: a stored exam that is polled, paid
 * rounds, one entry request whose reply was lost, and three components that look after themselves.
 * A source with nothing to report adds nothing, so the order in the view is the order of the
 * notices on the page.
 */
import { useState } from 'react';
import { View } from 'react-native';
import {
  type Entry,
  type PaidEntry,
  paidEntries,
  ROUND_ENTRY,
  readyRoomParams,
} from '@/member-frame/data/rounds';
import { readRunningSitting, useStoredSitting } from '@/member-frame/data/sittings';
import { Notice } from '@/member-frame/kit/Notice';
import { lostRequestIn } from '@/member-frame/kit/once';
import { usePolling } from '@/member-frame/kit/usePolling';
import { useAllUnfinished } from '@/services/unfinishedItems';
import { unfinishedWork } from '@/services/unfinishedWork';
import { useMoney } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { CrashGames } from './CrashGames';
import { OwnPools } from './OwnPools';
import { UnfinishedRounds } from './UnfinishedRounds';

/**
 * Shows everything that the member has started or paid for and not finished, even if the app was
 * closed.
 */
export function UnfinishedNotices({ go }: { go: Navigate }) {
  const unfinished = useStore(unfinishedWork.store);
  // `asked` holds the arguments of the lost request. Its only one is the entry, which is enough to
  // name the round and its fee.
  const lostEntry = lostRequestIn<[Entry]>(unfinished[unfinishedWork.requestName(ROUND_ENTRY)])
    ?.asked[0];
  return (
    <View>
      <RunningExam go={go} />
      {useAllUnfinished(paidEntries).map((round) => (
        <PaidRound key={String(round.sent.attempt_id)} round={round} go={go} />
      ))}
      {lostEntry && <LostPayment entry={lostEntry} go={go} />}
      <UnfinishedRounds go={go} />
      <CrashGames go={go} />
      <OwnPools go={go} />
    </View>
  );
}

/** Shows a started exam even without a connection, because its clock keeps running. */
function RunningExam({ go }: { go: Navigate }) {
  const startedExam = useStoredSitting();
  // Has three cases: undefined before the first answer, 'unread' after a failed read, and
  // otherwise the reply.
  const [exam, setExam] = useState<Awaited<ReturnType<typeof readRunningSitting>> | 'unread'>();
  // Runs only while an exam is stored on the device. The first read has no pause before it, and
  // later ones wait 30 seconds, which also keeps the time left up to date.
  usePolling(readRunningSitting, {
    isOn: startedExam !== undefined,
    firstPause: 0,
    pause: 30_000,
    onReply: setExam,
    // Replaces an earlier reply too, so the notice doesn't go on showing a time left that can't be
    // confirmed.
    onFailure: () => setExam('unread'),
  });
  // Waits for the first reply or failure, so the notice doesn't start with a guess. A reply
  // without an exam hides it as well.
  if (!startedExam || !exam) return null;
  // The stored copy has the name and id too, so the notice can be shown and opened without a
  // connection.
  const { name, certificationId } = exam === 'unread' ? startedExam : exam;
  // `timeLeft` stands directly before the next sentence, so it has to bring its own space at the
  // end.
  const status =
    exam === 'unread'
      ? 'If it has started, your time is running. Tap to check.'
      : `${exam.timeLeft}You have paid for it. Tap to continue.`;
  return (
    <Notice
      tone="orange"
      icon="alarm"
      title={exam === 'unread' ? 'Your exam may be running' : 'Your exam is running'}
      text={`${name && `“${name}” · `}${status}`}
      onPress={() => go('community-exam-intro', { certificationId })}
    />
  );
}

/**
 * The fee was paid earlier, so this goes to the ready room and not to the payment page. The
 * parameters combine what was sent with the round itself.
 */
function PaidRound({ round, go }: { round: PaidEntry; go: Navigate }) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Notice
      icon="ticket"
      title={`Your ${fmtWalletUSD(round.fee)} round of ${round.name} is ready`}
      text="You won’t pay again. Play soon: the time limit for the jackpot may already be running."
      onPress={() => go('ready-room', readyRoomParams(round.sent, round))}
    />
  );
}

/** Opens the page that checks whether the fee was charged. */
function LostPayment({ entry, go }: { entry: Entry; go: Navigate }) {
  const { fmtWalletUSD } = useMoney();
  const { code, name, fee } = entry;
  // Rebuilds from the entry the quiz that the payment page expects, under that page's field names:
  // `code` becomes `category_code`, and `fee` becomes `entry_fee`.
  const quiz = { id: 0, category_code: code, category_name: name, entry_fee: fee };
  return (
    <Notice
      tone="orange"
      icon="ticket"
      title={`You may have paid for a ${fmtWalletUSD(fee)} round of ${name}`}
      text="The connection was lost. Tap to check whether you were charged."
      onPress={() => go('pay-entry', { quiz })}
    />
  );
}
