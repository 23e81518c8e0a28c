/*
 * Lets the member challenge a friend to a quiz and lists the challenges that already exist. The
 * form steps through fixed topics and stakes and the friends' names, builds one `NewChallenge`
 * from them and sends it; once that is done, it refreshes the list below. What a listed
 * challenge's button does follows from its `kind`: play it, create a new one or share its link.
 * Friends are identified by name alone, so names that occur twice are left out of the form.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { readFriendQuizzes } from '@/member-frame/data/friendQuizzes';
import { publicLink } from '@/member-frame/data/shareLinks';
import { Async, Button, Card, Heading, Row } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Notice } from '@/member-frame/kit/Notice';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { offerToShare } from '@/member-frame/kit/share';
import { useAction } from '@/member-frame/kit/useAction';
import { useCached } from '@/member-frame/kit/useCached';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { pluralize } from '@/utils/pluralize';
import { requireReply } from '@/utils/reply';
import type { Navigate } from '@/utils/routes';
import { sameContent } from '@/utils/same';
import { truncate } from '@/utils/typed';
import { type Challenge, type Friend, readChallenges } from './hub';

/**
 * These texts are both shown and sent, and the chosen one becomes part of the challenge's title.
 */
const TOPICS = ['General knowledge', 'Science', 'Geography', 'Football', 'History', 'Technology'];
/**
 * Sent to the server as written. `ChallengeForm` recognises the free stake by its first letter, so
 * the free entry must start with "F" and the others must not.
 */
const STAKES = ['Free · 5 diamonds to the winner', '$0.50 each', '$1.00 each', '$2.00 each'];

interface QuizzesTabProps {
  friends: readonly Friend[];
  onNavigate: Navigate;
}

export function QuizzesTab({ friends, onNavigate }: QuizzesTabProps) {
  const load = useCached('challenges', readChallenges, []);
  // The request only contains the friend's name, so offer only names that are unique.
  const names = friends.map(({ name }) => name.trim());
  // Drops every copy of a repeated name, not just the later ones: Ben, Amina, Ben leaves only
  // Amina. The names are trimmed first, so a stray space doesn't make two equal names look
  // different. The notice below appears if this removed something.
  const uniqueNames = names.filter((name) => names.indexOf(name) === names.lastIndexOf(name));
  return (
    <>
      <ChallengeForm names={uniqueNames} onSent={load.refresh} />
      {uniqueNames.length < names.length && (
        <Notice text="Some of your friends have the same name, so you can’t challenge them from here." />
      )}
      <Heading style={styles.title}>Open challenges</Heading>
      <Async
        load={load}
        empty={{
          emoji: '⚔️',
          title: 'No live quizzes',
          hint: 'Create one and share it with friends.',
        }}
      >
        {(challenges) =>
          challenges.map((challenge, index) => (
            <ChallengeRow
              key={challenge.id || index}
              challenge={challenge}
              onNavigate={onNavigate}
            />
          ))
        }
      </Async>
    </>
  );
}

/**
 * The choices are kept as positions in the lists, and everything else, from the title to the note,
 * is derived from them on each render.
 */
function ChallengeForm({ names, onSent }: { names: readonly string[]; onSent: () => void }) {
  const [indexes, setIndexes] = useState({ topic: 0, stake: 0, friend: 0 });
  // True only while the choices on screen are those of the challenge just sent. It disables the
  // button, so the same challenge isn't sent twice in a row.
  const [isSent, setSent] = useState(false);
  const topic = TOPICS[indexes.topic] ?? '';
  const stake = STAKES[indexes.stake] ?? '';
  // Empty if there are no names to choose from, which `send` checks before it sends anything.
  const friend = names[indexes.friend] ?? '';
  // The title must be cut to the limit here, before sending, because `match` below later compares
  // it with the titles in the list.
  const title = truncate(`${topic} challenge for ${friend}`, MAX_LENGTHS.quizTitle).trim();
  const newChallenge: NewChallenge = { title, topic, stake, friend };
  const isFree = stake.startsWith('F');
  // `once` supplies what is needed to find out whether an earlier attempt arrived after all: a
  // description, the list to read and a way to recognise the challenge in it.
  const sending = useAction(sendChallenge, {
    alert: 'Not sent',
    once: {
      name: 'challenge',
      describe: (challenge) => [`your challenge for ${challenge.friend}`, 'sent'],
      list: readFriendQuizzes,
      // An entry with the same title counts as this challenge. Returning the challenge itself
      // gives the same result as `sendChallenge`; undefined means that it wasn't found.
      match: (newEntries, challenge) =>
        newEntries.some((quiz) => quiz.title === challenge.title) ? challenge : undefined,
    },
    onDone: (challenge) => {
      // The member may have chosen another friend since.
      setSent(sameContent(challenge, newChallenge));
      // Runs even if the choices have changed since, because the new challenge belongs in the list
      // either way.
      onSent();
    },
  });
  // Returns a press handler that moves one choice forward and wraps at the end: with six topics,
  // position 5 goes to (5 + 1) % 6 = 0. For an empty list `|| 1` makes the divisor 1, so the
  // position stays 0 instead of becoming NaN.
  const chooseNext = (name: keyof typeof indexes, values: readonly string[]) => () => {
    setIndexes((previous) => ({
      ...previous,
      [name]: (previous[name] + 1) % (values.length || 1),
    }));
    // Any new choice makes a different challenge, so the button is enabled again.
    setSent(false);
  };
  function send(): void {
    if (friend) void sending.run(newChallenge);
    else bvAlert('Choose a friend you follow.');
  }
  // Explains the terms before sending and the deadline afterwards, each in a free and a staked
  // version.
  function noteText(): string {
    if (isSent) {
      // Starts with the full stop that ends the sentence before it, so the free version has to add
      // its own.
      const stakeNote =
        '. Your stake is held until they do, and returned in full if they decline or the time runs out.';
      return `${friend} has 48 hours to answer${isFree ? '.' : stakeNote}`;
    }
    return isFree
      ? 'No money moves. The winner takes 5 diamonds from the pot and a draw returns them to both of you.'
      : 'Your stake is held once you send this. The winner gets both stakes, minus Brivano’s fee. A draw returns each stake in full.';
  }
  return (
    <Card>
      <Heading style={styles.title}>Challenge a friend</Heading>
      <Text style={styles.text}>
        Both of you answer the same ten questions in the same order. Free challenges pay diamonds to
        the winner; staked challenges hold both entries in escrow until the second tasker finishes.
      </Text>
      <Picker label="TOPIC" value={topic} onPress={chooseNext('topic', TOPICS)} />
      <Picker label="STAKE" value={stake} onPress={chooseNext('stake', STAKES)} />
      <Picker label="FRIEND" value={friend} onPress={chooseNext('friend', names)} />
      <Button
        title={isSent ? 'Challenge sent' : 'Send challenge'}
        busy={sending.busy}
        disabled={isSent}
        onPress={send}
      />
      <Text style={styles.text}>{noteText()}</Text>
    </Card>
  );
}

