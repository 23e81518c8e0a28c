/*
 * Shows a member's recorded quiz sessions as a list of cards and lets them turn a session into a
 * video, then download or share it. The screen loads the recaps once through a cached reader and
 * hands each card one recap plus the list's refresh function. A card keeps no copy of its recap:
 * after a video is made it asks for a refresh, and the new URL comes back through its props. The
 * same reader also serves the checks that find out whether a video already exists.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { listOf, maybeNumberFrom, numberFrom, numberOr, recordOf, textFrom } from '@/api/fields';
import { Button, Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { BACKEND_ORIGIN } from '@/platform/settings';
import { bvAlert } from '@/services/alert';
import { openDownload } from '@/services/download';
import { colors, mintType } from '@/theme/colors';
import { type HexColor, readableInk, tintOf } from '@/theme/palettes';
import { formatWhole } from '@/utils/currency';
import { text } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { type Reply, requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { toPathSegment } from '@/utils/url';

/**
 * score may be undefined, which hides the score row, while a score of 0 still shows, for instance
 * as 0/10. The two video URLs are tested for emptiness to decide which buttons a card offers.
 */
const toRecap = recordOf({
  id: textFrom('session_id'),
  category: textFrom('category', 'Quiz Session'),
  frameCount: numberFrom('frame_count'),
  state: textFrom('state'),
  score: maybeNumberFrom('score'),
  total: numberOr('total_questions', 10),
  videoUrl: textFrom('raw_video_url'),
  cinemaUrl: textFrom('cinema_video_url'),
  date: textFrom('created'),
});

type Recap = ReturnType<typeof toRecap>;

const toRecaps = recordOf({ sessions: listOf('sessions', toRecap) });

const readRecaps = async () => toRecaps(requireReply(await api.getRecapSessions(20))).sessions;

/**
 * Loads the list again and searches it, so the answer is as fresh as the reply. The result is
 * undefined if the id is not among the sessions that this one request returns.
 */
const readRecap = async (id: string) => (await readRecaps()).find((recap) => recap.id === id);

/**
 * Keyed by the state text from the server. The value type includes undefined so that the caller
 * has to handle a state that has no entry here.
 */
const STATES: Readonly<Record<string, readonly [label: string, color: HexColor] | undefined>> = {
  capturing: ['Recording...', colors.orange],
  ready: ['Ready', colors.goldVal],
  rendering: ['Rendering...', colors.text3],
  rendered: ['Video Ready', colors.greenVal],
  shared: ['Shared', colors.cyan],
  expired: ['Expired', colors.text3],
};

export default function RecapVideoScreen({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  // The refresh function of this load goes to every card, so one new video reloads the whole list.
  // Rows without an id are keyed by their index instead.
  const load = useCached('recaps', readRecaps, []);
  return (
    <MintPage
      title="Your Recaps"
      subtitle="Replay your quiz sessions. Generate and share TikTok-ready videos."
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }, index) => id || index}
        loadingText="Loading recaps..."
        empty={{
          emoji: '🎬',
          title: 'No Recaps Yet',
          hint: 'Play a quiz with recap recording enabled to create your first recap video.',
          action: <Button title="Play a Quiz" onPress={() => onNavigate('quiz')} />,
        }}
      >
        {(recap) => <RecapCard recap={recap} onVideoCreated={load.refresh} />}
      </List>
    </MintPage>
  );
}

/** Throws if the reply contains no video, because then none was made. */
function verify(reply: Reply | null, field: string): Reply {
  // The two calls name their video differently, video_url for the MP4 and url for the cinema
  // version, so the caller passes the field to look for.
  const content = requireReply(reply);
  if (!text(content[field])) throw new Error();
  return content;
}

