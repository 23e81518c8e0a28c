import { StyleSheet, Text, View } from 'react-native';
import { colors } from '../../../theme/colors';

const GOOD = 70;

export function Ring({ score, total, percent }: { score: number; total: number; percent: number }) {
  const color = percent >= GOOD ? colors.green : colors.orange;
  return (
    <View
      accessible
      aria-label={`${score} of ${total} right, ${percent}%`}
      style={[styles.ring, { borderColor: color }]}
    >
      <Text allowFontScaling={false} style={styles.score}>{`${score}/${total}`}</Text>
      <Text allowFontScaling={false} style={styles.percent}>{`${percent}%`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  ring: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 148,
    height: 148,
    marginTop: 16,
    borderWidth: 10,
    borderRadius: 74,
    backgroundColor: colors.bg1,
  },
  score: { fontSize: 34, fontWeight: '800', color: colors.text1 },
  percent: { fontSize: 16, fontWeight: '700', color: colors.text2 },
});
