/*
 * Draws four small illustrations from plain views and text, without image files. Each exported
 * picture puts its parts into `Picture`, which supplies a square of fixed size with a tinted
 * background. Tiles and discs sit in the centre by normal layout, while stickers are placed
 * absolutely against the edges of that square. Font scaling is switched off for the texts here,
 * because the shapes around them don't grow along.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { colors } from '@/theme/colors';

/** The pictures of the cards. Their figures are invented. */
interface PictureProps {
  /** The colour of the background. */
  tint: string;
  children: ReactNode;
}

/**
 * The background comes first, so the children are drawn over it. The whole picture is hidden from
 * screen readers, so anything a member must know has to be said outside it.
 */
function Picture({ tint, children }: PictureProps) {
  return (
    <View aria-hidden style={styles.picture}>
      <View style={[styles.glow, { backgroundColor: tint }]} />
      {children}
    </View>
  );
}

/**
 * `style` has to give the position, such as `topRight`: the chip is absolute and has no place of
 * its own. `ink` is the text colour, and needs setting where the default doesn't suit `color`.
 */
interface StickerProps {
  text: string;
  color: string;
  ink?: string;
  style: StyleProp<ViewStyle>;
}

const Sticker = ({ text, color, ink = colors.btnInk, style }: StickerProps) => (
  <View style={[styles.chip, { backgroundColor: color }, style]}>
    <Text allowFontScaling={false} style={[styles.chipText, { color: ink }]}>
      {text}
    </Text>
  </View>
);

/**
 * The caller's `style` comes last and so wins over the tile's own size, corners and colour.
 * `Versus` relies on this to turn the square into a circle.
 */
const LargeTile = ({ text, style }: { text: string; style?: StyleProp<ViewStyle> }) => (
  <View style={[styles.tile, style]}>
    <Text allowFontScaling={false} style={styles.large}>
      {text}
    </Text>
  </View>
);

export const QuizTile = () => (
  <Picture tint={colors.greenBg}>
    <LargeTile text="?" />
    <Sticker text="🎁 1/5" color={colors.greenVal} style={styles.topRight} />
    <Sticker text="● 250" color={colors.gold} ink={colors.text1} style={styles.lowLeft} />
  </Picture>
);

/**
 * B is drawn as the chosen answer. Both its box and its letter test for it, so moving the mark to
 * another letter means changing both conditions.
 */
export const Quiz = () => (
  <Picture tint={colors.greenBg}>
    <LargeTile text="?" />
    <View style={styles.options}>
      {['A', 'B', 'C', 'D'].map((letter) => (
        <View key={letter} style={[styles.option, letter === 'B' && styles.right]}>
          <Text
            allowFontScaling={false}
            style={[styles.letter, letter === 'B' && { color: colors.btnInk }]}
          >
            {letter}
          </Text>
        </View>
      ))}
    </View>
  </Picture>
);

/**
 * Two circles with a badge between them. Only the first gets a colour of its own; the second keeps
 * the tile's background.
 */
export const Versus = () => (
  <Picture tint="rgba(255,107,92,0.10)">
    <View style={styles.pair}>
      <LargeTile text="A" style={[styles.round, { backgroundColor: colors.greenDark }]} />
      <View style={styles.versus}>
        <Text allowFontScaling={false} style={styles.chipText}>
          VS
        </Text>
      </View>
      <LargeTile text="Z" style={styles.round} />
    </View>
  </Picture>
);

/**
 * The disc is 140 wide in a square of 230, which leaves 45 on each side for the stickers to
 * overlap its edge without covering the middle.
 */
export const WonCoin = () => (
  <Picture tint={colors.goldBg}>
    <Disc size={140} background={colors.gold}>
      <Text allowFontScaling={false} style={styles.coinText}>
        YOU WON
      </Text>
      <Text allowFontScaling={false} style={styles.coinLarge}>
        USD
      </Text>
    </Disc>
    <Sticker text="+150" color={colors.greenVal} style={styles.topRight} />
    <Sticker text="Mobile Money ✓" color={colors.mpesa} ink={colors.text1} style={styles.lowLeft} />
  </Picture>
);

/**
 * `round` needs a radius of half its width, 38 for 76, to stay a circle. The radius of 999 on
 * `chip` exceeds any likely height, so its ends stay round whatever the text.
 */
const styles = StyleSheet.create({
  picture: { width: 230, height: 230, alignItems: 'center', justifyContent: 'center' },
  glow: {
    position: 'absolute',
    top: 0,
    bottom: 0,
    left: 0,
    right: 0,
    borderRadius: 60,
  },
  tile: {
    width: 104,
    height: 104,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 28,
    backgroundColor: colors.btnBg,
  },
  round: { width: 76, height: 76, borderRadius: 38 },
  large: { fontSize: 46, fontWeight: '800', color: colors.btnInk },
  chip: { position: 'absolute', paddingHorizontal: 12, paddingVertical: 7, borderRadius: 999 },
  chipText: { fontSize: 14, fontWeight: '800', color: colors.text1 },
  topRight: { top: 18, right: 2 },
  lowLeft: { bottom: 18, left: 2 },
  options: { flexDirection: 'row', gap: 8, marginTop: 16 },
  option: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: 10,
    backgroundColor: colors.bg1,
  },
  right: { borderColor: colors.greenDark, backgroundColor: colors.btnBg },
  letter: { fontSize: 16, fontWeight: '800', color: colors.text2 },
  pair: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  versus: { padding: 9, borderRadius: 10, backgroundColor: colors.coral },
  coinText: { fontSize: 13, fontWeight: '800', letterSpacing: 1, color: colors.text1 },
  coinLarge: { fontSize: 34, fontWeight: '800', color: colors.text1 },
});
