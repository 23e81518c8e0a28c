/*
 * Draws a gift as a single button with its picture, name and price in diamonds. The card holds no
 * state: a press goes straight to the parent's `onPress`, which knows the gift that it passed in.
 */
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityGift } from '@/member-frame/data/gifts';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius } from '@/theme/tokens';

interface GiftCardProps {
  gift: CommunityGift;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * The label names the unit, since the visible price is just a gem and a number. A gift for 50 is
 * read as its name and "50 diamonds".
 */
export function GiftCard({ gift, onPress, style }: GiftCardProps) {
  const { name, image, diamondCost } = gift;
  // The pressed style comes last, so its opacity also wins over one from the parent. A gift icon
  // replaces the picture when that can't be shown.
  return (
    <Pressable
      role="button"
      aria-label={`${name}, ${diamondCost} diamonds`}
      onPress={onPress}
      style={({ pressed }) => [styles.card, style, pressed && styles.pressed]}
    >
      <Picture
        source={mediaSource(image)}
        style={styles.picture}
        fallback={<Icon name="gift" size={32} color={c.green} />}
      />
      <View style={styles.words}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        <View style={styles.cost}>
          <Gem size={14} />
          <Text style={styles.diamonds}>{diamondCost}</Text>
        </View>
      </View>
    </Pressable>
  );
}

/**
 * The picture's height follows from its width: 140 wide gives 100 high. If the parent stretches
 * the card, `words` fills the rest, and `space-between` keeps the price at the bottom whether the
 * name has one line or two.
 */
const styles = StyleSheet.create({
  card: {
    overflow: 'hidden',
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: radius.md,
    backgroundColor: c.card,
  },
  pressed: { opacity: 0.8 },
  picture: { width: '100%', aspectRatio: 1.4, backgroundColor: c.greenSoft },
  words: { flex: 1, justifyContent: 'space-between', gap: 4, padding: 10 },
  name: { fontSize: 14, lineHeight: 18, fontWeight: '600', color: c.text },
  cost: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  diamonds: { fontSize: 15, fontWeight: '800', color: c.green },
});
