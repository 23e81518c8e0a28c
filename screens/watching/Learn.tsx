/*
 * Shows the member's learning figures, featured videos and a list of videos that can be narrowed
 * by category. Choosing a chip sets the category, which makes useCached read the hub again for it.
 * toHub turns the reply into the one object that the whole page draws on. The page header is part
 * of the list, so it scrolls along with the rows, and it appears only once a hub has been loaded.
 * Pressing a video in either place opens the same screen with its id.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { anyId, flag, listOf, numberFrom, recordOf, textFrom } from '@/api/fields';
import { Badge, Card, Heading, Row, Section } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { List } from '@/member-frame/kit/List';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { Notice } from '@/member-frame/kit/Notice';
import { useCached } from '@/member-frame/kit/useCached';
import { useLastDefined } from '@/member-frame/kit/useLastDefined';
import { colors, mintType } from '@/theme/colors';
import { minutesAndSeconds } from '@/utils/dates';
import { toNumericId } from '@/utils/json';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { capitalize, toVideo, type Video } from './parts/video';

/**
 * The chip for no category. Its empty key is also the starting state, so the first load asks for
 * no particular category.
 */
const ALL = { key: '', label: 'All' };

const STEPS = [
  'Pick a skill video from your areas of interest',
  'Watch at least 90% of the video to earn your reward',
  'Get bonus Gold on your first watch of each video!',
];

/**
 * Gathers the reply's top-level fields and its stats into one flat record. Both video lists go
 * through toVideo, so featured and ordinary videos have the same shape and can share openVideo.
 */
const toHub = recordOf({
  watchesLeft: numberFrom('remaining_watches'),
  dailyLimit: textFrom('daily_limit'),
  isLimitReached: flag('limit_reached'),
  coins: numberFrom('stats.total_coins_earned'),
  watchedCount: numberFrom('stats.total_videos_watched'),
  xp: numberFrom('stats.total_xp_earned'),
  featuredVideos: listOf('featured_videos', toVideo),
  categories: listOf('categories', recordOf({ id: anyId('id'), name: textFrom('name') })),
  videos: listOf('videos', toVideo),
});

/**
 * Chip keys are strings, so a category with id 7 arrives here as '7'. The numeric form is tried
 * first, and if that gives nothing usable, the key is sent as it is. This lets categories have ids
 * that aren't numbers.
 */
const readHub = async (category: string) =>
  toHub(
    requireSuccessOr(await api.getLearnStats(toNumericId(category) || category), 'Failed to load'),
  );

export default function LearnScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // Changes as soon as a chip is pressed, while hub may still hold the previous category's videos.
  // The chosen chip is therefore marked before the rows change.
  const [category, setCategory] = useState(ALL.key);
  // The category is used inside the reader and also listed as a dependency. Without the second, a
  // new choice would not lead to a new read.
  const load = useCached('skill videos', () => readHub(category), [category]);
  // The last videos stay until those of the new category are loaded.
  const hub = useLastDefined(load.data);
  // Passes on only the id, so the video screen gets none of the details already loaded here.
  const openVideo = ({ id }: Video) => onNavigate('learn-video', { videoId: id });
  return (
    <MintPage
      title="Learn & Earn"
      onBack={onBack}
      right={<Badge label="Earn Gold" tone="orange" />}
      scroll={false}
    >
      <List
        load={load}
        rows={hub?.videos}
        keyOf={({ id }, index) => id || index}
        steady
        header={
          hub && (
            <>
              <Figures
                figures={[
                  { label: 'VIDEOS LEFT', value: hub.watchesLeft },
                  { label: 'COINS EARNED', value: hub.coins },
                  { label: 'WATCHED', value: hub.watchedCount },
                  { label: 'XP', value: hub.xp },
                ]}
              />
              {hub.isLimitReached && (
                <Notice
                  text={`Daily limit reached (${hub.dailyLimit}/${hub.dailyLimit}). Come back tomorrow!`}
                />
              )}
              <Steps title="How It Works" steps={STEPS} />
              {hub.featuredVideos.length > 0 && (
                <Section title="Featured Videos" cards>
                  {hub.featuredVideos.map((video) => (
                    <FeaturedVideo key={video.id} video={video} onPress={() => openVideo(video)} />
                  ))}
                </Section>
              )}
              {hub.categories.length > 0 && (
                <Chips
                  value={category}
                  options={[
                    ALL,
                    ...hub.categories.map(({ id, name }) => ({ key: String(id), label: name })),
                  ]}
                  onChange={setCategory}
                />
              )}
              <Heading style={styles.heading}>All Videos</Heading>
            </>
          )
        }
        loadingText="Loading Learn & Earn..."
        failure={{ retryTitle: 'Try Again' }}
        empty={{
          emoji: '🎬',
          title: 'No Videos Available',
          hint: hub?.isLimitReached
            ? "You've reached your daily limit. Come back tomorrow!"
            : 'Check back later for new skill videos.',
        }}
      >
        {(video) => <VideoRow video={video} onPress={() => openVideo(video)} />}
      </List>
    </MintPage>
  );
}

