/*
 * Builds and draws the short quote above a reply. quoteOf gathers the name, text and type, first
 * from the reply itself and otherwise from the quoted message in the chat. QuotedMessage then
 * fills whatever is still missing with general words, so an incomplete quote can still be drawn.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';

export interface MessageQuote {
  name?: string;
  text?: string;
  type?: string;
}

/**
 * Has no entry for “file”, so such a quote without text reads “Replied to a message”.
 */
const TYPE_LABELS: Readonly<Record<string, string | undefined>> = {
  image: 'Photo',
  audio: 'Voice note',
  sticker: 'Sticker',
  gift: 'Gift',
};

interface QuotedMessageProps {
  quote?: MessageQuote;
  isMine: boolean;
  /**
   * Without it, the quote is still shown but can't be pressed.
   */
  onPress?: () => void;
}

export function QuotedMessage({ quote, isMine, onPress }: QuotedMessageProps) {
  if (!quote) return null;
  const { name, type = '' } = quote;
  // Uses `||`, not `??`, so that an empty text also falls back to the label of its type.
  const text = quote.text || lookUp(TYPE_LABELS, type) || 'Replied to a message';
  return (
    <Pressable
      role="button"
      aria-label={`Replying to ${name || 'a message'}: ${text}`}
      disabled={!onPress}
      onPress={onPress}
      style={[styles.box, isMine && styles.mine]}
    >
      <Text numberOfLines={1} style={[styles.name, isMine && styles.inkOnMine]}>
        {name || 'Message'}
      </Text>
      <Text numberOfLines={1} style={[styles.text, isMine && styles.inkOnMine]}>
        {text}
      </Text>
    </Pressable>
  );
}

/** Returns the quote that is shown above a reply. */
export function quoteOf(
  { replyTo }: ThreadMessage,
  quotedMessage: ThreadMessage | undefined,
  myId: number,
  chatTitle: string,
): MessageQuote | undefined {
  if (!replyTo) return undefined;
  const { body, senderName, senderId, type } = replyTo;
  if (body || senderName) {
    // The first check keeps a missing or zero senderId from matching myId and being shown as
    // “You”.
    return { name: senderId && senderId === myId ? 'You' : senderName, text: body, type };
  }
  // An empty quote still draws the box, with “Message” as the name. `undefined` would draw none.
  if (!quotedMessage) return {};
  return {
    name: quotedMessage.mine ? 'You' : quotedMessage.senderName || chatTitle,
    text: quotedMessage.text,
    type: quotedMessage.attachment && kindOf(quotedMessage.attachment.mimeType),
  };
}

function kindOf(mimeType = ''): string {
  // “image/png” gives “image”, while “video/mp4” and a missing type both end as “file”.
  const [kind = ''] = mimeType.split('/');
  return kind === 'image' || kind === 'audio' ? kind : 'file';
}

const styles = StyleSheet.create({
  box: {
    minWidth: 168,
    marginBottom: 6,
    paddingHorizontal: 9,
    paddingVertical: 5,
    borderLeftWidth: 3,
    borderLeftColor: c.green,
    borderRadius: 8,
    backgroundColor: 'rgba(107,114,128,0.12)',
  },
  mine: { borderLeftColor: c.white, backgroundColor: 'rgba(255,255,255,0.18)' },
  name: { fontSize: 12.5, fontWeight: '700', color: c.green },
  text: { fontSize: 13, color: c.muted },
  inkOnMine: { color: c.white },
});
