/*
 * Shows how the member's diamonds divide into earned, bonus and redeemed, in three columns of
 * equal width. The wallet has to be loaded before this renders, but the redeemed total may arrive
 * later and shows a dash until then. A further line about archived diamonds appears only when
 * there are some. `Buckets` decides on values, notes and colours, and `Bucket` only lays them out.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { DiamondBalance } from '@/member-frame/data/diamonds';
import { Card } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Icon, type IconName } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import { shortDate } from '@/utils/dates';
import { serverTime } from '@/utils/time';

interface BucketsProps {
  wallet: DiamondBalance;
  /** Undefined until it has loaded. */
  diamondsSpent: number | undefined;
}

export function Buckets({ wallet, diamondsSpent }: BucketsProps) {
  const { earned, promo, promoExpiresAt, archived } = wallet;
  // May be NaN when there is no readable expiry time, which is why it is tested before it is
  // formatted.
  const expiresAt = serverTime(promoExpiresAt);
  // Both conditions must hold for a date to appear. With `promo` at 0 the note is "None" even if
  // the wallet still carries an expiry time, so no deadline is shown for diamonds that are not
  // there.
  const expiry = promo > 0 && !Number.isNaN(expiresAt) ? `Expires ${shortDate(expiresAt)}` : 'None';
  return (
    <Card>
      <View style={styles.row}>
        <Bucket
          icon="trophy-outline"
          label="Earned"
          value={earned}
          color={c.greenDark}
          note="Never expires"
        />
        <View style={styles.rule} />
        <Bucket
          icon="gift-outline"
          label="Bonus"
          value={promo}
          color={promo > 0 ? c.goldDark : c.muted}
          note={expiry}
        />
        <View style={styles.rule} />
        <Bucket
          icon="pricetag-outline"
          label="Redeemed"
          value={diamondsSpent}
          color={c.muted}
          note="All time"
        />
      </View>
      {archived > 0 && (
        <View style={styles.archived}>
          <Icon name="archive-outline" size={20} color={c.muted} />
          <View style={styles.words}>
            <Text style={styles.strong}>{`${formatCount(archived)} archived`}</Text>
            <Text style={type.small}>
              Diamonds you were sent but never used. Still yours to see, no longer spendable.
            </Text>
          </View>
        </View>
      )}
    </Card>
  );
}

interface BucketProps {
  icon: IconName;
  label: string;
  /**
   * Undefined means not known yet, which differs from 0.
   */
  value: number | undefined;
  note: string;
  /** The colour of the note. */
  color: string;
}

/**
 * The column is one element to a screen reader, so the label joins all three texts: "Earned: 120.
 * Never expires". `color` reaches only the note, as the icon is always green.
 */
function Bucket({ icon, label, value, color, note }: BucketProps) {
  // Compares with undefined instead of testing for truth, because 0 is a real amount and must not
  // turn into a dash.
  const amount = value === undefined ? '—' : formatCount(value);
  return (
    <View accessible aria-label={`${label}: ${amount}. ${note}`} style={styles.bucket}>
      <Disc size={38} style={styles.disc}>
        <Icon name={icon} size={18} color={c.green} />
      </Disc>
      <Text style={styles.value}>{amount}</Text>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.note, { color }]}>{note}</Text>
    </View>
  );
}

/**
 * `rule` sets only a width. Its height comes from the row, which stretches its children by
 * default, so aligning the row's items otherwise would make the dividers vanish.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  bucket: { flex: 1, alignItems: 'center', gap: 2, paddingHorizontal: 4 },
  rule: { width: StyleSheet.hairlineWidth, backgroundColor: c.border },
  disc: { marginBottom: 4 },
  value: { fontSize: 20, fontWeight: '800', color: c.text },
  label: { fontSize: 13, fontWeight: '600', color: c.textSoft },
  note: { fontSize: 12, lineHeight: 15, textAlign: 'center' },
  archived: {
    flexDirection: 'row',
    gap: 10,
    marginTop: 14,
    paddingTop: 12,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
  words: { flex: 1, gap: 2 },
  strong: { fontSize: 14, fontWeight: '700', color: c.text },
});
