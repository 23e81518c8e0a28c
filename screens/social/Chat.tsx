/*
 * Opens one conversation and keeps it current by polling. The outer component turns loose route
 * values into usable ids and shows an empty state if neither is there; the inner one creates the
 * chat object that the header, thread, composer and options share. Polling fills that object, and
 * the screen follows it through useStore, moving from loading or error to the thread.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Button, EmptyState, ErrorState, LoadingState, Screen } from '@/member-frame/kit';
import { failureText } from '@/member-frame/kit/errorText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Mint } from '@/member-frame/kit/palette';
import { usePolling } from '@/member-frame/kit/usePolling';
import { text, toNumericId } from '@/utils/json';
import { Refused } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Composer } from './chat/Composer';
import { Header } from './chat/Header';
import { PolledChat } from './chat/polledChat';
import { Thread } from './chat/Thread';
import { useOptions } from './chat/useOptions';

/**
 * The pause between checks, both before the first load and once the conversation has begun.
 */
const POLL_MS = 3_000;
/** How often to check for a first message while nobody has written yet. */
const EMPTY_CHAT_POLL_MS = 10_000;
const NOT_LOADED = 'Could not load the messages';

interface Props extends Pick<ScreenProps, 'onNavigate' | 'onBack'> {
  /**
   * Route values arrive unchecked, so they stay unknown until they are converted below.
   */
  conversationId: unknown;
  name: unknown;
  partnerId: unknown;
  isGroup: unknown;
}

/** One of the older conversations, which checks the server regularly for new messages. */
export default function ChatScreen(props: Props) {
  // Zero becomes undefined, so an unusable id counts as absent. Either id alone is enough to open
  // the chat.
  const partnerId = toNumericId(props.partnerId) || undefined;
  const conversationId = toNumericId(props.conversationId) || undefined;
  const { onNavigate: go, onBack } = props;
  if (partnerId || conversationId)
    return <Chat {...props} partnerId={partnerId} conversationId={conversationId} />;
  const allMessagesButton = <Button title="All messages" onPress={() => go('messages')} />;
  return (
    <MintPage centred onBack={onBack}>
      <EmptyState emoji="💬" title="No conversation selected" action={allMessagesButton} />
    </MintPage>
  );
}

interface ChatProps extends Omit<Props, 'conversationId' | 'partnerId'> {
  conversationId?: number;
  partnerId?: number;
}

function Chat({ conversationId, partnerId, onNavigate, onBack, ...props }: ChatProps) {
  const name = text(props.name) || 'Chat';
  const isGroup = props.isGroup === true;
  // The initializer runs once per mount, so the same chat object, with its messages, survives
  // every render.
  const [chat] = useState(() => new PolledChat(partnerId, conversationId));
  // An empty thread also counts as loaded; only undefined means that nothing has arrived.
  const isLoaded = useStore(chat, ({ thread }) => thread !== undefined);
  const hasBegun = useStore(chat, ({ channelId }) => channelId !== undefined);
  const [problem, setProblem] = useState<unknown>();
  // A loaded chat without a channel waits 10 seconds between checks; otherwise the pause is 3
  // seconds.
  const pause = isLoaded && !hasBegun ? EMPTY_CHAT_POLL_MS : POLL_MS;
  // Before the first load there is no initial pause. A refusal at that stage turns polling off,
  // while other errors let it go on. Once loaded, a failed check leaves the messages in view and
  // sets no problem.
  const refresh = usePolling(chat.loadMessages, {
    isOn: isLoaded || !(problem instanceof Refused),
    subject: pause,
    firstPause: isLoaded ? pause : 0,
    pause,
    onReply: () => setProblem(undefined),
    onFailure: (error) => isLoaded || setProblem(error),
  });
  // Clearing the problem first brings back the loading state and lifts the stop that a refusal put
  // on polling. The catch keeps a rejected refresh from going unhandled.
  const retry = () => {
    setProblem(undefined);
    void refresh().catch(() => undefined);
  };
  const onOptions = useOptions(chat, name, isGroup, { onNavigate, onBack });
  return (
    <Mint>
      <Screen
        scroll={false}
        bodyStyle={isLoaded && styles.body}
        head={
          <Header
            chat={chat}
            name={name}
            isGroup={isGroup}
            onBack={onBack}
            onOptions={onOptions}
            onBattles={() => onNavigate('battles')}
          />
        }
        footer={isLoaded && <Composer chat={chat} />}
      >
        {isLoaded ? (
          <Thread chat={chat} name={name} />
        ) : problem ? (
          <ErrorState title={NOT_LOADED} text={failureText(problem)} onRetry={retry} />
        ) : (
          <LoadingState />
        )}
      </Screen>
    </Mint>
  );
}

const styles = StyleSheet.create({
  body: { padding: 0, paddingBottom: 0 },
});
