/*
 * Shows a chat page that first asks the server whether the assistant is available and only then
 * offers the question field. A question, typed or picked from the starters, is trimmed, added to
 * the messages and sent together with the earlier conversation. `answerTo` turns each outcome into
 * a message, so a failure appears as a bubble in the chat. The messages live only in the state of
 * the page. An answer can also report that the assistant is off, which replaces the whole chat
 * with the notice.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { ErrorState, Heading, LoadingState, Screen } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { List } from '@/member-frame/kit/List';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useEndInView } from '@/member-frame/kit/useEndInView';
import { WriteField } from '@/member-frame/kit/WriteField';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { c, radius, space, type } from '@/theme/tokens';
import { CHECK_CONNECTION } from '@/utils/failure';
import { record, text, type Wire } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * The roles and contents go to the server under these same names, as the history of the next
 * question.
 */
interface AssistantMessage {
  role: 'user' | 'assistant';
  content: string;
  /** Whether this is an error shown instead of an answer. */
  isError?: boolean;
}

const STARTERS = [
  'How do I earn diamonds?',
  'How do I use an offer at a shop?',
  'How does the Chat Bonus work?',
  'Can I cancel an order?',
];

/** A chat with the assistant. The conversation ends when the member leaves the page. */
export default function V1Assistant({ onBack }: Pick<ScreenProps, 'onBack'>) {
  const status = useAsync(
    async () => requireReply(await api.read<Wire>('/api/v1/assistant/status')),
    [],
  );
  // Set when an answer says that the assistant is off. It outweighs the status loaded earlier and
  // stays set until the page is left.
  const [isSwitchedOff, setSwitchedOff] = useState(false);
  const [messages, setMessages] = useState<AssistantMessage[]>([]);
  const [typedQuestion, setTypedQuestion] = useState('');
  const end = useEndInView(messages.length > 0);
  // Only a literal `true` counts. While the status loads, after an error, or if the reply lacks
  // the field, this is false and there is no question field.
  const isAvailable = status.data?.available === true && !isSwitchedOff;

  // Taken before the new question is added, so the question travels on its own and not a second
  // time in the history. Error bubbles are left out, since they are not answers of the assistant;
  // the questions they followed remain.
  const { busy: isWaiting, run } = useAction(async (question: string) => {
    const history = messages
      .filter(({ isError }) => !isError)
      .map(({ role, content }) => ({ role, content }));
    setMessages((previous) => [...previous, { role: 'user', content: question }]);
    // Empties the field also when a starter was pressed, so a half-typed question is dropped then.
    setTypedQuestion('');
    end.jumpToEnd();
    const { message, isOff } = await answerTo(question, history);
    // Adds to the current list through the updater. The `messages` of this closure date from
    // before the question was added, so using them here would remove the question from the page.
    setMessages((previous) => [...previous, message]);
    if (isOff) setSwitchedOff(true);
  });
  // The way in for both the field and the starters. " And now? " is sent as "And now?", and blank
  // text sends nothing.
  const askQuestion = (draft: string) => {
    const question = draft.trim();
    if (question) void run(question);
  };

  return (
    <Screen
      onBack={onBack}
      scroll={false}
      footer={
        isAvailable && (
          <WriteField
            label="Your question"
            sendLabel="Send question"
            placeholder="Ask about Brivano…"
            maxLength={600}
            value={typedQuestion}
            onChange={setTypedQuestion}
            onSend={() => askQuestion(typedQuestion)}
            busy={isWaiting}
          />
        )
      }
    >
      {!isAvailable && (
        <>
          <Head />
          {status.loading && <LoadingState />}
          {status.error && <ErrorState code={status.error} onRetry={status.reload} />}
          {!status.loading && !status.error && <NotAvailable />}
        </>
      )}
      {isAvailable && (
        <List
          end={end}
          rows={messages}
          // Messages are only ever added, so their position can be the key.
          keyOf={(_, index) => index}
          header={
            <>
              {/* Scrolls with the messages, because there is little room above a keyboard. */}
              <Head />
              {messages.length === 0 && <Starters onAsk={askQuestion} />}
            </>
          }
          footer={
            isWaiting && (
              <View role="status" aria-label="Waiting for the reply" style={styles.bubble}>
                <ActivityIndicator size="small" color={c.green} />
              </View>
            )
          }
        >
          {(message) => <Bubble {...message} />}
        </List>
      )}
    </Screen>
  );
}

/**
 * Resolves with a message for a failed request too, so each question that was sent gets a bubble
 * below it. A reply without `ok: true` shows the server's own message or, if that is empty, a
 * fixed sentence. `isOff` is true only for the error `not_available`.
 */