/**
 * Shared by both kinds of card. They leave navigation to onPress, so only LearnScreen knows where
 * a video leads.
 */
interface VideoProps {
  video: Video;
  onPress: () => void;
}

/**
 * Shows the coins and the bonus apart: 10 coins with a bonus of 5 read "+10 (+5 bonus)", and with
 * a bonus of 0 just "+10".
 */
function FeaturedVideo({ video, onPress }: VideoProps) {
  const { name, category, coins, bonus, seconds } = video;
  return (
    <Card tone="warn" onPress={onPress}>
      <Badge label="FEATURED" tone="orange" />
      <Text style={styles.small}>{category}</Text>
      <Text style={styles.name}>{name}</Text>
      <Row style={styles.line}>
        <Text style={styles.reward}>{`+${coins}${bonus ? ` (+${bonus} bonus)` : ''}`}</Text>
        <Text style={styles.small}>{minutesAndSeconds(seconds)}</Text>
      </Row>
    </Card>
  );
}

/**
 * Unlike the featured card, shows the single figure in reward and marks a first watch with a badge
 * instead of a bonus. An empty level is left out, so no blank line appears under the time.
 */
function VideoRow({ video, onPress }: VideoProps) {
  const { name, category, reward, isFirstWatch, seconds, level } = video;
  return (
    <Card onPress={onPress} style={styles.row}>
      <View style={styles.words}>
        <Text style={styles.small}>{category}</Text>
        <Text style={styles.name}>{name}</Text>
        <Row style={styles.line}>
          <Text style={styles.reward}>{`+${reward} coins`}</Text>
          {isFirstWatch && <Badge label="1st Watch" tone="green" />}
        </Row>
      </View>
      <View style={styles.end}>
        <Text style={styles.time}>{minutesAndSeconds(seconds)}</Text>
        {level !== '' && <Text style={styles.small}>{capitalize(level)}</Text>}
      </View>
    </Card>
  );
}

/**
 * In a row card, words takes the width that end leaves over. Its minWidth of 0 lets it shrink
 * below the width of its content, so a long name wraps instead of pushing the time out of the
 * card.
 */
const styles = StyleSheet.create({
  heading: { marginBottom: 10, fontSize: 19, fontWeight: '700', color: colors.text1 },
  small: { fontSize: 13, color: colors.text3 },
  name: { marginVertical: 3, fontSize: 16, lineHeight: 22, fontWeight: '700', color: colors.text1 },
  line: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  reward: { fontSize: 15, fontWeight: '800', color: colors.goldVal },
  row: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  end: { alignItems: 'flex-end', justifyContent: 'center' },
  time: mintType.label,
});
