/*
 * Shows the time left until a given moment in boxes, and tells the caller when it is over.
 * `useCountdown` supplies the seconds, which are split into units here. `timeIn` makes the moment
 * to pass as `endsAt` from a number of seconds, so that later renders measure against a fixed end
 * instead of a stale remainder.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Row } from '@/member-frame/kit';
import { useCountdown } from '@/member-frame/kit/useCountdown';
import { colors, mintType } from '@/theme/colors';
import { twoDigits } from '@/utils/dates';
import { serverNow } from '@/utils/time';

interface CountdownProps {
  label: string;
  /** Undefined if there is nothing to count down to. */
  endsAt: number | undefined;
  onEnd: () => void;
  /**
   * Without it, hours aren't cut off at 24: 108,000 seconds show as 30 HRS.
   */
  withDays?: boolean;
}

/** Renders every second, so that the page doesn't have to. */
export function Countdown({ label, endsAt, onEnd, withDays }: CountdownProps) {
  const left = useCountdown(endsAt, onEnd);
  const hours = Math.floor(left / 3_600);
  // With days, 90,061 seconds give 1 day, 25 % 24 = 1 hour, 61 / 60 rounded down = 1 minute, and 1
  // second. Without days, the hours box shows 25.
  const boxes = [
    ...(withDays ? [[Math.floor(left / 86_400), 'DAYS'] as const] : []),
    [withDays ? hours % 24 : hours, 'HRS'] as const,
    [Math.floor((left % 3_600) / 60), 'MIN'] as const,
    [left % 60, 'SEC'] as const,
  ];
  // Read out as one element, with the plain numbers instead of the two-digit ones in the boxes.
  return (
    <View accessible aria-label={`${label}: ${boxes.map((box) => box.join(' ')).join(', ')}`}>
      <Text style={styles.label}>{label.toUpperCase()}</Text>
      <Row style={styles.boxes}>
        {boxes.map(([value, unit]) => (
          <View key={unit} style={styles.box}>
            <Text maxFontSizeMultiplier={1.2} style={styles.value}>
              {twoDigits(value)}
            </Text>
            <Text maxFontSizeMultiplier={1.2} style={styles.unit}>
              {unit}
            </Text>
          </View>
        ))}
      </Row>
    </View>
  );
}

/** Returns the time in this many seconds. Undefined if none are left. */
export const timeIn = (seconds: number): number | undefined =>
  seconds > 0 ? serverNow() + seconds * 1000 : undefined;

const styles = StyleSheet.create({
  label: { fontSize: 12, fontWeight: '700', textAlign: 'center', color: colors.text2 },
  boxes: { justifyContent: 'center', gap: 8, marginTop: 8 },
  box: {
    minWidth: 54,
    paddingVertical: 8,
    paddingHorizontal: 6,
    alignItems: 'center',
    borderRadius: 10,
    backgroundColor: colors.bg3,
  },
  value: mintType.h1,
  unit: { fontSize: 11, fontWeight: '700', color: colors.text3 },
});
