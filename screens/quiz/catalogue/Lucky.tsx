/*
 * Draws a promotional card with a row of level chips and a play button. The chips come from LEVELS
 * in QuizCard, so a level added there shows up here too, while starting the round is left to the
 * parent's `onPlay`.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Chip, Heading } from '@/member-frame/kit';
import { colors } from '@/theme/colors';
import { LEVELS, type Level } from './QuizCard';

/** Opens a free round in a random category. */
export function Lucky({ onPlay }: { onPlay: () => void }) {
  // One chip is selected at a time. The choice lives in this card, so it is medium again after a
  // remount.
  const [selectedLevel, setSelectedLevel] = useState<Level>('medium');
  // `Object.keys` is typed as plain strings, hence the cast. The chips follow the order in which
  // LEVELS is written.
  return (
    <Card tone="good">
      <Text style={styles.tag}>SOLO PLAY</Text>
      <Heading style={styles.title}>Feeling Lucky?</Heading>
      <Text style={styles.text}>Random questions · win Silver, no cash risk</Text>
      <View style={styles.levels}>
        {(Object.keys(LEVELS) as Level[]).map((level) => (
          <Chip
            key={level}
            label={LEVELS[level].name}
            selected={level === selectedLevel}
            onPress={() => setSelectedLevel(level)}
          />
        ))}
      </View>
      <Button title="🎲 Surprise me — Play ⚡" onPress={onPlay} />
    </Card>
  );
}

const styles = StyleSheet.create({
  tag: { fontSize: 12, fontWeight: '800', letterSpacing: 1, color: colors.greenVal },
  title: { marginTop: 2, fontSize: 20, fontWeight: '800', color: colors.text1 },
  text: { marginTop: 2, marginBottom: 10, fontSize: 14, color: colors.text2 },
  levels: { flexDirection: 'row' },
});
