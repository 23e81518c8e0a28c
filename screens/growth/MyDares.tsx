import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type Dare, readMyDares } from '@/member-frame/data/dares';
import { Button, Card } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill, type Tone } from '@/member-frame/kit/StatusPill';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { colors, mintType } from '@/theme/colors';
import { withoutGaps } from '@/utils/gaps';
import type { ScreenProps } from '@/utils/routes';

const STATUS_PILLS: Record<Dare['status'], { label: string; tone: Tone }> = {
  pending: { label: 'Pending', tone: 'warn' },
  completed: { label: 'Completed', tone: 'good' },
  passed: { label: 'Passed', tone: 'off' },
};

/** Lists the dares that the member has sent, and those whose link they have opened. */
export default function MyDaresScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const [tab, setTab] = useState<'sent' | 'received'>('sent');
  const load = useCached('my dares', readMyDares, []);
  const { sent = [], received = [] } = load.data ?? {};
  const isSent = tab === 'sent';
  return (
    <MintPage title="My Dares" onBack={onBack} scroll={false}>
      <List
        load={load}
        rows={isSent ? sent : received}
        keyOf={({ token }) => token}
        header={
          load.data && (
            <Tabs
              value={tab}
              options={[
                { key: 'sent', label: `Sent (${sent.length})` },
                { key: 'received', label: `Received (${received.length})` },
              ]}
              onChange={setTab}
            />
          )
        }
        empty={{
          emoji: '😈',
          title: 'No dares yet',
          hint: isSent ? 'Send a dare to a friend to get started!' : 'No one has dared you yet.',
          action: isSent && <Button title="Browse Dares" onPress={() => go('dares')} />,
        }}
      >
        {(dare) => <DareCard dare={dare} isSent={isSent} />}
      </List>
    </MintPage>
  );
}

function DareCard({ dare, isSent }: { dare: Dare; isSent: boolean }) {
  const { emoji, text, status, sender, recipient, responder, hasProof } = dare;
  return (
    <Card>
      <View style={styles.head}>
        <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
          {emoji}
        </Text>
        <StatusPill {...STATUS_PILLS[status]} />
      </View>
      <Text style={styles.text}>{withoutGaps(text)}</Text>
      <Text style={styles.line}>
        {isSent ? `To: ${recipient}` : `From: ${sender || responder || 'Unknown'}`}
      </Text>
      {status === 'completed' && responder !== '' && (
        <Text style={styles.accepted}>{`${responder} accepted this dare!`}</Text>
      )}
      {hasProof && (
        <View style={styles.proof}>
          <StatusPill dot={false} tone="good" label="Has proof" />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  emoji: { fontSize: 30 },
  text: { marginVertical: 6, fontSize: 16, lineHeight: 23, color: colors.text1 },
  line: mintType.body,
  accepted: {
    marginTop: 2,
    fontSize: 14,
    fontWeight: '600',
    lineHeight: 20,
    color: colors.greenVal,
  },
  proof: { marginTop: 8 },
});
