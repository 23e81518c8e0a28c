import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { withoutGaps } from '@/utils/gaps';
import { NOT_OPENED, openOutside } from './openOutside';

/** Punctuation after a link belongs to the sentence, not to the link. */
const LINK = /(?:https?:\/\/|www\.)\S*[^\s.,;:!?)\]]/gi;

interface Piece {
  text: string;
  isLink: boolean;
}

/** A text whose web addresses can be tapped. */
export function LinkedText(props: {
  text: string;
  style?: StyleProp<TextStyle>;
  linkStyle?: StyleProp<TextStyle>;
  /** Only if a long press does nothing else. */
  selectable?: boolean;
  /** Otherwise, Android opens a link after a long press. */
  onLongPress?: () => void;
}) {
  const { text, style, linkStyle, selectable, onLongPress } = props;
  const pieces = splitAtLinks(withoutGaps(text));
  const isOnlyLink = pieces.length === 1 && pieces[0]?.isLink;
  return (
    <Text selectable={selectable} style={style}>
      {pieces.map((piece, index) =>
        piece.isLink ? (
          <Text
            // biome-ignore lint/suspicious/noArrayIndexKey: the text may contain the same link twice
            key={index}
            role="link"
            aria-label={`Open ${piece.text}`}
            onPress={() => void openOutside(addressOf(piece.text), NOT_OPENED)}
            onLongPress={onLongPress}
            style={[style, styles.link, linkStyle]}
          >
            {piece.text}
          </Text>
        ) : (
          piece.text
        ),
      )}
      {/* Android's screen reader only opens links inside a longer text. */}
      {isOnlyLink && ' '}
    </Text>
  );
}

function splitAtLinks(text: string): Piece[] {
  const pieces: Piece[] = [];
  let end = 0;
  for (const { 0: link, index } of text.matchAll(LINK)) {
    pieces.push({ text: text.slice(end, index), isLink: false }, { text: link, isLink: true });
    end = index + link.length;
  }
  pieces.push({ text: text.slice(end), isLink: false });
  return pieces.filter((piece) => piece.text !== '');
}

const addressOf = (link: string) => (/^http/i.test(link) ? link : `https://${link}`);

const styles = StyleSheet.create({
  link: { fontWeight: '700', textDecorationLine: 'underline' },
});
