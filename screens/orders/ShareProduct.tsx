/*
 * Lets the member pick one conversation and send a shop's product there with a short note. The
 * product and the conversations load separately, so the list can be searched while the preview is
 * still loading. The chosen chat, the loaded product and the trimmed note are combined into one
 * request on each render, and the button can only send it once the first two exist. After the
 * send, the page opens the thread of the chat that received it.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { type Conversation, listConversations } from '@/api/chat';
import { merchantRepository } from '@/member-frame/data/merchants';
import { type ShareRequest, shareIntoChat, shareOnce } from '@/member-frame/data/shares';
import { Async, Button, Card, Heading, Screen, SearchField } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { List } from '@/member-frame/kit/List';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { space, type } from '@/theme/tokens';
import { CHECK_CONNECTION } from '@/utils/failure';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { truncate } from '@/utils/typed';
import { ChatChoice, nameOf } from './share/ChatChoice';
import { ProductPreview } from './share/ProductPreview';
import { shareOf } from './share/product';

type ShareProductProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Used both as the first value of the draft and in `askToStop`, which has to recognise a note that
 * the member hasn't changed.
 */
const DEFAULT_NOTE = 'Thought you might like this deal';
/**
 * Applied twice: as the input's `maxLength`, and by `truncate` before the value goes into the
 * draft.
 */
const MAX_NOTE_LENGTH = 200;

/** Shares a shop's item, or the offer for it, in one chat. */
export default function ShareProduct({ params, onNavigate, onBack }: ShareProductProps) {
  const itemId = number(params.itemId);
  const merchantId = number(params.merchantId);
  // Both ids are dependencies, so a change of either one loads the product again.
  const product = useAsync(
    () => merchantRepository.product(itemId, merchantId),
    [itemId, merchantId],
  );
  const chats = useAsync(() => listConversations(), [], { staysShown: true });
  const [search, setSearch] = useState('');
  const [chosenChat, setChosenChat] = useState<Conversation>();
  const [{ note }, change, forget] = useFormDraft('note', () => ({ note: DEFAULT_NOTE }));

  const query = search.trim().toLowerCase();
  // Stays undefined until the conversations have loaded. An empty search matches each name,
  // because every string includes ''. A search for " Ann " becomes "ann" and finds "Joanne".
  const matches = chats.data?.filter((chat) => nameOf(chat).toLowerCase().includes(query));

  // Falsy until the product has loaded and a chat is chosen. An empty note doesn't block the
  // request.
  const shareRequest = product.data && chosenChat && shareOf(product.data, chosenChat, note.trim());
  // The chat travels as an argument and comes back as the result, so `onDone` opens the chat that
  // was sent to, even if another one is chosen while the request is running.
  const sharing = useAction(
    async (request: ShareRequest, chat: Conversation) => {
      await shareIntoChat(request);
      return chat;
    },
    {
      alert: 'Not shared',
      failure: CHECK_CONNECTION,
      draft: { args: [shareRequest], forget },
      // Takes the peer's name and picture from the chat. A conversation without `other` counts as
      // a group, and its own avatar is used when there is no other person's.
      onDone: (chat) =>
        onNavigate('community-thread', {
          conversationId: String(chat.id),
          peerName: nameOf(chat),
          peerAvatar: chat.other?.avatarUrl ?? chat.avatarUrl,
          peerUserId: chat.other?.userId,
          isGroup: !chat.other,
          memberCount: chat.memberCount,
        }),
      once: shareOnce(chosenChat?.id, chosenChat ? nameOf(chosenChat) : ''),
    },
  );

  // The close button of the preview calls this. It asks only if there is something to lose.
  function askToStop(): void {
    // Compares the trimmed note, so spaces added around the default text don't count as a change.
    // A note that was cleared does, and brings up the question.
    if (!chosenChat && note.trim() === DEFAULT_NOTE) {
      onBack();
      return;
    }
    bvAlert('Stop sharing?', 'Your choice and message will be discarded.', [
      { text: 'Keep going', style: 'cancel' },
      { text: 'Stop', style: 'destructive', onPress: onBack },
    ]);
  }

  return (
    <Screen
      title="Share to chat"
      sub="Send this deal to a conversation."
      onBack={onBack}
      scroll={false}
      footer={
        <Button
          title={chosenChat ? 'Send to 1 chat' : 'Choose a chat'}
          icon="paper-plane-outline"
          accessibilityLabel={chosenChat ? `Send to ${nameOf(chosenChat)}` : 'Choose a chat first'}
          disabled={!chosenChat || !product.data}
          busy={sharing.busy}
          onPress={() => {
            // Repeats the button's condition because the types still allow undefined here, and
            // `run` needs both values.
            if (shareRequest && chosenChat) void sharing.run(shareRequest, chosenChat);
          }}
        />
      }
    >
      <List
        load={chats}
        rows={matches}
        keyOf={({ id }) => id}
        header={
          <>
            <Async load={product}>
              {(loadedProduct) => <ProductPreview product={loadedProduct} onClose={askToStop} />}
            </Async>
            <SearchField value={search} onChange={setSearch} placeholder="Search conversations" />
            <Heading style={styles.heading}>Recent chats</Heading>
          </>
        }
        empty={
          chats.data?.length ? (
            <Card>
              <Text style={type.body}>No conversation matches that.</Text>
            </Card>
          ) : (
            {
              icon: 'chatbubbles-outline',
              title: 'No conversations yet',
              hint: 'Start a chat with someone first, then share with them.',
            }
          )
        }
        footer={
          <Field
            label="Add a message (optional)"
            value={note}
            onChangeText={(value) => change({ note: truncate(value, MAX_NOTE_LENGTH) })}
            multiline
            maxLength={MAX_NOTE_LENGTH}
            placeholder="Say why you are sharing it"
          />
        }
      >
        {(chat) => (
          <ChatChoice
            chat={chat}
            selected={chat.id === chosenChat?.id}
            onPress={() => setChosenChat(chat.id === chosenChat?.id ? undefined : chat)}
          />
        )}
      </List>
    </Screen>
  );
}

const styles = StyleSheet.create({
  heading: { ...type.h3, marginTop: space.md, marginBottom: space.xs },
});
