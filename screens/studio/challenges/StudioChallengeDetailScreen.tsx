/*
 * Presents one topic under two tabs and starts a recording about it. The topic comes from the
 * navigation params and is converted before anything uses it. A counter kept beside the chosen tab
 * decides when the submissions are read, and the loaded state goes down to the Submissions tab.
 * The footer button and the row in the introduction share one function, which either opens the
 * page to record or goes straight to the recorder.
 */
import { StyleSheet, Text } from 'react-native';
import { readSubmissions, toClipTopic } from '@/member-frame/data/clipTopics';
import { Button, Card, Heading } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Tabs } from '@/member-frame/kit/Tabs';
import { useCached } from '@/member-frame/kit/useCached';
import { colors } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import type { StudioParams } from '@/utils/routes/studio';
import { Introduction } from './Introduction';
import { Submissions } from './Submissions';
import { sourceLabel, sourceOpener } from './source';

interface ChallengeDetailProps extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * The challenge may be undefined here. The screen then still draws, with default texts in place
   * of the name and description.
   */
  params: StudioParams['studio-challenge-detail'];
  /** Shows the recorder's Start button for a topic, on every screen. */
  onRecReady: (topic: unknown) => void;
}

const TABS = [
  { key: 'introduction', label: 'Introduction' },
  { key: 'submissions', label: 'Submissions' },
] as const;

interface TabState {
  tab: (typeof TABS)[number]['key'];
  /** How often the submissions were requested. 0 until the member opens their tab. */
  asked: number;
}

/**
 * One topic: what a clip about it should show, what it pays, and the clips that others have made.
 */
export default function StudioChallengeDetailScreen(props: ChallengeDetailProps) {
  const { params, onNavigate, onBack, onRecReady } = props;
  const topic = toClipTopic(params.challenge);
  const description =
    topic.description || topic.hook || 'Record a clip about this topic and earn Gold.';
  // The tab and the counter share one value, so openTab changes both in a single step.
  const [{ tab, asked: requestCount }, change] = useFormDraft<TabState>('tab', () => ({
    tab: 'introduction',
    asked: 0,
  }));
  // While the count is 0 this gives an empty list without asking the server, so reading only the
  // introduction costs no request. The count is among the dependencies because raising it is what
  // starts a new read.
  const submissions = useCached(
    'submissions',
    async () => (requestCount ? readSubmissions(topic.id) : []),
    [topic.id, requestCount],
  );

  // The first visit raises the count from 0 to 1 and loads. If the reply was empty, the next visit
  // makes it 2 and loads again. Once there are clips the count stays as it is and the list is
  // kept. Data that is still undefined counts as empty too.
  function openTab(next: TabState['tab']): void {
    const isRequestNeeded = next === 'submissions' && !submissions.data?.length;
    change({ tab: next, asked: isRequestNeeded ? requestCount + 1 : requestCount });
  }

  const openSource = sourceOpener(topic);
  // With a page to open, the recorder gets the topic first and its Start button then follows the
  // member to that page. Otherwise the topic travels as a param of the recorder screen.
  function startRecording(): void {
    if (openSource) {
      onRecReady(topic);
      openSource(onNavigate);
    } else onNavigate('studio-record', { topic });
  }

  const label = sourceLabel(topic);
  return (
    <MintPage
      onBack={onBack}
      footer={
        <Button
          title={label ? `🎯 Go to ${label} & Start Recording` : '🔴 Record & Post'}
          onPress={startRecording}
        />
      }
    >
      <Card style={styles.hero}>
        <Text aria-hidden allowFontScaling={false} style={styles.mark}>
          {topic.emoji || '🎬'}
        </Text>
        <StatusPill tone="good" label="Ongoing" />
        <Heading level={1} style={styles.name}>
          {topic.name || 'Daily Challenge'}
        </Heading>
        <Text style={styles.about}>{description}</Text>
      </Card>
      <Tabs value={tab} options={TABS} onChange={openTab} />
      {tab === 'introduction' ? (
        <Introduction topic={topic} description={description} onOpenSource={startRecording} />
      ) : (
        <Submissions load={submissions} onOpen={(clip) => onNavigate('studio-clip', { clip })} />
      )}
    </MintPage>
  );
}

/**
 * The mark is a faint, oversized emoji placed absolutely, so it takes no room from the text, and
 * the hero cuts off what sticks out.
 */
const styles = StyleSheet.create({
  hero: { gap: 8, overflow: 'hidden' },
  mark: { position: 'absolute', top: 4, right: 8, fontSize: 88, opacity: 0.16 },
  name: { fontSize: 24, fontWeight: '800', color: colors.text1 },
  about: { fontSize: 15, lineHeight: 22, color: colors.text2 },
});
