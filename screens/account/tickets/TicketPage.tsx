/*
 * Shows a support ticket with its conversation, and a reply bar unless the ticket is closed. The
 * preview from the list fills the page until `readTicket` delivers the full ticket and its
 * messages. A reply that was just sent is kept in local state and shown above the loaded messages,
 * until a load that was started later takes over. The time of sending, which serves as the reply's
 * id, decides between the two.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Async, Button, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAsync } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import {
  categoryOf,
  type Message,
  priorityColor,
  readTicket,
  sendReply,
  stateOf,
  type Ticket,
} from './tickets';

interface TicketPageProps {
  /** The ticket as it is in the list. */
  preview: Ticket;
  onBack: () => void;
}

export function TicketPage({ preview, onBack }: TicketPageProps) {
  const load = useAsync(() => readTicket(preview), [preview]);
  const [sentReplies, setSentReplies] = useState<Message[]>([]);
  // Without loaded data, `askedAt` is 0 and every sent reply counts as new. For example, a reply
  // with id 1500 is shown from local state after a load asked at 1000, but not after one asked at
  // 2000, which brings it along itself.
  const { ticket = preview, askedAt = 0 } = load.data ?? {};
  // Replies sent since the last load. The next load includes them.
  const newReplies = sentReplies.filter(({ id }) => Number(id) > askedAt);
  // Used only to tell whether the conversation is empty. The new replies are rendered outside
  // `Async`, so they don't depend on the state of the load.
  const messages = [...newReplies, ...(load.data?.messages ?? [])];
  // The names contain the ticket's id, which keeps the replies to different tickets apart.
  const form = useForm({
    name: `reply ${preview.id}`,
    lifetime: { copy: `reply to ticket ${preview.id}` },
    whenSent: 'empty',
    initial: { reply: '' },
    request: ({ reply }) => reply,
    send: (reply) => sendReply(preview.id, reply),
    alert: 'Error',
    once: {
      name: `reply to ticket ${preview.id}`,
      describe: () => ['your reply', 'sent'],
      // Reads the conversation afresh, so that `match` can look for the reply among the messages
      // that the server really has.
      list: async () => (await readTicket(preview)).messages,
      // Only the member's own messages count, and the text must be identical. It returns the text,
      // just as `sendReply` does, so both ways of learning that a reply was sent give the same
      // result.
      match: (freshMessages, reply) =>
        freshMessages.some((one) => one.isOwn && one.body === reply) ? reply : undefined,
    },
    onDone: (body) => {
      // The id must remain a time from `Date.now()`, because it is compared with `askedAt` above.
      // It also serves as the key of the bubble.
      const message = { id: Date.now(), author: 'You', body, date: 'just now', isOwn: true };
      // Puts the newest first. The function form starts from the latest list, even if another
      // reply was added in the meantime.
      setSentReplies((previous) => [message, ...previous]);
    },
  });

  const state = stateOf(ticket.state);
  const category = categoryOf(ticket.category);
  // False for a closed ticket. The page then has no reply bar, and an empty conversation doesn't
  // promise an answer.
  const replyBar = ticket.state !== 'closed' && (
    <View style={styles.bar}>
      <Field
        label="Your reply"
        unlabelled
        placeholder="Type a reply..."
        {...form.text('reply')}
        editable={!form.busy}
        multiline
        maxLength={5000}
        count=""
        style={styles.input}
      />
      <Button title="Send" busy={form.busy} disabled={!form.request} onPress={form.submit} />
    </View>
  );
  return (
    <MintPage title={`Ticket #${ticket.id}`} onBack={onBack} backLabel="← Back" footer={replyBar}>
      <StatusPill tone={state.color} label={state.label} dot={false} />
      <Heading style={styles.subject}>{ticket.subject}</Heading>
      <Text style={styles.facts}>
        {`${category.icon} ${category.label}  ·  Priority: `}
        <Text style={{ color: priorityColor(ticket.priority), fontWeight: '700' }}>
          {ticket.priority.toUpperCase()}
        </Text>
        {ticket.created && `  ·  ${ticket.created}`}
      </Text>
      <Text style={styles.text}>{ticket.description}</Text>
      <Heading style={styles.label}>Conversation</Heading>
      {newReplies.map((message) => (
        <Bubble key={message.id} {...message} />
      ))}
      <Async load={load} failure={{ title: 'The conversation could not be loaded' }}>
        {(conversation) =>
          messages.length === 0 ? (
            <Text style={styles.facts}>
              {replyBar ? 'No replies yet. Our team will respond soon.' : 'No replies.'}
            </Text>
          ) : (
            conversation.messages.map((message) => <Bubble key={message.id} {...message} />)
          )
        }
      </Async>
    </MintPage>
  );
}

/**
 * Takes the fields of a message as its props. `styles.own` comes second in the list, so it
 * overrides the side and the colours for the member's own messages.
 */
function Bubble({ author, body, date, isOwn }: Message) {
  return (
    <View style={[styles.bubble, isOwn && styles.own]}>
      <Text style={styles.author}>{author}</Text>
      <Text style={styles.text}>{body}</Text>
      <Text style={styles.date}>{date}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  subject: { marginTop: 10, fontSize: 19, fontWeight: '800', color: colors.text1 },
  facts: { marginTop: 4, marginBottom: 12, fontSize: 13, lineHeight: 19, color: colors.text3 },
  text: { fontSize: 15, lineHeight: 21, color: colors.text1 },
  label: { marginTop: 24, marginBottom: 10, fontSize: 16, fontWeight: '800', color: colors.text1 },
  bubble: {
    alignSelf: 'flex-start',
    maxWidth: '85%',
    marginBottom: 10,
    padding: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: 14,
    backgroundColor: colors.bg1,
  },
  own: {
    alignSelf: 'flex-end',
    borderColor: colors.greenBorder,
    backgroundColor: colors.greenBg,
  },
  author: { marginBottom: 2, fontSize: 13, fontWeight: '700', color: colors.text2 },
  date: { marginTop: 4, fontSize: 12, color: colors.text3 },
  bar: { flexDirection: 'row', alignItems: 'flex-end', gap: 10 },
  input: { flex: 1, marginTop: 0 },
});
