/*
 * Lists the dares from the hub and lets the member accept or decline those still unanswered. The
 * tab owns the cached list, and each card owns its own answering action. After an answer the card
 * first records the new status itself, then asks the tab to refresh the list, so it shows the
 * outcome without waiting for the reload.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { answerDare, answerOnce, type Dare } from '@/member-frame/data/dares';
import { Async, Button, Card, Row } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { useAuth } from '@/services/auth';
import { colors, mintType } from '@/theme/colors';
import { withoutGaps } from '@/utils/gaps';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { truncate } from '@/utils/typed';
import { type HubDare, readDares } from './hub';

/**
 * A dare with an empty token uses its index as the key, because several empty tokens would
 * otherwise give duplicate keys.
 */
export function DaresTab() {
  const load = useCached('hub dares', readDares, []);
  return (
    <>
      <Notice
        title="Dares never cost cash"
        text="Every dare is paid in diamonds from the challenger's balance and held until the result is in. Nobody can dare you into staking money, and declining costs you nothing."
      />
      <Async
        load={load}
        empty={{
          emoji: '😈',
          title: 'No dares yet',
          hint: 'Dares will appear here when someone challenges you.',
        }}
      >
        {(dares) =>
          dares.map((dare, index) => (
            <DareCard key={dare.token || index} dare={dare} onAnswered={load.refresh} />
          ))
        }
      </Async>
    </>
  );
}

const DECLINED =
  'Declined. Nothing was held and nothing was charged; the challenger keeps their diamonds.';

interface DareCardProps {
  dare: HubDare;
  onAnswered: () => void;
}

/**
 * Answers are sent with the dare's token, and both buttons share one action: while it is busy,
 * "Accept" shows that and "Decline" is disabled, so the two answers can't be sent side by side.
 */
function DareCard({ dare, onAnswered }: DareCardProps) {
  const { token, sender, isWon, stake, task, detail } = dare;
  // The list may still be loading again.
  const [newState, setNewState] = useState<Dare['status']>();
  // The local answer wins over the list's state and is never cleared while the card is mounted, so
  // a list that still holds the old state can't undo what the member sees.
  const state = newState ?? dare.state;
  // Turns false as soon as an answer is recorded, which removes the buttons and the "If you
  // accept" line.
  const isUnanswered = dare.isUnanswered && !newState;
  // Sent along with the answer, cut to the nickname limit; it is '' when there is no user or no
  // name.
  const name = truncate(useAuth().user?.name ?? '', MAX_LENGTHS.nickname);
  const answering = useAction(answerDare, {
    alert: 'Not answered',
    once: answerOnce(token),
    onDone: (status) => {
      setNewState(status);
      onAnswered();
    },
  });
  const isDeclined = state === 'passed';
  // Shared by the warning before accepting and the confirmation after it, so both name the same
  // terms. A stake of 20 gives "20 diamonds are held from each side until the result is in".
  const holdText = `${stake} diamonds are held from each side until the result is in`;
  // With a stake of 0 nothing is held, so the text is just "Accepted." and doesn't mention a hold
  // or the ledger.
  const acceptedText = stake
    ? `Accepted. ${holdText} — you can see the hold in your wallet ledger.`
    : 'Accepted.';
  return (
    <Card>
      <Row style={styles.head}>
        <StatusPill
          dot={false}
          tone={isWon ? 'good' : isUnanswered ? 'warn' : 'quiet'}
          label={badgeOf(state)}
        />
        <Text numberOfLines={1} style={styles.who}>
          {sender}
        </Text>
        {stake > 0 && <Text style={styles.stake}>◇ {stake}</Text>}
      </Row>
      <Text style={styles.task}>{withoutGaps(task)}</Text>
      <Text style={styles.text}>
        {isDeclined ? DECLINED : state === 'completed' ? acceptedText : detail}
      </Text>
      {isUnanswered && stake > 0 && (
        <Text style={styles.text}>{`If you accept, ${holdText}.`}</Text>
      )}
      {isUnanswered && (
        <View style={styles.buttons}>
          <Button
            title="Accept"
            busy={answering.busy}
            style={styles.button}
            onPress={() => void answering.run(token, 'accept', name, '')}
          />
          <Button
            title="Decline"
            variant="secondary"
            disabled={answering.busy}
            style={styles.button}
            onPress={() => void answering.run(token, 'decline', name, '')}
          />
        </View>
      )}
    </Card>
  );
}

/**
 * Two states read differently from their names: 'completed' means that the dare was accepted, and
 * 'passed' that it was declined. Any other state is shown in capitals, so a new one still gets a
 * badge.
 */
function badgeOf(state: string): string {
  if (state === 'completed') return 'ACCEPTED';
  return state === 'passed' ? 'DECLINED' : state.toUpperCase();
}

const styles = StyleSheet.create({
  head: { gap: 10 },
  who: { flex: 1, fontSize: 14, fontWeight: '600', color: colors.text2 },
  stake: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
  task: { marginTop: 8, fontSize: 17, lineHeight: 23, fontWeight: '700', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
  buttons: { flexDirection: 'row', gap: 10, marginTop: 12 },
  button: { flex: 1 },
});
