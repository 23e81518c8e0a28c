/*
 * Lists what the member can still go back to: a running exam first, then paid rounds, then the
 * rounds from `LeftRounds`. The exam is loaded through `useKept`, while the paid rounds are read
 * from the `unanswered` store. Each notice leads to the page where that item continues.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { unanswered } from '../../services/unanswered';
import { counting } from '../../utils/counting';
import { useMoney } from '../../utils/currency';
import type { Navigate } from '../../utils/routes';
import { useStore } from '../../utils/store';
import { forgetPlayed, type PaidEntry, paidEntries } from '../data/rounds';
import { runningSitting } from '../data/sittings';
import { Notice } from '../kit/Notice';
import { useKept } from '../kit/useKept';
import { LeftRounds } from './LeftRounds';

/** What the member has begun or paid for and not played to its end, also before the app was closed. */
export function PaidFor({ go }: { go: Navigate }) {
  // Derived from the store on each render, so a change there also changes the list. The effect
  // below runs once on mount; `void` hides its result from React, which would take a returned
  // value for a clean-up function.
  const rounds = paidEntries(useStore(unanswered.store));
  const { data: exam } = useKept('running exam', runningSitting, []);
  useEffect(() => void forgetPlayed(), []);
  return (
    <View>
      {exam && (
        <Notice
          tone="orange"
          icon="alarm"
          title="Your exam is running"
          text={`${exam.name && `“${exam.name}” · `}About ${counting(exam.minutesLeft, 'minute')} left. It is paid: go back in.`}
          onPress={() => go('community-exam-intro', { certificationId: exam.certificationId })}
        />
      )}
      {rounds.map((round) => (
        <Round
          key={`${round.code} ${round.fee}`}
          round={round}
          onPress={() => go('pay-entry', { quiz: quizOf(round) })}
        />
      ))}
      <LeftRounds go={go} />
    </View>
  );
}

/**
 * Without an `attempt` the payment isn't certain, so the title says only that the member may have
 * paid.
 */
function Round({ round, onPress }: { round: PaidEntry; onPress: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const { name, fee, attempt } = round;
  const what = `${fmtWalletUSD(fee)} round of ${name}`;
  return (
    <Notice
      icon="ticket"
      title={attempt ? `Your ${what} waits for you` : `You may have paid for a ${what}`}
      text="Nothing is taken again for it. Play it now."
      onPress={onPress}
    />
  );
}

/**
 * Gives the entry the field names that the `pay-entry` page is sent. The entry's `code` tells
 * which quiz it is; the id is just 0.
 */
const quizOf = ({ code, name, fee }: PaidEntry) => ({
  id: 0,
  category_code: code,
  category_name: name,
  entry_fee: fee,
});
