/*
 * Offers the lengths of the sleep timer as a row of chips and reports the chosen one.
 */
import { StyleSheet, View } from 'react-native';
import { Chip } from '@/member-frame/kit';
import { space } from '@/theme/tokens';

/**
 * 0 is the choice "Off". It equals the `minutes` of a timer that is off, so that chip is then
 * selected.
 */
const SLEEP_MINUTES = [0, 5, 10, 15, 30];

interface SleepRowProps {
  minutes: number;
  onChoose: (minutes: number) => void;
}

export function SleepRow({ minutes, onChoose }: SleepRowProps) {
  return (
    <View style={styles.row}>
      {SLEEP_MINUTES.map((choice) => (
        <Chip
          key={choice}
          label={choice ? `${choice}m` : 'Off'}
          accessibilityLabel={choice ? `Stop after ${choice} minutes` : 'Sleep timer off'}
          selected={choice === minutes}
          onPress={() => onChoose(choice)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', marginTop: space.md },
});