function RecapCard({ recap, onVideoCreated }: { recap: Recap; onVideoCreated: () => void }) {
  const { id, category, frameCount, state, score, total, videoUrl, cinemaUrl, date } = recap;
  // A state without an entry is shown as the server's own text in the muted colour, so a new
  // server state still gets a badge.
  const [label, color] = lookUp(STATES, state) ?? [state, colors.text3];
  // Takes the recap from ready to having a videoUrl. The reply has to pass verify before the
  // action counts as a success.
  const rendering = useAction(async () => verify(await api.generateRecapVideo(id), 'video_url'), {
    alert: 'Error',
    failure: 'Failed to generate video',
    once: {
      name: `recap ${id}`,
      describe: () => ['your recap video', 'created'],
      // Reads the recaps anew instead of using the props, which may be older than the video. An
      // empty object means that the video exists, undefined that it was not found.
      check: async () => ((await readRecap(id))?.videoUrl ? {} : undefined),
    },
    onDone: () => {
      bvAlert('Video Ready', 'Your recap video has been generated!');
      // The refreshed recap brings its videoUrl, and that is what removes the Generate button.
      onVideoCreated();
    },
  });
  // Works like the MP4 action but has its own name and checks cinemaUrl, so that one kind of video
  // is never taken for the other.
  const filming = useAction(async () => verify(await api.renderRecapCinema(id, 'tiktok'), 'url'), {
    alert: 'Error',
    failure: 'Failed to render cinema video',
    once: {
      name: `cinema of recap ${id}`,
      describe: () => ['your cinema video', 'created'],
      check: async () => ((await readRecap(id))?.cinemaUrl ? {} : undefined),
    },
    onDone: () => {
      bvAlert('Cinema Ready', 'High-quality TikTok video generated!');
      onVideoCreated();
    },
  });
  // Either action disables both buttons of this card, while the busy sign appears just on the
  // button whose action runs.
  const busy = rendering.busy || filming.busy;
  // A rendered recap can still lack one of the two videos. With a videoUrl but no cinemaUrl, the
  // card offers Cinema, Download and Share, but not Generate.
  const canRender = state === 'ready' || state === 'rendered';
  // Stays an empty string if the recap has no id. The id is encoded because it becomes a part of
  // the path.
  const link = id && `${BACKEND_ORIGIN}/api/recap/${toPathSegment(id)}/download`;
  const share = () =>
    offerToShare({ message: `Check out my Brivano quiz recap! ${link}`, url: link });
  return (
    <Card style={styles.card}>
      <Row style={styles.line}>
        <View style={styles.words}>
          <Text style={styles.title}>{category}</Text>
          <Text style={styles.text}>{`${formatWhole(frameCount)} frames captured`}</Text>
        </View>
        <Text
          style={[
            styles.badge,
            { color: readableInk(color), borderColor: color, backgroundColor: tintOf(color) },
          ]}
        >
          ● {label}
        </Text>
      </Row>
      {score !== undefined && (
        <Row style={styles.line}>
          <Text style={styles.text}>Score</Text>
          <Text style={styles.score}>{`${score}/${total}`}</Text>
        </Row>
      )}
      {canRender && !videoUrl && (
        <Button
          title="Generate MP4"
          busy={rendering.busy}
          disabled={busy}
          onPress={rendering.run}
        />
      )}
      {canRender && !cinemaUrl && (
        <Button
          title="Cinema (TikTok)"
          variant="secondary"
          busy={filming.busy}
          disabled={busy}
          onPress={filming.run}
        />
      )}
      {state === 'rendered' && (
        <Row style={styles.line}>
          <Button
            title="Download"
            variant="secondary"
            style={styles.words}
            onPress={() => void openDownload(link)}
          />
          <Button title="Share" variant="secondary" style={styles.words} onPress={share} />
        </Row>
      )}
      {date !== '' && <Text style={styles.text}>{date}</Text>}
    </Card>
  );
}

/**
 * The words style serves both the text column and the two buttons of the last row; its flex of 1
 * makes those buttons equally wide.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  line: { justifyContent: 'space-between', gap: 10 },
  words: { flex: 1 },
  title: mintType.h3,
  text: { fontSize: 14, color: colors.text2 },
  score: { fontSize: 17, fontWeight: '800', color: colors.greenVal },
  badge: {
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderWidth: 1,
    borderRadius: 999,
    fontSize: 12,
    fontWeight: '700',
  },
});
