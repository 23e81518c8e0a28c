/*
 * Shows staff a merchant's contact details as read-only rows. The email and owner rows are left
 * out when their texts are empty, while a missing address shows as a dash.
 */
import { StyleSheet, View } from 'react-native';
import { openDirections } from '@/member-frame/cards/order/PickupCard';
import { Card, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { ValueRow } from '@/member-frame/kit/ListRow';
import type { AdminMerchantRecord } from '@/screens/staff/calls';

export function Settings({ merchant }: { merchant: AdminMerchantRecord }) {
  // Both coordinates are compared with undefined instead of being tested for truth, because 0 is a
  // valid coordinate. A shop on the equator, with latitude 0, still gets its map link.
  const { phone, email, addressText, latitude, longitude, owner } = merchant;
  return (
    <Section title="Business settings">
      <Card style={styles.card}>
        <ValueRow label="Business phone" value={phone} />
        {email !== '' && <ValueRow label="Email" value={email} />}
        <ValueRow label="Location" value={addressText || '—'} />
        {latitude !== undefined && longitude !== undefined && (
          <View style={styles.link}>
            <TextLink title="View on map" onPress={() => openDirections({ merchant })} />
          </View>
        )}
        {owner.name !== '' && <ValueRow label="Owner" value={`${owner.name} · ${owner.phone}`} />}
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  card: { marginBottom: 0 },
  link: { alignItems: 'flex-end', marginTop: -8, marginRight: -8 },
});
