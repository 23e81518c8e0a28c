/*
 * Draws the brand mark and a fixed-width side panel that lists the advantages of an account. The
 * wordmark can also be used without the panel, while the panel places it above its own text. The
 * points come from a constant table, so a new advantage needs only a new row there.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';

/**
 * Each row is icon, title and text, in the order shown. The title is also the React key, so two
 * rows must not share one.
 */
const POINTS: readonly (readonly [icon: IconName, title: string, text: string])[] = [
  [
    'checkmark',
    'Prove it once',
    'A badge assessment is 40 questions at 80%. Pass it and the paid tiers open.',
  ],
  [
    'card-outline',
    'Funded before you apply',
    'Escrow is paid up front. You can see the money exists.',
  ],
  ['time-outline', '72-hour approval clock', 'Client silence cannot cost you your pay.'],
  ['play', 'Practice for free', 'New accounts get 3,000 Silver — three tests, no cash at risk.'],
];

/**
 * The name is built from a letter in a disc and two coloured pieces of text. `accessible` with a
 * label joins them into one element, so a screen reader says the name once instead of reading the
 * fragments.
 */
export function Wordmark() {
  return (
    <View accessible aria-label="Brivano" style={styles.brand}>
      <Disc size={32} radius={9} background={colors.btnBg}>
        <Text style={styles.letter}>B</Text>
      </Disc>
      <Text style={styles.name}>
        Bri<Text style={styles.green}>vano</Text>
      </Text>
    </View>
  );
}

/** The advantages of an account, next to the form in a wide window. */
export function BrandPanel() {
  // The flexible gap before the last card takes up spare height, which pushes the card to the
  // bottom of a tall window. When the content is higher than the window, the gap keeps its 24
  // points and the panel scrolls.
  return (
    <ScrollView style={styles.panel} contentContainerStyle={styles.content}>
      <Wordmark />
      <Text style={styles.title}>Tests, Tasks, Earn</Text>
      <Text style={styles.line}>
        100% skill. 0% luck. Prove what you know, take on paid work, and get paid from funded
        escrow.
      </Text>
      {POINTS.map(([icon, title, text]) => (
        <View key={title} style={styles.point}>
          <Disc size={40} radius={11} background={colors.greenBg}>
            <Icon name={icon} size={20} color={colors.greenVal} />
          </Disc>
          <View style={styles.words}>
            <Text style={styles.pointTitle}>{title}</Text>
            <Text style={styles.pointLine}>{text}</Text>
          </View>
        </View>
      ))}
      <View style={styles.gap} />
      <View style={styles.card}>
        <Text style={styles.label}>SIGNING UP</Text>
        <Text style={styles.pointLine}>
          Open worldwide. One account per person, verified against government ID before your first
          payout — the name on your account has to match it exactly.
        </Text>
      </View>
    </ScrollView>
  );
}

/**
 * A ScrollView grows by default, so `flexGrow: 0` is what holds the panel at 460 next to a
 * flexible neighbour. `flexGrow: 1` on the content makes it at least as high as the panel, and
 * without that the gap would have no spare height to fill.
 */
const styles = StyleSheet.create({
  brand: { flexDirection: 'row', alignItems: 'center', gap: 9 },
  letter: { fontSize: 18, fontWeight: '800', color: colors.btnInk },
  name: { fontSize: 21, fontWeight: '800', color: colors.text1 },
  green: { color: colors.greenVal },
  panel: { flexGrow: 0, width: 460, backgroundColor: colors.bg3 },
  content: { flexGrow: 1, padding: 36 },
  title: { marginTop: 36, fontSize: 32, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 10, fontSize: 16, lineHeight: 24, color: colors.text2 },
  point: { flexDirection: 'row', gap: 14, marginTop: 22 },
  words: { flex: 1 },
  pointTitle: mintType.name,
  pointLine: { ...mintType.body, marginTop: 2 },
  gap: { flex: 1, minHeight: 24 },
  card: { padding: 16, borderRadius: 14, backgroundColor: colors.bg1 },
  label: { fontSize: 12, fontWeight: '800', letterSpacing: 1, color: colors.greenVal },
});
