/*
 * Shows one quiz with its rewards and related quizzes, and works out what the main button may do.
 * The config that the previous page passed on fills the page until the loaded detail takes over.
 * The fee, the deposits and an entry that may already be paid then decide between playing, topping
 * up, retrying and looking elsewhere. A press on the play button checks the deposits once more,
 * and either hands the quiz to onPlay or opens the top-up sheet, whose hook reports back when
 * money has been sent or has arrived.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { type QuizConfig, readQuizDetail, toQuizConfig } from '@/member-frame/data/quizConfigs';
import { readyRoomParams } from '@/member-frame/data/rounds';
import { referralLink } from '@/member-frame/data/shareLinks';
import { Button } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { ShareIcon } from '@/member-frame/kit/ShareIcon';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { balance, readDeposits } from '@/services/balance';
import { colors } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { About } from './detail/About';
import { Related } from './detail/Related';
import { Rewards } from './detail/Rewards';
import { TopUpNews, TopUpSheet } from './detail/TopUp';
import { useFeeTopUp } from './detail/useFeeTopUp';
import { NotPracticeNotice } from './entry/NotPracticeNotice';
import { PAID_NOTE, usePaidEntry } from './entry/usePaidEntry';

interface QuizDetailProps {
  /**
   * Untyped, because it comes from the page before. It goes through toQuizConfig before anything
   * is read from it.
   */
  config: unknown;
  /** The round counts for a battle or a cup. */
  isAwaited?: boolean;
  onPlay: (quiz: QuizConfig) => void;
  onBack: () => void;
  onNavigate: Navigate;
  onBalanceChange: () => void;
}

