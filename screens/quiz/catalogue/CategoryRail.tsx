/*
 * Draws the quiz categories as a strip of tiles, each with an icon, a name and a quiz count. It
 * holds no state: the parent passes `selectedKey`, and a press hands the tile's key back through
 * `onChoose`, so the highlight moves when the parent renders again with the new key.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { pressedState } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { CategoryChoice } from './filters';
import { TitledStrip } from './TitledStrip';

interface CategoryRailProps {
  categories: readonly CategoryChoice[];
  /**
   * Compared with each choice's `key`. If none matches, no tile is highlighted.
   */
  selectedKey: string;
  /**
   * Also called when the chosen tile is pressed again, with the same key.
   */
  onChoose: (key: string) => void;
}

export function CategoryRail({ categories, selectedKey, onChoose }: CategoryRailProps) {
  return (
    <TitledStrip title="Categories" hint="Pick one →">
      {categories.map(({ key, name, icon, count }) => (
        <Pressable
          key={key}
          role="button"
          {...pressedState(key === selectedKey)}
          onPress={() => onChoose(key)}
          style={[styles.tile, key === selectedKey && styles.chosen]}
        >
          <Text style={styles.icon}>{icon}</Text>
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.count}>{pluralize(count, 'quiz', 'quizzes')}</Text>
        </Pressable>
      ))}
    </TitledStrip>
  );
}

/**
 * `chosen` must follow `tile` in the style array, so that its border and background colours win.
 */
const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    minWidth: 92,
    maxWidth: 150,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.greenBorder, backgroundColor: colors.greenBg },
  icon: { fontSize: 24 },
  name: { marginTop: 4, fontSize: 14, fontWeight: '700', color: colors.text1 },
  count: { marginTop: 2, fontSize: 12, color: colors.text2 },
});
