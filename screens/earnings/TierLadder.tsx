/*
 * Loads the member's task gate, coin wallet and badges side by side, and holds back the page body
 * until none of the three is loading. The gate reply is turned into a status whose currentTier
 * places the member on LADDER_TIERS, and that position decides how each Rung is drawn. Only the
 * gate load is wrapped in Async, so the ladder depends on its status, while the wallet and badges
 * feed just the figures. Navigation goes out through onNavigate, either from a rung's button or
 * from the closing card.
 */
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { type TaskGateStatus, toTaskGateStatus } from '@/member-frame/data/tasks/gate';
import { Async, Button, Card, Heading, LoadingState, Row } from '@/member-frame/kit';
import { Figures, type FiguresProps } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { countOrDash } from '@/utils/currency';
import { firstPresent, number } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { Rung } from './ladder/Rung';
import { LADDER_TIERS, type LadderTier } from './tiers';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** Shows the four tiers of paid work, and the member's current one. */
export default function TierLadderScreen({ onNavigate, onBack }: Props) {
  // requireReply runs before toTaskGateStatus, so the conversion works on what requireReply passes
  // on and not on the raw response.
  const gate = useAsync(
    async () => toTaskGateStatus(await api.getTaskGateStatus().then(requireReply)),
    [],
    { staysShown: true },
  );
  const wallet = useAsync(() => api.getCoinWallet().then(requireReply), [], { staysShown: true });
  const badges = useAsync(() => api.getBadges().then(requireReply), [], { staysShown: true });
  const loads = [gate, wallet, badges];
  // The empty object lets the destructuring run while the wallet has no data. Both names are then
  // undefined instead of the render throwing.
  const { balance_earned, balance } = wallet.data ?? {};
  // Each value is guarded by its own load's data, so a wallet or badges load without data hands
  // that missing value to countOrDash and leaves the other figure alone. balance_earned is put
  // before balance, which makes balance the fallback.
  const figures: FiguresProps['figures'] = [
    {
      label: 'diamonds',
      icon: 'diamond-outline',
      value: countOrDash(wallet.data && number(firstPresent(balance_earned, balance))),
    },
    {
      label: 'badges',
      icon: 'ribbon-outline',
      value: countOrDash(badges.data && number(badges.data.earned)),
    },
  ];
  return (
    <MintPage title="Task Tiers" onBack={onBack} refresh={pullToRefresh(...loads)}>
      {loads.some(({ loading }) => loading) ? (
        <LoadingState />
      ) : (
        <Async load={gate}>
          {(status) => <Ladder status={status} figures={figures} onNavigate={onNavigate} />}
        </Async>
      )}
    </MintPage>
  );
}

interface LadderProps extends Pick<Props, 'onNavigate'> {
  status: TaskGateStatus;
  figures: FiguresProps['figures'];
}

function Ladder({ status, figures, onNavigate }: LadderProps) {
  // An unlisted currentTier gives -1, and the two uses below treat that differently. The card
  // clamps it to 0 and shows the first tier, while the rungs use it raw: the first gets 0 - (-1) =
  // 1, so it counts as the next tier to reach and no rung is marked as current.
  const currentIndex = LADDER_TIERS.findIndex(({ key }) => key === status.currentTier);
  return (
    <>
      <CurrentTier tier={LADDER_TIERS[Math.max(0, currentIndex)]} />
      <Figures
        figures={[
          ...figures,
          {
            label: 'unlocked',
            icon: 'shield-checkmark-outline',
            value: status.hasMicrotasks ? 'Yes' : 'No',
          },
        ]}
      />
      <Heading style={styles.title}>Tier ladder</Heading>
      <Text style={styles.text}>
        Higher tiers unlock better-paying tasks. Verify skills to move up.
      </Text>
      {LADDER_TIERS.map((tier, index) => (
        <Rung
          key={tier.key}
          tier={tier}
          tiersAbove={index - currentIndex}
          isFirst={index === 0}
          onNext={() => onNavigate(tier.next.to)}
        />
      ))}
      <Card tone="good">
        <Heading style={styles.end}>Earn diamonds to unlock tiers</Heading>
        <Text style={styles.text}>
          Play quizzes to earn diamonds. Diamonds are the key to task access.
        </Text>
        <Button title="Play now" onPress={() => onNavigate('explore')} />
      </Card>
    </>
  );
}

/**
 * The lookup by index can give undefined if the ladder has no tiers, and the card is then left
 * out.
 */
function CurrentTier({ tier }: { tier: LadderTier | undefined }) {
  if (!tier) return null;
  return (
    <Card>
      <Text style={styles.label}>YOUR CURRENT ACCESS</Text>
      <Row style={styles.standing}>
        <StatusPill tone={tier.color} label={tier.name} dot={false} />
        <Text style={styles.pay}>{tier.pay}</Text>
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  label: { marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  standing: { flexWrap: 'wrap', gap: 10 },
  pay: { ...mintType.name, flexShrink: 1 },
  title: { ...mintType.h2, marginTop: 8 },
  text: { ...mintType.body, marginTop: 4, marginBottom: 16 },
  end: mintType.name,
});