export default function QuizDetailScreen(props: QuizDetailProps) {
  const { isAwaited, onPlay, onBack, onNavigate: go, onBalanceChange } = props;
  const deposits = useStore(balance, (wallet) => wallet.deposits);
  const config = toQuizConfig(props.config);
  const { id } = config;
  // Depends on the raw prop, not on the converted config, because the conversion runs again in
  // every render and its result may be a new object each time.
  const load = useAsync(
    () => readQuizDetail(toQuizConfig(props.config), isAwaited),
    [props.config, isAwaited],
  );
  const { data: detail, loading } = load;
  // Until the current fee has loaded, shows the one that the previous page passed on.
  const { quiz = config } = detail ?? {};
  // 0 stands both for a free quiz and for a fee that isn't known. Code that must tell them apart
  // asks isFeeKnown.
  const fee = quiz.entry_fee ?? 0;
  const paidEntry = usePaidEntry(quiz.category_code, fee);
  // A round that is already paid for can still be played.
  const hasFailed = !detail && !loading && !paidEntry;
  const isFeeKnown = !hasFailed && quiz.entry_fee !== undefined;
  const { name } = quiz;
  // Uses || so that an empty category, or a count of 0 in the next line, also falls back to the
  // passed config. Without any count, the page says 10.
  const category = detail?.category || config.category;
  const questionCount = detail?.questions || config.questions || 10;
  const { fmtWalletUSD } = useMoney();

  const [isSheetOpen, setSheetOpen] = useState(false);
  const topUp = useFeeTopUp(fee, go, {
    onSent: () => setSheetOpen(false),
    onPaid() {
      // After a lost reply, the money can arrive while the form is still open.
      setSheetOpen(false);
      onBalanceChange();
    },
  });
  const isPaid = fee === 0 || paidEntry !== undefined;

  // Deposits that haven't loaded count as enough here, so that the button doesn't ask for a top-up
  // too early. With a fee of 2 and no deposits known, this compares 2 with 2 and holds.
  const canPay = isPaid || (deposits ?? fee) >= fee;

  // A closed quiz disables the button, but not for a member whose entry is already paid.
  const closedReason = paidEntry ? '' : (detail?.closedReason ?? '');

  const playing = useAction(
    async () => {
      // Check the balance again before asking for money: it may not have been loaded, or a top-up
      // may have arrived since.
      const hasEnough = isPaid || (deposits ?? 0) >= fee || (await readDeposits()) >= fee;
      return { hasEnough };
    },
    {
      alert: 'Error',
      onDone: ({ hasEnough }) => (hasEnough ? onPlay(quiz) : setSheetOpen(true)),
    },
  );
  // A paid entry goes straight to the ready room with what was stored for it. Going through onPlay
  // would treat it as a new entry.
  const playQuiz = () =>
    paidEntry ? go('ready-room', readyRoomParams(paidEntry.sent, paidEntry)) : void playing.run();

  const share = () => {
    const price = fee > 0 ? fmtWalletUSD(fee) : 'FREE';
    const message = [
      `🧠 Try "${name}" on Brivano!`,
      '',
      `📚 ${category} · ${questionCount} questions`,
      ...(isFeeKnown ? [`💰 ${price}`] : []),
      '',
      `🔗 ${referralLink(`/challenge/config/${id}`)}`,
    ].join('\n');
    offerToShare({ message });
  };

  // The main button has three forms. After a failed load it retries; with a known fee, or while
  // loading, it plays and shows itself busy as needed; if the detail came without a fee, it leads
  // to the quiz's category. A related quiz opens with this config's other values, but with its
  // category fields blanked, since it may belong elsewhere.
  return (
    <MintPage
      onBack={onBack}
      backLabel="‹ Back to Explore"
      footer={
        <>
          {!canPay && <TopUpNews {...topUp} />}
          {closedReason !== '' && (
            <Notice tone="orange" icon="shield-checkmark" text={closedReason} />
          )}
          {(detail?.isAwaited || isAwaited) && <NotPracticeNotice />}
          {paidEntry && <Notice icon="ticket-outline" text={PAID_NOTE} />}
          {!isFeeKnown && !loading && (
            <Notice tone={detail ? 'grey' : 'red'} text={detail ? NOT_LISTED : NO_FEE} />
          )}
          <View style={styles.buttons}>
            {hasFailed ? (
              <Button title="Try again" onPress={load.reload} style={styles.play} />
            ) : isFeeKnown || loading ? (
              <Button
                title={paidEntry ? 'Play it' : playTitle(quiz.entry_fee, canPay)}
                busy={loading || playing.busy || topUp.isWaiting}
                disabled={closedReason !== ''}
                onPress={playQuiz}
                style={styles.play}
              />
            ) : (
              <Button
                title={`See quizzes in ${category || 'all categories'}`}
                onPress={() => go('quiz', { category: quiz.category_code })}
                style={styles.play}
              />
            )}
            <Pressable role="button" onPress={share} style={styles.share}>
              <ShareIcon color={colors.greenVal} />
              <Text style={styles.shareText}>Share</Text>
            </Pressable>
          </View>
        </>
      }
    >
      <About
        config={config}
        detail={detail}
        name={name}
        category={category}
        questionCount={questionCount}
      />
      {isFeeKnown && <Rewards fee={fee} questionCount={questionCount} />}
      <Related
        quizzes={detail?.related ?? []}
        onOpen={({ id: relatedId, name: relatedName, entry_fee }) =>
          go('quiz-detail', {
            config: {
              ...config,
              id: relatedId,
              name: relatedName,
              entry_fee,
              category_code: '',
              category_name: '',
            },
          })
        }
      />
      <TopUpSheet open={isSheetOpen} onClose={() => setSheetOpen(false)} {...topUp} />
    </MintPage>
  );
}

const NO_FEE = 'We could not load what this quiz costs.';
const NOT_LISTED = 'You can’t play this quiz from here. Choose another one in its category.';

/**
 * The order matters: an undefined fee is not a free quiz, so it gets a title without a price. A
 * fee of 1.5 gives '▶ Pay $1.50 & Play Now', or '▶ Top Up & Play — $1.50' if the deposits are too
 * low.
 */
function playTitle(fee: number | undefined, canPay: boolean): string {
  if (fee === undefined) return '▶ Play Now';
  if (fee === 0) return '▶ Play Now — FREE';
  const price = `$${fee.toFixed(2)}`;
  return canPay ? `▶ Pay ${price} & Play Now` : `▶ Top Up & Play — ${price}`;
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: 8 },
  play: { flex: 4 },
  share: { flex: 1, minWidth: 56, minHeight: 46, alignItems: 'center', justifyContent: 'center' },
  shareText: { marginTop: 3, fontSize: 13, fontWeight: '700', color: colors.greenVal },
});
