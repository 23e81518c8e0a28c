/*
 * Lists the members for staff, with a search, filters and a sheet for one member. The search text
 * and filter come from useChoices and decide what is loaded, while useRecord holds the member
 * whose sheet is shown. A tap on a row and a userId in the route open the sheet in the same way,
 * by loading the full record by id. Actions in the sheet feed back here: a cleared member updates
 * the open record, and a stale one refreshes the list.
 */
import { useEffectEvent } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import { AdminHead } from '@/member-frame/kit/portal';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import {
  type AdminMemberRecord,
  adminApi,
  type MemberFilter,
  type MemberRow,
} from '@/screens/staff/calls';
import { StaffList, useChoices } from '@/screens/staff/kit/StaffList';
import { useRecord } from '@/screens/staff/queues/useRecord';
import { c, space, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { roundedAgo } from '@/utils/dates';
import { number } from '@/utils/json';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { serverTime } from '@/utils/time';
import { MemberSheet } from './MemberSheet';

const FILTERS: readonly { key: MemberFilter; label: string }[] = [
  { key: 'all', label: 'All' },
  { key: 'new', label: 'New this week' },
  { key: 'active', label: 'Active today' },
  { key: 'flagged', label: 'Flagged' },
];

/**
 * Delay handed to useChoices for the search, in milliseconds.
 */
const SEARCH_AFTER_MS = 350;

export default function AdminUsers({ params, onBack }: Pick<ScreenProps, 'params' | 'onBack'>) {
  // The route's filter is looked up in FILTERS and not used as it comes, so an unknown or missing
  // one falls back to all. A route with the filter flagged opens the page on the flagged members.
  const initialFilter = FILTERS.find(({ key }) => key === params.filter)?.key ?? 'all';
  const choices = useChoices(initialFilter, '', SEARCH_AFTER_MS);
  const { query, status } = choices;
  // A missing query is sent as an empty text. The list loads again when the query or the filter
  // changes.
  const load = useAsync(() => adminApi.members(query ?? '', status), [query, status]);
  const { record, open, change, close } = useRecord<AdminMemberRecord>();
  // Staff may close the sheet or open another member while a clear is still under way. Comparing
  // ids with the record of the latest render keeps a late answer from replacing the member now on
  // screen.
  const showCleared = useEffectEvent((member: AdminMemberRecord) => {
    if (record?.id === member.id) change(member);
  });
  // Loads the full record, because a list row carries only what the list shows. The function is
  // passed unrun, so that useRecord decides when to call it.
  const openMember = (id: number) => void open(() => adminApi.member(id));

  // Route params arrive as text, so the id is turned into a number before it is used in a call.
  const userId = number(params.userId);
  // Lets a route that names a member lead straight to the sheet, with the list behind it.
  useEffectWhen(userId, () => openMember(userId));

  return (
    <>
      <StaffList
        load={load}
        rowsOf={({ users }) => users}
        choices={choices}
        onBack={onBack}
        head={() => (
          <AdminHead title="Members" sub="Find a member, see what they have done, review flags." />
        )}
        placeholder="Name, email or phone"
        searchLabel="Search members"
        filters={FILTERS}
        heading={(total) =>
          total === undefined ? '' : `${formatCount(total)} ${total === 1 ? 'member' : 'members'}`
        }
        empty={
          status === 'flagged'
            ? { icon: 'shield-checkmark-outline', title: 'No flagged members' }
            : { icon: 'people-outline', title: 'No one matches' }
        }
      >
        {(member) => <Member member={member} onPress={() => openMember(member.id)} />}
      </StaffList>
      <MemberSheet
        member={record}
        onClose={close}
        onCleared={(member) => showCleared(member)}
        onStale={load.refresh}
      />
    </>
  );
}

/**
 * One row of the list. Its label stands in for the texts inside when a screen reader reads the
 * button, so being flagged has to be said there too. The pill needs a count above 0, while the
 * label and the red initials react to any count other than 0.
 */
function Member({ member, onPress }: { member: MemberRow; onPress: () => void }) {
  const { name, phone, login, joined, lastActive, flags, isMerchant } = member;
  const joinedText = `Joined ${roundedAgo(serverTime(joined))}`;
  // An empty lastActive stays empty here, so the line then ends after the joining date. Otherwise
  // it reads like "Joined … · active …".
  const activeText = lastActive && ` · active ${roundedAgo(serverTime(lastActive))}`;
  return (
    <Touch
      role="button"
      aria-label={flags === 0 ? name : `${name}, flagged`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Initials name={name} size={36} danger={flags !== 0} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          {flags > 0 && <StatusPill tone="bad" dot={false} label={pluralize(flags, 'flag')} />}
          {isMerchant && <StatusPill tone="good" dot={false} label="Merchant" />}
        </View>
        <Text numberOfLines={1} style={type.body}>
          {phone || login}
        </Text>
        <Text style={type.small}>{joinedText + activeText}</Text>
      </View>
      <Icon name="chevron-forward" size={17} color={c.muted} />
    </Touch>
  );
}

/**
 * The name may shrink, so a long one is cut to one line within the row and does not push past its
 * edge. The pills beside it wrap below when there is no room.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 64,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  pressed: { opacity: 0.7 },
  words: { flex: 1, minWidth: 0, gap: 2 },
  // The name comes first. What doesn't fit next to it goes below.
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.sm,
    rowGap: 4,
  },
  name: { ...type.h3, flexShrink: 1 },
});
