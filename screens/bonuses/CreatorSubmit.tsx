/*
 * Shows the payment rules and, below them, a card for each of the member's recorded videos, from
 * which a video is submitted for payment. One load supplies the videos; pulling to refresh runs it
 * again, and so does a card after a successful send, which is how the card's new state gets here.
 * With no videos the page offers to start a recording instead. The cards hold no form text
 * themselves: what is typed in them lives in this page's drafts.
 */
import { StyleSheet, Text } from 'react-native';
import { earnApi } from '@/member-frame/data/earn';
import { Async, Button, Card, Row, Screen } from '@/member-frame/kit';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { Head } from './Head';
import { RULES } from './rules';
import { type Draft, VideoCard } from './VideoCard';

/** Pays for studio videos that a member has posted on another service. */
export default function CreatorSubmitPage({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useAsync(earnApi.get, []);
  // Drafts are keyed by clip id, so forms for several videos can be open side by side without
  // mixing their text. An undefined entry means that the form is closed: for clip 7, a card calls
  // onDraft(undefined) and this page passes { 7: undefined } on. A card hands over just its own
  // entry, not the whole record.
  const [drafts, setDrafts] = useFormDraft<Readonly<Record<number, Draft | undefined>>>(
    'drafts',
    () => ({}),
  );
  return (
    <Screen onBack={onBack} refresh={pullToRefresh(load)}>
      <Head
        icon="videocam"
        title="Get paid for your video"
        text="KSh 50 once approved, KSh 100 when it passes 1,000 views"
      />
      <Card style={styles.card}>
        {RULES.map((rule) => (
          <Row key={rule} style={styles.rule}>
            <Icon name="checkmark-circle-outline" size={20} color={c.green} />
            <Text style={[type.body, styles.words]}>{rule}</Text>
          </Row>
        ))}
        <Text style={type.small}>
          Paid in cash to your creator wallet. You can withdraw once it reaches $100.
        </Text>
      </Card>
      <Async load={load}>
        {({ videos }) =>
          videos.length === 0 ? (
            <Card style={styles.empty}>
              <Icon name="videocam" size={32} color={c.muted} />
              <Text style={styles.text}>
                Record a video about Brivano first, post it, then come back to submit it.
              </Text>
              <Button title="Start recording" onPress={() => onNavigate('creator-challenge')} />
            </Card>
          ) : (
            videos.map((video) => (
              <VideoCard
                key={video.clipId}
                video={video}
                draft={drafts[video.clipId]}
                onDraft={(draft) => setDrafts({ [video.clipId]: draft })}
                onSent={load.refresh}
              />
            ))
          )
        }
      </Async>
    </Screen>
  );
}

const styles = StyleSheet.create({
  card: { gap: 10 },
  rule: { gap: 10 },
  words: { flex: 1 },
  empty: { alignItems: 'center', gap: 12, paddingVertical: 24 },
  text: { ...type.body, lineHeight: 20, textAlign: 'center', color: c.textSoft },
});
