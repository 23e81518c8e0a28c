/*
 * Draws an arrow and, if there is one, a text beside it, both in one pressable area. `Back` passes
 * its label through `withoutArrow` first, so "‹ Groups" shows as "Groups" next to the icon and not
 * with two arrows. `MintPage` uses the same function to compare labels with titles.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

/** Removes an arrow from a label, as the button has its own. */
export const withoutArrow = (label: string): string => label.replace(/^[‹←<]\s*/, '');

interface BackProps {
  label?: string;
  onPress: () => void;
}

/** The back button of the mint pages. */
export function Back({ label = '', onPress }: BackProps) {
  // A label such as "← " becomes empty here. Then the text is left out and screen readers get "Go
  // back" instead.
  const text = withoutArrow(label);
  return (
    <Pressable role="button" aria-label={text || 'Go back'} onPress={onPress} style={styles.link}>
      <View style={styles.arrow}>
        <Icon name="arrow-back" size={23} color={colors.text1} />
      </View>
      {text !== '' && (
        <Text maxFontSizeMultiplier={1.2} style={styles.words}>
          {text}
        </Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  arrow: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
  link: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  words: { marginRight: space.sm, fontSize: 15, fontWeight: '700', color: colors.greenVal },
});
