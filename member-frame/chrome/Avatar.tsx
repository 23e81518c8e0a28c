/*
 * Draws the round picture from the member store, with a letter as the fallback and a green dot at
 * the lower right.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Picture } from '@/platform/Picture';
import { meStore } from '@/services/me';
import { c } from '@/theme/tokens';
import { useStore } from '@/utils/store';

/** The signed-in member's picture, or the first letter of the name. */
export function Avatar() {
  const url = useStore(meStore, (me) => me?.avatarUrl);
  const name = useStore(meStore, (me) => me?.name.trim());
  // Destructuring a string takes its first whole character, even one made of two code units. The
  // store's name is trimmed above, so ' ana' gives 'A', while a missing or blank name gives the
  // 'B' of 'Brivano'.
  const [initial = 'B'] = name || 'Brivano';
  return (
    <View>
      <Picture
        source={mediaSource(url)}
        style={styles.picture}
        fallback={
          <Text style={styles.initial} maxFontSizeMultiplier={1.2}>
            {initial.toUpperCase()}
          </Text>
        }
      />
      <View style={styles.dot} />
    </View>
  );
}

const styles = StyleSheet.create({
  picture: { width: 44, height: 44, borderRadius: 22, backgroundColor: c.greenSoft },
  initial: { color: c.green, fontSize: 18, fontWeight: '800' },
  dot: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 12,
    height: 12,
    borderRadius: 6,
    borderWidth: 2,
    borderColor: c.white,
    backgroundColor: c.green,
  },
});
