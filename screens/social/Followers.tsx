/*
 * Shows who follows a member or whom that member follows, with suggestions below the list. The
 * list depends on the member and the tab, the suggestions on neither. Both have a local copy, and
 * one callback updates the two together after a press on a follow button. The tab totals are
 * remembered apart from the list, since each load brings the total of one tab. The signed-in
 * member's own row gets no follow button.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FollowButton } from '@/member-frame/cards/FollowButton';
import { Section } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { discColor } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useAuth } from '@/services/auth';
import { space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { logAndThrow } from '@/utils/failure';
import { toNumericId } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { type FollowTab, readFollowList, readSuggestions } from './follows/follows';
import { MemberRow } from './follows/MemberRow';

/**
 * The keys double as the tab values and as the keys of the totals, so the three must agree.
 */
const TABS = [
  { key: 'followers', label: 'Followers', emptyText: 'No followers yet' },
  { key: 'following', label: 'Following', emptyText: 'Not following anyone yet' },
] as const;

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /** The signed-in member if undefined. */
  userId?: unknown;
}

/** A member's followers, and the members they follow. */
export default function FollowersScreen({ userId, onNavigate: go, onBack }: Props) {
  // A missing or non-numeric uid becomes 0 here instead of NaN, which would not even equal itself
  // in the comparison with a person's id.
  const myId = Number(useAuth().user?.uid) || 0;
  // An unusable id counts as none, and the list falls back to the signed-in member.
  const id = toNumericId(userId) || myId;
  const [tab, setTab] = useKeptState<FollowTab>('tab', 'followers');
  // Both values belong in the dependencies, as either one changes which people are read.
  const load = useCached(
    'circle',
    () => readFollowList(id, tab).catch(logAndThrow('Followers error:')),
    [id, tab],
  );
  const suggestionsLoad = useCached('follow-suggestions', readSuggestions, [], () => []);
  const [followList, changeFollowList] = useLocalCopy(load.data);
  const [suggestions = [], changeSuggestions] = useLocalCopy(suggestionsLoad.data);
  // Reads the loaded data, not the local copy, so following or unfollowing someone leaves the
  // numbers on the tabs until the next load.
  const totals = useTotals(load.data);

  // Bound to one member first, then called with the new state. In the list the person stays in
  // place and only isFollowing changes, so someone just unfollowed can be followed again from the
  // same row.
  const onChanged = (followedId: number) => (isFollowing: boolean) => {
    changeFollowList(
      (previous) =>
        previous && {
          ...previous,
          people: previous.people.map((one) =>
            one.id === followedId ? { ...one, isFollowing } : one,
          ),
        },
    );
    // The suggestion goes whatever the new state is. If a member appears in both lists, following
    // them in either one updates both.
    changeSuggestions((previous) => previous?.filter((one) => one.id !== followedId));
  };
  const openProfile = (followedId: number) => () => go('user-profile', { userId: followedId });
  // Handed to the list in place of load.refresh, so the suggestions are renewed with the people.
  const refresh = () => {
    load.refresh();
    suggestionsLoad.refresh();
  };
  return (
    <MintPage title="Followers" backLabel="‹ Back" onBack={onBack} scroll={false}>
      <List
        load={{ ...load, refresh }}
        rows={followList?.people}
        failure={{ text: toMemberText(load.error) }}
        keyOf={(person) => person.id}
        header={
          <Tabs
            value={tab}
            options={TABS.map(({ key, label }) => ({
              key,
              label: load.loading || totals[key] === undefined ? label : `${label} ${totals[key]}`,
            }))}
            onChange={setTab}
          />
        }
        empty={{ emoji: '👥', title: TABS.find(({ key }) => key === tab)?.emptyText ?? '' }}
        footer={
          suggestions.length > 0 && (
            <View style={styles.suggested}>
              <Section title="Suggested for you">
                {suggestions.map((person, index) => (
                  <MemberRow
                    key={person.id}
                    person={person}
                    color={discColor(index + 2)}
                    onPress={openProfile(person.id)}
                  >
                    <FollowButton
                      userId={person.id}
                      name={person.name}
                      isFollowing={false}
                      label="+ Follow"
                      onChanged={onChanged(person.id)}
                    />
                  </MemberRow>
                ))}
              </Section>
            </View>
          )
        }
      >
        {(person, index) => (
          <MemberRow person={person} color={discColor(index)} onPress={openProfile(person.id)}>
            {person.id !== myId && (
              <FollowButton
                userId={person.id}
                name={person.name}
                isFollowing={person.isFollowing}
                onChanged={onChanged(person.id)}
              />
            )}
          </MemberRow>
        )}
      </List>
    </MintPage>
  );
}

/**
 * Returns how many members each tab had when it last loaded. Undefined for a tab that hasn't loaded
 * yet.
 */
function useTotals(followList: { tab: FollowTab; total: number } | undefined) {
  // Lives across tab changes: after 12 followers load and then 7 followed members, both labels
  // have a number, although load.data holds just the latest list.
  const [totals, setTotals] = useState<Partial<Record<FollowTab, string>>>({});
  const total = followList && formatCount(followList.total);
  // Sets state during render, which makes React render again at once with the new total. The
  // comparison ends the loop: on the second pass the stored text equals the formatted one.
  if (followList && totals[followList.tab] !== total)
    setTotals({ ...totals, [followList.tab]: total });
  return totals;
}

const styles = StyleSheet.create({
  suggested: { marginTop: space.md },
});