async function answerTo(
  question: string,
  history: object[],
): Promise<{ message: AssistantMessage; isOff?: boolean }> {
  const toError = (content: string) => ({ role: 'assistant' as const, content, isError: true });
  try {
    const reply = record(await api.call('/api/v1/assistant/ask', { question, history }));
    if (reply.ok === true) return { message: { role: 'assistant', content: text(reply.answer) } };
    return {
      message: toError(text(reply.message) || 'Ask Brivano could not answer just now.'),
      isOff: reply.error === 'not_available',
    };
  } catch {
    // Reached when the call rejects, for example without a connection. `isOff` stays unset, so the
    // member can ask again in the same chat.
    return { message: toError(CHECK_CONNECTION) };
  }
}

function Head() {
  return (
    <View style={styles.head}>
      <Disc size={52} background={c.green}>
        <Icon name="sparkles" size={26} color={c.white} />
        <Text allowFontScaling={false} style={styles.tag}>
          AI
        </Text>
      </Disc>
      <View style={styles.words}>
        <Heading level={1} style={type.h1}>
          Ask Brivano AI
        </Heading>
        <Text style={type.small}>Ask about Brivano, Diamonds, merchants and more</Text>
      </View>
    </View>
  );
}

/**
 * Shown only until the first message. A press asks the question at once, without putting it into
 * the field. The texts serve as keys, so no two starters may be the same.
 */
function Starters({ onAsk }: { onAsk: (question: string) => void }) {
  return (
    <View style={styles.starters}>
      <Text style={type.small}>Try one of these:</Text>
      {STARTERS.map((question) => (
        <Pressable
          key={question}
          role="button"
          onPress={() => onAsk(question)}
          style={({ pressed }) => [styles.starter, pressed && styles.pressed]}
        >
          <Text style={styles.question}>{question}</Text>
          <Icon name="arrow-forward" size={18} color={c.green} />
        </Pressable>
      ))}
      <Text style={type.small}>
        Answers come from an AI and can be wrong. It cannot see your account, and it will never ask
        for a PIN.
      </Text>
    </View>
  );
}

/**
 * Answers and errors stand in a `LiveRegion`, the member's own questions in a plain `View`,
 * because only incoming text is news to someone using a screen reader.
 */
function Bubble({ role, content, isError }: AssistantMessage) {
  const isOwn = role === 'user';
  const Box = isOwn ? View : LiveRegion;
  // Later styles win: `mine` and `failed` replace the background that `bubble` sets, so `bubble`
  // has to come first.
  return (
    <Box style={[styles.bubble, isOwn && styles.mine, isError && styles.failed]}>
      <Text selectable style={[styles.content, isOwn && styles.myContent]}>
        {content}
      </Text>
    </Box>
  );
}

/**
 * Appears in two cases: the status loaded without `available: true`, or an answer reported
 * `not_available` in the middle of a chat. In the second case the messages disappear with the
 * list.
 */
function NotAvailable() {
  return (
    <LiveRegion role="status" style={styles.note}>
      <Text style={type.h3}>Ask Brivano is not available yet</Text>
      <Text style={type.body}>
        It is being switched on. Until then, Brivano support in the menu can help.
      </Text>
    </LiveRegion>
  );
}

/**
 * Each bubble has one corner of 4 on the side of its speaker. `mine` therefore restores the bottom
 * left corner to `radius.md` before it narrows the bottom right one.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginBottom: space.md },
  tag: {
    position: 'absolute',
    right: -6,
    bottom: -2,
    paddingHorizontal: 5,
    borderWidth: 2,
    borderColor: c.white,
    borderRadius: 9,
    overflow: 'hidden',
    fontSize: 10,
    fontWeight: '800',
    color: c.white,
    backgroundColor: c.greenDark,
  },
  words: { flex: 1, gap: 2 },
  starters: { gap: space.sm },
  starter: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 50,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  pressed: { opacity: 0.7 },
  question: { flex: 1, fontSize: 15, fontWeight: '600', color: c.text },
  bubble: {
    maxWidth: '85%',
    marginBottom: space.sm,
    alignSelf: 'flex-start',
    paddingHorizontal: space.md,
    paddingVertical: 10,
    borderRadius: radius.md,
    borderBottomLeftRadius: 4,
    backgroundColor: c.greenSoft,
  },
  mine: {
    alignSelf: 'flex-end',
    borderBottomLeftRadius: radius.md,
    borderBottomRightRadius: 4,
    backgroundColor: c.green,
  },
  failed: { backgroundColor: c.orangeSoft },
  content: { fontSize: 15, lineHeight: 21, color: c.text },
  myContent: { color: c.white },
  note: {
    gap: space.xs,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
});
