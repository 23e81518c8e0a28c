/*
 * Draws the back arrow with optional words, which can double as the page's title. The label loses
 * its own leading arrow first, and what remains decides the look: large title text that takes up
 * the free width, or a small green link.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../../platform/Icon';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';

/** However its words point back, the arrow is the same on every page. */
const POINTER = /^[‹←<]\s*/;

interface BackProps {
  label?: string;
  /** The page has no other title. */
  isTitle?: boolean;
  onPress: () => void;
}

/** The way back on the older pages. */
export function Back({ label = '', isTitle, onPress }: BackProps) {
  const words = label.replace(POINTER, '');
  // With `isTitle`, "‹ Groups" becomes a large "Groups", but "← Back" stays small, since "Back"
  // names no page. The test needs the words without their arrow, or "← Back" would not start with
  // "Back".
  const isLarge = isTitle && !words.startsWith('Back');
  return (
    <Pressable
      role="button"
      aria-label={words || 'Go back'}
      onPress={onPress}
      style={[styles.link, isLarge && styles.grow]}
    >
      <View style={styles.arrow}>
        <Icon name="arrow-back" size={23} color={colors.text1} />
      </View>
      {words !== '' && (
        <Text
          maxFontSizeMultiplier={1.2}
          style={isLarge ? [styles.title, styles.words] : styles.back}
        >
          {words}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  arrow: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  link: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  grow: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  title: { fontSize: 22, fontWeight: '800', color: colors.text1 },
  words: { flex: 1 },
  back: { marginRight: space.sm, fontSize: 15, fontWeight: '700', color: colors.greenVal },
});
