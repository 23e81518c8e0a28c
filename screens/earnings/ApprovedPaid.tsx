/*
 * Shows a fixed list of paid jobs below a banner with their total. Each payment becomes a card
 * with its title, amount, date and a receipt button, which opens an alert quoting the payment's
 * reference. Nothing is loaded or stored, and the back action is handed straight to SamplePage.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';
import { SamplePage } from './sample/SamplePage';

/**
 * Each entry is title, amount, date and reference, in the order the screen unpacks them. The
 * reference is also the card's React key and must be unique. Amounts are ready-made text, so the
 * banner's total is typed separately and has to be kept in step: 3,200 + 1,100 + 800 + 1,400 +
 * 2,600 + 1,200 = 10,300.
 */
const PAYMENTS = [
  ['Brand Identity Package', '$ 3,200', '24 Jun 2026', 'BV-TXN-00421'],
  ['Data Annotation Batch #7', '$ 1,100', '24 Jun 2026', 'BV-TXN-00419'],
  ['SEO Blog Article — 800 words', '$ 800', '22 Jun 2026', 'BV-TXN-00408'],
  ['Voiceover Script Recording', '$ 1,400', '19 Jun 2026', 'BV-TXN-00391'],
  ['UI Wireframes — Mobile App', '$ 2,600', '15 Jun 2026', 'BV-TXN-00374'],
  ['Social Media Pack — 5 posts', '$ 1,200', '10 Jun 2026', 'BV-TXN-00355'],
] as const;

const RECEIPT_NOTE = 'Receipts will open in your browser in a future update.';

/**
 * The receipt buttons share one visible title, so each gets an accessibility label naming its
 * payment.
 */
export default function ApprovedPaidScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  return (
    <SamplePage title="Approved & Paid" backLabel="‹ Back" onBack={onBack}>
      <Card tone="good" style={styles.banner}>
        <Text aria-hidden allowFontScaling={false} style={styles.sign}>
          ✅
        </Text>
        <View style={styles.words}>
          <Text style={styles.total}>$ 10,300 earned</Text>
          <Text style={styles.small}>All payments disbursed to your wallet</Text>
        </View>
      </Card>
      {PAYMENTS.map(([title, amount, date, ref]) => (
        <Card key={ref}>
          <Row style={styles.line}>
            <Text numberOfLines={2} style={styles.title}>
              {title}
            </Text>
            <Text style={styles.amount}>{amount}</Text>
          </Row>
          <Row style={styles.line}>
            <Text style={styles.small}>{date}</Text>
            <Button
              title="Receipt ›"
              variant="secondary"
              accessibilityLabel={`Receipt for ${title}`}
              onPress={() => bvAlert('Receipt', `Reference: ${ref}\n\n${RECEIPT_NOTE}`)}
            />
          </Row>
        </Card>
      ))}
    </SamplePage>
  );
}

/**
 * The flex: 1 on title lets a long name wrap within its two lines without pushing the amount off
 * the row.
 */
const styles = StyleSheet.create({
  banner: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  sign: { fontSize: 28 },
  words: { flex: 1 },
  total: { fontSize: 20, fontWeight: '800', color: colors.greenVal },
  small: mintType.small,
  line: { justifyContent: 'space-between', gap: 10, marginBottom: 4 },
  title: { flex: 1, fontSize: 15, lineHeight: 20, fontWeight: '700', color: colors.text1 },
  amount: { fontSize: 16, fontWeight: '800', color: colors.goldVal },
});
