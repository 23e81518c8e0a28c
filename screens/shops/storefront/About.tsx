/*
 * Builds the "About" part of a shop's page from a loaded merchant: the description, a card with
 * what has been checked, the business details and the reviews. It loads nothing here itself; the
 * reviews get the shop's id and name, and `onChanged` is handed on to them so that the page learns
 * of a new review.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Merchant } from '@/member-frame/data/merchants';
import { Card, Section } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon, type IconName } from '@/platform/Icon';
import { checkedDateOf, spacedPhone } from '@/screens/shops/parts/shop';
import { MerchantReviews } from '@/screens/shops/reviews/Reviews';
import { c, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';

interface AboutProps {
  /**
   * The source for everything here but the reviews. Missing details lead to a replacement text or
   * to a line that is left out.
   */
  merchant: Merchant;
  /** Called after the member has reviewed the shop. */
  onChanged: () => void;
}

export function About({ merchant, onChanged }: AboutProps) {
  // An online-only shop gets no "Location" row at all, whereas a missing address in another shop
  // is shown as "Not listed".
  const { id, name, about, hours, phone, addressText, isOnlineOnly } = merchant;
  // Without a date the "Checked" line is left out. The verification claim doesn't depend on it and
  // can appear alone.
  const checkedDate = checkedDateOf(merchant);
  return (
    <>
      <Section title={`About ${name}`}>
        <Text style={[type.body, styles.text]}>
          {withoutGaps(about) || 'This merchant has not added a description yet.'}
        </Text>
      </Section>
      <Card tone="good">
        {checkedDate && (
          <View style={styles.line}>
            <Icon name="checkmark-circle" size={18} color={c.green} />
            <Text style={type.body}>Checked {checkedDate}</Text>
          </View>
        )}
        <View style={styles.line}>
          <Gem size={16} />
          <Text style={type.body}>Accepts diamonds</Text>
        </View>
        {merchant.verificationClaim && (
          <Text style={[type.small, styles.text]}>{merchant.verificationClaim}.</Text>
        )}
      </Card>
      <Card>
        <Text style={type.h3}>Business details</Text>
        <Detail icon="time-outline" label="Hours" value={hours} />
        {!isOnlineOnly && <Detail icon="location-outline" label="Location" value={addressText} />}
        <Detail icon="call-outline" label="Phone" value={phone && spacedPhone(phone)} last />
      </Card>
      <MerchantReviews merchantId={id} merchantName={name} onChanged={onChanged} />
    </>
  );
}

interface DetailProps {
  icon: IconName;
  label: string;
  /**
   * Leave this undefined if the detail is unknown.
   */
  value?: string;
  /**
   * Set for the bottom row, which needs no dividing line below it.
   */
  last?: boolean;
}

/**
 * The default value replaces only undefined, which is why the phone number is formatted only if
 * there is one. The value is selectable so that a member can copy a number or an address.
 */
function Detail({ icon, label, value = 'Not listed', last }: DetailProps) {
  return (
    <View style={[styles.detail, last && styles.last]}>
      <Icon name={icon} size={18} color={c.muted} />
      <Text style={styles.label}>{label}</Text>
      <Text selectable style={styles.value}>
        {value}
      </Text>
    </View>
  );
}

/**
 * The fixed width of `label` lines up the values of the rows. `last` comes after `detail` in the
 * style array, so its border and padding win.
 */
const styles = StyleSheet.create({
  text: { lineHeight: 20 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 26 },
  detail: {
    flexDirection: 'row',
    gap: 8,
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  last: { borderBottomWidth: 0, paddingBottom: space.xs },
  label: { width: 66, fontSize: 14, color: c.muted },
  value: { flex: 1, fontSize: 14, fontWeight: '600', color: c.text },
});
