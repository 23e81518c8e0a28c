import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit/Card';
import { FitText } from '@/platform/FitText';
import { colors } from '@/theme/colors';

export interface FigureProps {
  label: string;
  value: string | number;
  /** Shown under the value, in small type. */
  note?: string;
  /** The colour of the value. */
  color?: string;
  /** The font size of the value, for long sums. */
  size?: number;
  /** Tints the card. */
  tone?: 'good' | 'warn';
}

/** A card with one figure. Use several in a `Row`. */
export function Figure(props: FigureProps) {
  const { label, value, note, color = colors.text1, size = 22, tone } = props;
  return (
    <Card tone={tone} style={styles.card}>
      <View accessible aria-label={[`${label}: ${value}`, note].filter(Boolean).join(', ')}>
        <Text style={styles.label}>{label}</Text>
        <FitText size={size} style={[styles.value, { color }]}>
          {value}
        </FitText>
        {note && <Text style={styles.note}>{note}</Text>}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, flexShrink: 1, flexBasis: 130, marginBottom: 0 },
  label: { fontSize: 12, fontWeight: '600', color: colors.text2 },
  value: { marginTop: 2, fontWeight: '800' },
  note: { marginTop: 2, fontSize: 12, lineHeight: 16, color: colors.text3 },
});
