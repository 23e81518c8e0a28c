/*
 * Lets a new member choose favourite categories on coloured tiles and saves the choice. The chosen
 * names are held in one array, which decides the ticks, the count on the button and the text that
 * is sent. `useSave` gets `onNext` as its follow-up, so this screen does not call it directly.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { StepPage, type StepProps } from '@/screens/onboarding/steps/StepPage';
import { useSave } from '@/screens/onboarding/steps/useSave';
import { colors } from '@/theme/colors';
import { toggleItem } from '@/utils/toggleItem';

/**
 * The name is the label, the React key and the value that is saved. Renaming one changes what is
 * sent, and a comma inside a name would break the joined list.
 */
const INTERESTS = [
  ['General', colors.btnBg],
  ['Food & Drinks', colors.orange],
  ['Cars & Vehicles', colors.blueVal],
  ['Fashion & Style', colors.red],
  ['Science', colors.cyan],
  ['Music', colors.greenDark],
] as const;

/**
 * Chosen at the start, so the button first reads "Continue · 4 picked". These must match the names
 * above letter for letter, or a default would be counted and saved with no tile to untick it.
 */
const DEFAULTS: readonly string[] = ['General', 'Food & Drinks', 'Fashion & Style', 'Music'];

export function PickInterestsScreen({ onNext, onSkip }: Omit<StepProps, 'onBack'>) {
  // The array is sent joined by commas, such as "General,Music". Nothing demands a minimum, so
  // with no tile chosen the text is empty.
  const [interests, setInterests] = useState(DEFAULTS);
  const { isSaving, save } = useSave(onNext);
  return (
    <StepPage
      label="Step 9 of 9"
      progress={75}
      title="What do you love?"
      hint="Pick a few categories to personalise your feed."
      onSkip={onSkip}
      buttonText={`Continue · ${interests.length} picked`}
      isSaving={isSaving}
      onContinue={() => save({ preferred_categories: interests.join(',') })}
    >
      <View style={styles.tiles}>
        {INTERESTS.map(([name, color]) => {
          // Read for each tile on every render. The press handler instead works from the previous
          // array, so two quick taps do not overwrite each other.
          const isChosen = interests.includes(name);
          return (
            <Pressable
              key={name}
              role="checkbox"
              aria-label={name}
              aria-checked={isChosen}
              style={[styles.tile, { backgroundColor: color }, isChosen && styles.picked]}
              onPress={() => setInterests((previous) => toggleItem(previous, name))}
            >
              {isChosen && (
                <Disc size={22} background={colors.mint} style={styles.badge}>
                  <Text allowFontScaling={false} style={styles.tick}>
                    ✓
                  </Text>
                </Disc>
              )}
              <Text style={styles.name}>{name}</Text>
            </Pressable>
          );
        })}
      </View>
    </StepPage>
  );
}

/**
 * Tiles take 48% each, so two fit in a row and the remaining 4% becomes the gap. The transparent
 * border reserves its 2 points, so a tile's content does not shift when the border turns green.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 12 },
  tile: {
    width: '48%',
    minHeight: 78,
    marginTop: 4,
    padding: 12,
    // Leaves room for the tick above.
    paddingTop: 32,
    justifyContent: 'flex-end',
    borderWidth: 2,
    borderColor: 'transparent',
    borderRadius: 16,
  },
  picked: { borderColor: colors.green },
  badge: { position: 'absolute', top: 8, right: 8 },
  tick: { fontSize: 13, fontWeight: '800', color: colors.text1 },
  name: { fontSize: 15, fontWeight: '700', color: colors.btnInk },
});
