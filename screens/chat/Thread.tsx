/*
 * Lays out a chat page: header, optional profile strip, messages, composer, and two overlays for a
 * pressed message and for opened photos. The page makes one conversation object and one peer from
 * the route params and hands them to its parts. It keeps only the overlay state itself: a part
 * reports a press upwards, the state is set, and the overlay's close callback clears it again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useKeyboardCover } from '@/platform/keyboardCover';
import { THREAD, useConversation } from '@/services/chat/conversation';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { useMark } from '@/services/marks';
import { c, space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { Composer } from './composer/Composer';
import { Menu } from './thread/Menu';
import { Messages } from './thread/Messages';
import { type OpenedPhotos, Photos, photosAt } from './thread/Photos';
import { ProfileStrip } from './thread/ProfileStrip';
import { ThreadHeader } from './thread/ThreadHeader';
import { usePeer } from './thread/usePeer';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Shows one chat. Its parts subscribe to the conversation themselves, so that a new message doesn't
 * render the whole page.
 */
export default function CommunityThread({ params, onNavigate, onBack }: Props) {
  const paramId = text(params.conversationId);
  // Without an id, or with 0, the page shows a sample that sends nothing.
  const conversationId = paramId === '0' ? '' : paramId;
  const conversation = useConversation(conversationId, THREAD);
  const peer = usePeer(params, conversation);
  // Undefined means that no menu is asked for. Closing must set it back, and the same goes for
  // `photos` below.
  const [pressedMessage, setPressedMessage] = useState<ThreadMessage>();
  const [photos, setPhotos] = useState<OpenedPhotos>();
  const { view, cover } = useKeyboardCover();
  // A peer without an id counts as 0, which is falsy, so the profile strip then depends on there
  // being interests.
  const { id = 0, title, isGroup, interests } = peer;
  // Selects a single flag, so that this page doesn't depend on the message list.
  const isClosed = useStore(conversation, (state) => state.isClosed);
  const isBlocked = useMark('blocked', id);

  const openGroup = () => onNavigate('community-group-info', { conversationId, title });
  const openMember = () => onNavigate('community-member', { id, conversationId });
  const openInfo = () => onNavigate('community-member-info', { id, conversationId });
  // The bottom padding equals the part that the keyboard covers, which lifts the composer above
  // it; the strip makes room meanwhile. Photos are looked up with `get()` at the moment of the
  // press, which reads the current messages without subscribing. A blocked member's notice
  // replaces the composer, and a closed chat that isn't blocked shows neither.
  return (
    <View ref={view} style={[styles.page, { paddingBottom: cover }]}>
      <ThreadHeader
        conversation={conversation}
        peer={peer}
        onBack={onBack}
        onProfile={isGroup ? openGroup : openMember}
        onOptions={isGroup ? openGroup : openInfo}
      />
      {cover === 0 && !isGroup && (id || interests.length > 0) ? (
        <ProfileStrip
          interests={interests}
          onProfile={() => onNavigate('community-member', { id })}
        />
      ) : null}
      <View style={styles.page}>
        <Messages
          conversation={conversation}
          peer={peer}
          onActions={setPressedMessage}
          onOpenImage={(photo) => setPhotos(photosAt(conversation.get().messages, photo))}
          onNavigate={onNavigate}
        />
      </View>
      {isBlocked && <Text style={[type.small, styles.blocked]}>You have blocked {title}.</Text>}
      {!isBlocked && !isClosed && (
        <Composer conversation={conversation} peer={peer} onNavigate={onNavigate} />
      )}
      <Menu
        conversation={conversation}
        message={pressedMessage}
        onClose={() => setPressedMessage(undefined)}
      />
      <Photos photos={photos} onClose={() => setPhotos(undefined)} />
    </View>
  );
}

/**
 * `page` is used twice, for the root and for the box around the messages, where `flex: 1` gives
 * the list the height that the other parts leave.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
  blocked: { padding: space.md, textAlign: 'center' },
});