/**
 * The same object goes through sending, matching and `onDone`, so its fields can be compared with
 * the current choices.
 */
interface NewChallenge {
  title: string;
  topic: string;
  stake: string;
  friend: string;
}

/**
 * Returns its argument rather than the reply, because `onDone` needs to know which challenge was
 * sent.
 */
async function sendChallenge(challenge: NewChallenge): Promise<NewChallenge> {
  const { title, ...details } = challenge;
  // The topic, stake and friend travel together as the single entry of a list, with the title
  // beside it.
  requireReply(await api.createFriendQuiz(title, [details]));
  return challenge;
}

/**
 * A press moves to the next value instead of opening a list, which is why the spoken label ends in
 * "Next".
 */
const Picker = ({
  label,
  value,
  onPress,
}: {
  label: string;
  value: string;
  onPress: () => void;
}) => (
  <Pressable
    role="button"
    aria-label={`${label.toLowerCase()}: ${value}. Next`}
    style={styles.picker}
    onPress={onPress}
  >
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.value}>{value} ▾</Text>
  </Pressable>
);

/**
 * Used if the challenge has no `cta` of its own. A `cta` changes only the words on the button, not
 * what it does.
 */
const BUTTON_TITLES = { act: 'Test now', wait: 'Nudge', done: 'Try again' };

/**
 * An untitled challenge is shared with a general question in place of its title.
 */
function shareChallenge({ title, token }: Challenge): void {
  const link = publicLink('friend-quiz', token);
  const message = `${title || 'How well do you know me?'}\n\nPlay here: ${link}`;
  void offerToShare({ message });
}

interface ChallengeRowProps {
  challenge: Challenge;
  onNavigate: Navigate;
}

function ChallengeRow({ challenge, onNavigate }: ChallengeRowProps) {
  const { title, initials, state, kind, line, plays, prize, expiry, cta, token } = challenge;
  // Only playing needs the token as a route parameter. Kind 'wait' is the remaining case and opens
  // sharing, so a challenge with an unknown state still gets a working button.
  function handlePress() {
    if (kind === 'act') onNavigate('friend-quiz-play', { token });
    else if (kind === 'done') onNavigate('friend-quiz-create');
    else shareChallenge(challenge);
  }
  return (
    <Card>
      <Row style={styles.row}>
        <Disc aria-hidden size={44} radius={12} background={colors.greenBg}>
          <Text allowFontScaling={false} style={styles.initials}>
            {initials}
          </Text>
        </Disc>
        <View style={styles.words}>
          <Text numberOfLines={2} style={styles.name}>
            {title}
          </Text>
          <Text style={styles.text}>{line ?? pluralize(plays, 'play')}</Text>
        </View>
        <View style={styles.end}>
          {prize !== '' && <Text style={styles.prize}>{prize}</Text>}
          {expiry !== '' && <Text style={styles.label}>{expiry}</Text>}
        </View>
      </Row>
      <Row style={styles.row}>
        <View style={styles.words}>
          <StatusPill
            dot={false}
            tone={kind === 'done' ? 'quiet' : 'good'}
            label={state === 'live' ? '● LIVE' : state.toUpperCase()}
          />
        </View>
        <Button
          title={cta || BUTTON_TITLES[kind]}
          variant={kind === 'act' ? 'primary' : 'secondary'}
          onPress={handlePress}
        />
      </Row>
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { ...mintType.h2, marginBottom: 8 },
  text: { ...mintType.body, marginVertical: 4 },
  picker: {
    minHeight: 54,
    marginVertical: 5,
    paddingHorizontal: 12,
    paddingVertical: 8,
    justifyContent: 'center',
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: 12,
  },
  label: { fontSize: 12, fontWeight: '700', color: colors.text3 },
  value: { marginTop: 2, fontSize: 15, fontWeight: '600', color: colors.text1 },
  row: { gap: 12, marginBottom: 6 },
  initials: { fontSize: 16, fontWeight: '800', color: colors.greenVal },
  words: { flex: 1, minWidth: 0, alignItems: 'flex-start' },
  name: mintType.name,
  end: { alignItems: 'flex-end' },
  prize: { fontSize: 16, fontWeight: '800', color: colors.greenVal },
});
