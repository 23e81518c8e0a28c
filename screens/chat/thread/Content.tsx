import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ChatAttachment } from '../../../api/chat';
import { sharedSource } from '../../../api/media';
import { ShareCard } from '../../../member-frame/cards/ShareCard';
import type { ShareCardMeta } from '../../../member-frame/data/shares';
import { LinkedText } from '../../../member-frame/kit/LinkedText';
import { Picture } from '../../../platform/Picture';
import type { ThreadMessage } from '../../../services/threadMessage';
import { c } from '../../../theme/tokens';
import { METRICS, T } from '../look';
import { MediaBubble } from '../media/MediaBubble';
import { GiftCard, type GiftCardProps } from './GiftCard';

export interface ContentProps extends Pick<GiftCardProps, 'giftState' | 'claiming' | 'onClaim'> {
  m: ThreadMessage;
  /** The message to which this one replies. */
  quote: ReactNode;
  onOpenShare: (card: ShareCardMeta) => void;
  onOpenImage: (att: ChatAttachment) => void;
  onLongPress: () => void;
}

/** Shows the content of a message: its text, sticker, gift, shared card or attachment. */
export function Content(props: ContentProps) {
  const { m, quote, giftState, claiming, onClaim, onOpenShare, onOpenImage, onLongPress } = props;
  const { mine, text, sticker, share, gift, attachment } = m;
  if (sticker) return <Sticker {...sticker} mine={mine} />;
  if (share) return <ShareCard meta={share} isMine={mine} note={text} onOpen={onOpenShare} />;
  if (gift) {
    const status = { giftState, claiming, onClaim };
    return <GiftCard gift={gift} mine={mine} note={text} {...status} />;
  }
  if (attachment) {
    const fate = m.mayFollow === undefined ? 'Not sent' : 'Not confirmed yet';
    return (
      <View style={[styles.media, mine && styles.atEnd]}>
        <MediaBubble
          att={attachment}
          mine={mine}
          onOpenImage={onOpenImage}
          onLongPress={onLongPress}
        />
        {text || m.failed ? <TextBubble m={{ ...m, text: text || fate }} /> : null}
      </View>
    );
  }
  if (m.kind === 'image') {
    return (
      <View style={styles.media}>
        <View style={styles.frame} />
        {text ? <TextBubble m={{ ...m, mine: false }} /> : null}
      </View>
    );
  }
  return <TextBubble m={m}>{quote}</TextBubble>;
}

interface StickerProps {
  image_url: string;
  name: string;
  mine: boolean;
}

function Sticker({ image_url, name, mine }: StickerProps) {
  const label = name || 'Sticker';
  return (
    <Picture
      source={sharedSource(image_url)}
      fit="contain"
      accessibilityLabel={label}
      fallback={<Text style={styles.nameless}>{label}</Text>}
      style={[styles.sticker, mine && styles.mineAtEnd]}
    />
  );
}

interface TextBubbleProps {
  m: Pick<ThreadMessage, 'text' | 'mine' | 'failed'>;
  children?: ReactNode;
}

export function TextBubble({ m: { text, mine, failed }, children }: TextBubbleProps) {
  return (
    <View style={[styles.bubble, mine ? styles.mine : styles.theirs]}>
      {children}
      <LinkedText
        text={failed ? `${text}  ⚠️` : text}
        style={[styles.text, mine && styles.myText]}
        linkStyle={!mine && styles.link}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  media: { alignItems: 'flex-start', gap: 5 },
  atEnd: { alignItems: 'flex-end' },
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
  text: { ...T.messageText, color: c.text },
  myText: { color: c.white },
  link: { color: c.green },
});
