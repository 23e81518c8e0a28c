/*
 * Chooses one way to show a message and hands the callbacks to it. The first match wins, in the
 * order sticker, share, gift, attachment, picture without attachment, and then plain text. Shares
 * and gifts take the text as a note, and an attachment shows it in a bubble below. The quote
 * appears in the plain text bubble alone.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '@/api/chat';
import { sharedSource } from '@/api/media';
import { ShareCard } from '@/member-frame/cards/ShareCard';
import type { ShareCardMeta } from '@/member-frame/data/shares';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { Picture } from '@/platform/Picture';
import { METRICS, textStyles } from '@/screens/chat/look';
import { MediaBubble } from '@/screens/chat/media/MediaBubble';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { c } from '@/theme/tokens';
import { GiftCard, type GiftCardProps } from './GiftCard';

/**
 * The gift props are picked from GiftCardProps, so the two types can't drift apart.
 */
export interface ContentProps extends Pick<GiftCardProps, 'giftState' | 'isClaiming' | 'onClaim'> {
  message: ThreadMessage;
  /** The message to which this one replies. */
  quote: ReactNode;
  onOpenShare: (card: ShareCardMeta) => void;
  onOpenImage: (attachment: ChatAttachment) => void;
  onLongPress: () => void;
}

/** Shows the content of a message: its text, sticker, gift, shared card or attachment. */
export function Content(props: ContentProps) {
  const { message, quote, giftState, isClaiming, onClaim, onOpenShare, onOpenImage, onLongPress } =
    props;
  const { mine, text, sticker, share, gift, attachment } = message;
  if (sticker) return <Sticker {...sticker} isMine={mine} />;
  if (share) return <ShareCard meta={share} isMine={mine} note={text} onOpen={onOpenShare} />;
  if (gift) {
    const status = { giftState, isClaiming, onClaim };
    return <GiftCard gift={gift} isMine={mine} note={text} {...status} />;
  }
  if (attachment) {
    // An undefined mayFollow means "Not sent", and any other value, false included, means "Not
    // confirmed yet". The words appear only if the message failed and has no text of its own.
    // TextBubble then adds the sign: "Not sent  ⚠️".
    const failureText = message.mayFollow === undefined ? 'Not sent' : 'Not confirmed yet';
    // A failed voice note keeps its touches, so that the member can still play it. An attachment
    // without a MIME type counts as not playable.
    const isPlayable = attachment.mimeType?.startsWith('audio/');
    return (
      <View
        style={[
          styles.media,
          mine && styles.atEnd,
          // A tap reaches the bubble, which offers to send the photo or file again.
          message.failed && !isPlayable && styles.untouchable,
        ]}
      >
        <MediaBubble
          attachment={attachment}
          isMine={mine}
          onOpenImage={onOpenImage}
          onLongPress={onLongPress}
        />
        {text || message.failed ? (
          <TextBubble
            message={{ ...message, text: text || failureText }}
            onLongPress={onLongPress}
          />
        ) : null}
      </View>
    );
  }
  // A picture message without its attachment gets an empty frame of the usual bubble shape, so it
  // still takes up a place in the thread.
  if (message.kind === 'image') {
    return (
      <View style={styles.media}>
        <View style={styles.frame} />
        {text ? (
          <TextBubble message={{ ...message, mine: false }} onLongPress={onLongPress} />
        ) : null}
      </View>
    );
  }
  return (
    <TextBubble message={message} onLongPress={onLongPress}>
      {quote}
    </TextBubble>
  );
}

/**
 * The names must match the fields of the message's sticker, because Content spreads that object
 * into the props.
 */
interface StickerProps {
  image_url: string;
  name: string;
  isMine: boolean;
}

/**
 * An empty name becomes "Sticker". The label serves screen readers, and is also the visible text
 * when the picture can't be shown.
 */
function Sticker({ image_url, name, isMine }: StickerProps) {
  const label = name || 'Sticker';
  return (
    <Picture
      source={sharedSource(image_url)}
      fit="contain"
      accessibilityLabel={label}
      fallback={<Text style={styles.nameless}>{label}</Text>}
      style={[styles.sticker, isMine && styles.mineAtEnd]}
    />
  );
}

/**
 * Asks for just three fields of the message, so a caller can pass a copy with changed text, as the
 * attachment branch does.
 */
interface TextBubbleProps {
  message: Pick<ThreadMessage, 'text' | 'mine' | 'failed'>;
  onLongPress?: () => void;
  children?: ReactNode;
}

/**
 * Children come above the text, which is where the quote goes. The long press is handed to
 * LinkedText because a link takes the touch itself, and holding it would otherwise not open the
 * menu. Links turn green on the light bubbles alone, since the member's own bubbles are dark
 * green.
 */
export function TextBubble({ message, onLongPress, children }: TextBubbleProps) {
  const { text, mine, failed } = message;
  return (
    <View style={[styles.bubble, mine ? styles.mine : styles.theirs]}>
      {children}
      <LinkedText
        text={failed ? `${text}  ⚠️` : text}
        style={[styles.text, mine && styles.myText]}
        linkStyle={!mine && styles.link}
        onLongPress={onLongPress}
      />
    </View>
  );
}

/**
 * With "untouchable", touches pass through the attachment to the pressable in Bubble. Media needs
 * alignItems to place both the attachment and its text, while a sticker stands alone and uses
 * alignSelf.
 */
const styles = StyleSheet.create({
  media: { alignItems: 'flex-start', gap: 5 },
  atEnd: { alignItems: 'flex-end' },
  untouchable: { pointerEvents: 'none' },
  mineAtEnd: { alignSelf: 'flex-end' },
  frame: {
    width: 250,
    maxWidth: '100%',
    height: 168,
    borderRadius: 16,
    backgroundColor: c.greenSoft,
  },
  sticker: { width: 148, height: 148, backgroundColor: 'transparent' },
  nameless: { fontSize: 14, color: c.muted },
  bubble: {
    alignSelf: 'flex-start',
    // Also limits long web addresses, which have no spaces to break at.
    maxWidth: '100%',
    paddingHorizontal: METRICS.messagePadH,
    paddingVertical: METRICS.messagePadV,
    borderRadius: METRICS.messageRadius,
  },
  mine: { alignSelf: 'flex-end', borderTopRightRadius: 5, backgroundColor: c.greenDark },
  theirs: { borderTopLeftRadius: 5, backgroundColor: c.chip },
  text: { ...textStyles.messageText, color: c.text },
  myText: { color: c.white },
  link: { color: c.green },
});
