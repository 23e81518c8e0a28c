import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { FollowButton } from '../../member-frame/cards/FollowButton';
import { Section } from '../../member-frame/kit';
import { inWords } from '../../member-frame/kit/errorText';
import { useFormDraft } from '../../member-frame/kit/forms/useFormDraft';
import { List } from '../../member-frame/kit/List';
import { discColor } from '../../member-frame/kit/mint/LetterDisc';
import { MintPage } from '../../member-frame/kit/mint/MintPage';
import { Tabs } from '../../member-frame/kit/Tabs';
import { useCached } from '../../member-frame/kit/useCached';
import { useLocalCopy } from '../../member-frame/kit/useLocalCopy';
import { useAuth } from '../../services/auth';
import { space } from '../../theme/tokens';
import { formatCount } from '../../utils/currency';
import { logAndThrow } from '../../utils/failure';
import { idFrom } from '../../utils/json';
import type { ScreenProps } from '../../utils/routes';
import { readCircle, readSuggestions, type Side } from './follows/follows';
import { MemberRow } from './follows/MemberRow';

const SIDES = [
  { key: 'followers', label: 'Followers', none: 'No followers yet' },
  { key: 'following', label: 'Following', none: 'Not following anyone yet' },
] as const;

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /** The signed-in member if undefined. */
  userId?: unknown;
}

/** A member's followers, and the members they follow. */
export default function FollowersScreen({ userId, onNavigate: go, onBack }: Props) {
  const me = Number(useAuth().user?.uid) || 0;
  const id = idFrom(userId) || me;
  const [{ side }, choose] = useFormDraft<{ side: Side }>('side', () => ({ side: 'followers' }));
  const load = useCached(
    'circle',
    () => readCircle(id, side).catch(logAndThrow('Followers error:')),
    [id, side],
  );
  const suggested = useCached('follow-suggestions', readSuggestions, [], () => []);
  const [circle, changeCircle] = useLocalCopy(load.data);
  const [suggestions = [], changeSuggestions] = useLocalCopy(suggested.data);
  const totals = useTotals(load.data);

  const onChanged = (followedId: number) => (isFollowing: boolean) => {
    changeCircle(
      (previous) =>
        previous && {
          ...previous,
          people: previous.people.map((one) =>
            one.id === followedId ? { ...one, isFollowing } : one,
          ),
        },
    );
    changeSuggestions((previous) => previous?.filter((one) => one.id !== followedId));
  };
  const open = (followedId: number) => () => go('user-profile', { userId: followedId });
  const refresh = () => {
    load.refresh();
    suggested.refresh();
  };
  return (
    <MintPage title="Followers" backLabel="‹ Back" onBack={onBack} scroll={false}>
      <List
        load={{ ...load, refresh }}
        rows={circle?.people}
        failed={{ text: inWords(load.error) }}
        keyOf={(person) => person.id}
        header={
          <Tabs
            value={side}
            options={SIDES.map(({ key, label }) => ({
              key,
              label: load.loading || totals[key] === undefined ? label : `${label} ${totals[key]}`,
            }))}
            onChange={(key) => choose({ side: key })}
          />
        }
        empty={{ emoji: '👥', title: SIDES.find(({ key }) => key === side)?.none ?? '' }}
        footer={
          suggestions.length > 0 && (
            <View style={styles.suggested}>
              <Section title="Suggested for you">
                {suggestions.map((person, index) => (
                  <MemberRow
                    key={person.id}
                    person={person}
                    color={discColor(index + 2)}
                    onPress={open(person.id)}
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
          <MemberRow person={person} color={discColor(index)} onPress={open(person.id)}>
            {person.id !== me && (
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
function useTotals(circle: { side: Side; total: number } | undefined) {
  const [totals, setTotals] = useState<Partial<Record<Side, string>>>({});
  const total = circle && formatCount(circle.total);
  if (circle && totals[circle.side] !== total) setTotals({ ...totals, [circle.side]: total });
  return totals;
}

const styles = StyleSheet.create({
  suggested: { marginTop: space.md },
});
