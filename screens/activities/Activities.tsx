/*
 * Loads the member's submissions through a cache and shows them as a list of cards, with totals
 * for paid, pending and rejected money above them. The raw rows are converted to TaskActivity
 * inside the load, so the totals and the cards work on the same converted array. Pressing a card
 * hands only the activity's id to the detail page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { type TaskActivity, toTaskActivity } from '@/member-frame/data/tasks/activities';
import { rowsIn } from '@/member-frame/data/unwrap';
import { Card, Row } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import type { ScreenProps } from '@/utils/routes';
import { listLookFor } from './states';
import { isPending, isRejected, sumOf } from './sums';

type Props = Pick<ScreenProps, 'onNavigate'>;

/**
 * Built once for the module, because its argument never changes. Each card spreads the result for
 * its shownState into StatusPill.
 */
const lookOf = listLookFor(['submitted', 'pending_review']);

/** Lists all work that the member has submitted. */
export default function ActivitiesScreen({ onNavigate }: Props) {
  // The dependency list is empty because the request uses no props or state.
  const load = useCached(
    'my-activities',
    async () => rowsIn(await api.getMyActivities('', 0), 'activities').map(toTaskActivity),
    [],
  );
  // The totals wait for load.data, so that zeros aren't taken for real amounts while the list is
  // still loading.
  return (
    <MintPage title="My activities" scroll={false}>
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        header={load.data && <Totals activities={load.data} />}
        empty={{ icon: 'receipt-outline', title: 'No activities yet' }}
      >
        {(activity) => (
          <ActivityCard
            activity={activity}
            onPress={() => onNavigate('activity-detail', { activityId: activity.id })}
          />
        )}
      </List>
    </MintPage>
  );
}

/**
 * Each figure passes its own test to sumOf over the same array, so a state that none of the three
 * tests accepts is missing from the header although its card is in the list.
 */
function Totals({ activities }: { activities: readonly TaskActivity[] }) {
  const { fmtWalletUSD } = useMoney();
  const totalText = (isIncluded: (activity: TaskActivity) => boolean) =>
    fmtWalletUSD(sumOf(activities, isIncluded));
  return (
    <Figures
      figures={[
        { label: 'PAID', value: totalText(({ isPaid }) => isPaid), color: colors.greenVal },
        { label: 'PENDING', value: totalText(isPending), color: colors.goldVal },
        { label: 'REJECTED', value: totalText(isRejected), color: colors.red },
      ]}
    />
  );
}

function ActivityCard({ activity, onPress }: { activity: TaskActivity; onPress: () => void }) {
  const { fmtWalletUSD } = useMoney();
  const { isMicrotask, platform, proofUrl, shownState } = activity;
  // Without a proof address the last entry is an empty string, which filter(Boolean) drops before
  // the join, so no separator is left hanging. A microtask with no platform and no proof reads
  // "Microtask · Web".
  const facts = [
    isMicrotask ? 'Microtask' : 'Client task',
    platform || 'Web',
    proofUrl && `${proofUrl.slice(0, 30)}...`,
  ];
  // A rejected activity shows its amount without the plus sign, because that money isn't added to
  // what the member earns.
  return (
    <Card onPress={onPress} style={styles.card}>
      <Disc size={40} radius={12} background={colors.greenBg}>
        <Icon
          name={isMicrotask ? 'videocam-outline' : 'briefcase-outline'}
          size={20}
          color={colors.greenVal}
        />
      </Disc>
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.name}>
          {activity.ownName}
        </Text>
        <Text numberOfLines={2} style={styles.small}>
          {facts.filter(Boolean).join(' · ')}
        </Text>
        <Text style={styles.small}>{activity.submittedOn}</Text>
        <Row style={styles.outcome}>
          <StatusPill {...lookOf(shownState)} />
          <Text style={styles.amount}>
            {(shownState === 'rejected' ? '' : '+') + fmtWalletUSD(activity.ownAmount)}
          </Text>
        </Row>
      </View>
    </Card>
  );
}

/**
 * The words column may shrink to the space beside the disc, so that long names are cut by
 * numberOfLines instead of widening the card. The outcome row wraps, which puts the amount under
 * the pill when both don't fit.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, minWidth: 0, gap: 3 },
  name: mintType.label,
  small: mintType.small,
  outcome: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8, marginTop: 4 },
  amount: { fontSize: 15, fontWeight: '800', color: colors.text1 },
});
