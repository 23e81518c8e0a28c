/*
 * Opens the chat of an event below the event's header. The event and the id of its chat load side
 * by side, and the messages are shown only once both have arrived without an error. Until then,
 * `Closed` stands in their place, both for loading and for failure. `Talk` then has a second phase
 * of its own, in which the conversation loads and may fail.
 */
import { StyleSheet, View } from 'react-native';
import { openEventDiscussion } from '@/member-frame/data/events';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Gate } from '@/member-frame/kit/Gate';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useKeyboardCover } from '@/platform/keyboardCover';
import { DISCUSSION, useConversation } from '@/services/chat/conversation';
import { c } from '@/theme/tokens';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Composer } from './discussion/Composer';
import { Feed } from './discussion/Feed';
import { EventHeader } from './EventHeader';
import { eventIdIn, hostOf, readEvent, requireEventId, shareEvent } from './event';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack' | 'params'>;

/** The chat of everyone who attends an event. Text only. */
export default function CommunityEventDiscussion({ params, onNavigate, onBack }: Props) {
  const id = eventIdIn(params);
  const load = useAsync(() => readEvent(id), [id]);
  const chat = useAsync(() => openChat(id), [id]);
  const { view, cover } = useKeyboardCover();
  const event = load.data;
  // One error is shown at a time, and that of the event goes first.
  const error = load.error ?? chat.error;
  // Undefined without a valid id, since there would be no event page to go back to.
  const openEvent = id ? () => onNavigate('community-event', { id }) : undefined;
  // Repeats both loads, whichever failed, because the page needs both. It is offered only with an
  // id, as trying again can't help without one.
  const reload = () => {
    load.reload();
    chat.reload();
  };
  // The bottom padding is as high as the part that the keyboard covers, which keeps the composer
  // above it. The ref lets the hook measure this page.
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      <EventHeader
        title={event?.title || 'Discussion'}
        subtitle={event ? hostOf(event) : ''}
        activeTab="Discussions"
        eventId={id}
        onBack={onBack}
        onNavigate={onNavigate}
        onShare={event && (() => shareEvent(event))}
      />
      {chat.data && event && !error ? (
        <Talk conversationId={chat.data} onNavigate={onNavigate} openEvent={openEvent} />
      ) : (
        <Closed
          error={error && toMemberText(error)}
          onRetry={id ? reload : undefined}
          openEvent={openEvent}
        />
      )}
    </View>
  );
}

/** Returns the id of the event's chat. The server adds the member to it, if they may take part. */
async function openChat(id: number): Promise<string> {
  requireEventId(id);
  const conversationId = await openEventDiscussion(id);
  // A missing id is turned into an error here. Otherwise the page would have neither an error nor
  // a chat, and would seem to load forever.
  if (!conversationId) throw new Error('Could not load the discussion.');
  return String(conversationId);
}

interface TalkProps {
  conversationId: string;
  onNavigate: ScreenProps['onNavigate'];
  openEvent: (() => void) | undefined;
}

function Talk({ conversationId, onNavigate, openEvent }: TalkProps) {
  const conversation = useConversation(conversationId, DISCUSSION);
  // Loading and failure are read separately from the store, so that each hook watches just the
  // value it needs.
  const loading = useStore(conversation, (state) => state.loading);
  const failure = useStore(conversation, (state) => state.failure);
  // The feed and composer are left out in both cases, so nothing can be written before the
  // conversation is ready.
  if (loading || failure) {
    return <Closed error={failure} onRetry={() => conversation.tryAgain()} openEvent={openEvent} />;
  }
  return (
    <>
      <Feed
        conversation={conversation}
        onOpenChat={() => onNavigate('community-thread', { conversationId })}
      />
      <Composer conversation={conversation} />
    </>
  );
}

interface ClosedProps {
  /**
   * Undefined means that the page is still loading, not that all is well: `Closed` isn't shown
   * after a successful load.
   */
  error: string | undefined;
  onRetry: (() => void) | undefined;
  openEvent: (() => void) | undefined;
}

function Closed({ openEvent, ...gate }: ClosedProps) {
  // While the page is loading, the header already has a "Back" button.
  const onBack = gate.error ? openEvent : undefined;
  return <Gate {...gate} icon="lock-closed" backTitle="Back to the event" onBack={onBack} />;
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
});
