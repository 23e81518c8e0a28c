/*
 * Lets staff look through claims of two kinds and decide them in a sheet. The two rows of chips
 * hold the kind and the status, and a change to either loads the matching list. Pressing a row
 * reads that claim again and opens the sheet with the result; a decision then refreshes the list
 * and closes the sheet if it still shows the same claim.
 */
import { useEffectEvent, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Chips } from '@/member-frame/kit/Chips';
import { AdminHead, dayAndTime } from '@/member-frame/kit/portal';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { adminApi, type EarnKind, type EarnReviewRow } from '@/screens/staff/calls';
import { PanelRow } from '@/screens/staff/kit/PanelRow';
import { c, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { QueuePage } from './QueuePage';
import { ReviewSheet } from './ReviewSheet';
import { useRecord } from './useRecord';

const STATUSES = [
  { key: 'waiting', label: 'Waiting' },
  { key: 'all', label: 'All' },
] as const;

/**
 * Derived from the list above as 'waiting' | 'all', so a new chip widens the type by itself.
 */
type Status = (typeof STATUSES)[number]['key'];

export default function AdminReviews({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const [kind, setKind] = useState<EarnKind>('engagement');
  const [status, setStatus] = useState<Status>('waiting');
  const load = useAsync(() => adminApi.earnReviews(kind, status), [kind, status]);
  // Keeps the last known counts while another list loads, so the chips don't lose their numbers at
  // each change. Before the first load both are undefined.
  const { engagement, video } = useLastDefined(load.data)?.waiting ?? {};
  const { record, open, close } = useRecord<EarnReviewRow>();
  // A decision may finish after staff have opened another claim, so this compares with the record
  // open at that moment, which `useEffectEvent` provides. Both parts are needed: the id alone
  // would let a decision on engagement 5 close the sheet of video 5.
  const finish = useEffectEvent(({ kind: decidedKind, id }: EarnReviewRow) => {
    load.refresh();
    if (record?.kind === decidedKind && record.id === id) close();
  });
  // Each row is read again by its own kind and id, so the sheet starts from the claim's present
  // state and not from the list's older copy.
  return (
    <>
      <QueuePage
        load={load}
        rows={load.data?.rows}
        onBack={onBack}
        head={
          <>
            <AdminHead
              title="Earn reviews"
              sub="Engagement Bonus claims and Creator Challenge videos."
            />
            <Chips
              value={kind}
              options={[
                { key: 'engagement', label: 'Engagement', count: engagement },
                { key: 'video', label: 'Creator videos', count: video },
              ]}
              onChange={setKind}
            />
            <Chips value={status} options={STATUSES} onChange={setStatus} />
          </>
        }
        empty={status === 'waiting' ? 'Nothing waiting' : 'Nothing yet'}
      >
        {(row) => (
          <Claim row={row} onPress={() => void open(() => adminApi.earnReview(row.kind, row.id))} />
        )}
      </QueuePage>
      <ReviewSheet row={record} onClose={close} onDecided={(row) => finish(row)} />
    </>
  );
}

function Claim({ row, onPress }: { row: EarnReviewRow; onPress: () => void }) {
  const { member, handle, platform, url, state, views_state: viewsState, created_at: at } = row;
  const memberName = handle ? `${member} · @${handle}` : member;
  const postText = `${platform} · ${url}`;
  // A missing state and 'none' both leave this part out, together with its separator. A value of
  // 'pending' would add " · views pending".
  const viewsText = viewsState && viewsState !== 'none' ? ` · views ${viewsState}` : '';
  const stateText = `${state}${viewsText} · ${dayAndTime(at)}`;
  // Long names and addresses are cut to one line on screen, but the label carries them in full.
  return (
    <View style={styles.row}>
      <PanelRow label={`${memberName}, ${postText}, ${stateText}`} onPress={onPress}>
        <Text numberOfLines={1} style={type.h3}>
          {memberName}
        </Text>
        <Text numberOfLines={1} style={type.body}>
          {postText}
        </Text>
        <Text style={type.small}>{stateText}</Text>
      </PanelRow>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: c.border },
});
