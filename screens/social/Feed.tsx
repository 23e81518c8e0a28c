/*
 * Shows members' activities for the chosen feed, with a line of live news above the tabs.
 * Activities and news load separately, but one refresh renews both. Cards report likes and other
 * changes through a callback that patches a local copy of the activities, so a card updates
 * without a reload. The bell opens the notifications.
 */
import { StyleSheet, Text } from 'react-native';
import { List } from '@/member-frame/kit/List';
import { discColor } from '@/member-frame/kit/mint/LetterDisc';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { logAndThrow } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { ActivityCard } from './feed/ActivityCard';
import { type Activity, FEEDS, type FeedKey, readFeed, readTicker } from './feed/feed';

/** What members have done, with likes and comments. */
export default function FeedScreen({
  onNavigate: go,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // Unlike plain state, the choice goes through useKeptState under its own key, with all as the
  // starting value.
  const [feed, setFeed] = useKeptState<FeedKey>('feed', 'all');
  // Depends on the feed, so another tab loads its own activities.
  const load = useCached('feed', () => readFeed(feed).catch(logAndThrow('Feed load error:')), [
    feed,
  ]);
  const ticker = useCached('ticker', readTicker, [], () => '');
  // An empty string becomes undefined, which makes useLastDefined hold on to the previous news. If
  // “A” is followed by an empty reply, “A” stays on screen.
  const latestEvent = useLastDefined(ticker.data || undefined);
  const [activities, changeActivities] = useLocalCopy(load.data);
  // Takes the id first and the changes later, so each card gets a callback bound to its own
  // activity. The changes are partial: fields they leave out keep their values, other activities
  // stay the same objects, and a list that hasn't loaded stays undefined.
  const onChanged = (id: number) => (changes: Partial<Activity>) =>
    changeActivities((previous) =>
      previous?.map((one) => (one.id === id ? { ...one, ...changes } : one)),
    );
  // Replaces the refresh of the load given to the list, which would otherwise renew the activities
  // and leave the news as it was.
  const refresh = () => {
    load.refresh();
    ticker.refresh();
  };
  return (
    <MintPage
      title="Feed"
      onBack={onBack}
      right={
        <Touch
          role="button"
          aria-label="Notifications"
          onPress={() => go('notifications')}
          style={styles.bell}
        >
          <Icon name="notifications-outline" size={23} color={colors.text1} />
        </Touch>
      }
      scroll={false}
    >
      <List
        load={{ ...load, refresh }}
        rows={activities}
        keyOf={({ id }) => id}
        header={
          <>
            {latestEvent && (
              <Text style={styles.news}>
                <Text style={styles.live}>● LIVE</Text> {latestEvent}
              </Text>
            )}
            <Tabs value={feed} options={FEEDS} onChange={setFeed} />
          </>
        }
        empty={{
          emoji: '👋',
          title: 'No activity yet. Follow people to see their updates!',
        }}
      >
        {(activity, index) => (
          <ActivityCard
            activity={activity}
            color={discColor(index)}
            onNavigate={go}
            onChanged={onChanged(activity.id)}
          />
        )}
      </List>
    </MintPage>
  );
}

const styles = StyleSheet.create({
  bell: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  news: { ...mintType.body, marginBottom: space.md },
  live: { fontWeight: '800', color: colors.greenVal },
});
