/*
 * Draws a merchant in the staff list as a card with its photo, details, status and number of
 * listings. Two buttons lead on from it, one to the merchant's page and one to its listings. The
 * card itself can't be pressed, so navigation goes through these buttons.
 */
import { StyleSheet, Text, View } from 'react-native';
import { merchantLook } from '@/member-frame/cards/shopStates';
import { Button, Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import type { MerchantRow as Row } from '@/screens/staff/calls';
import { Thumb } from '@/screens/staff/kit/Thumb';
import { c, space, type } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

/**
 * The imported type is renamed to `Row` because the component below is called `MerchantRow` too.
 */
interface MerchantRowProps {
  merchant: Row;
  onNavigate: Navigate;
}

/**
 * An empty category or address leaves out its whole line, including the location icon. A merchant
 * in `pending_review` gets a primary button called “Review”, so that waiting work stands out in
 * the list. The button opens the same page in every state.
 */
export function MerchantRow({ merchant, onNavigate }: MerchantRowProps) {
  const { id, name, category, addressText, state, statusLabel, listingCount } = merchant;
  return (
    <Card>
      <View style={styles.top}>
        <Thumb photoUrl={merchant.photoUrl} />
        <View style={styles.words}>
          <Text numberOfLines={1} style={type.h3}>
            {name}
          </Text>
          {category !== '' && (
            <Text numberOfLines={1} style={type.small}>
              {category}
            </Text>
          )}
          {addressText !== '' && (
            <View style={styles.place}>
              <Icon name="location-outline" size={14} color={c.muted} />
              <Text numberOfLines={2} style={[type.small, styles.address]}>
                {addressText}
              </Text>
            </View>
          )}
          <View style={styles.state}>
            <StatusPill {...merchantLook(state)} label={statusLabel} />
            <Text style={type.small}>{pluralize(listingCount, 'listing')}</Text>
          </View>
        </View>
      </View>
      <View style={styles.buttons}>
        <Button
          title={state === 'pending_review' ? 'Review' : 'Manage'}
          accessibilityLabel={`Manage ${name}`}
          variant={state === 'pending_review' ? 'primary' : 'secondary'}
          onPress={() => onNavigate('admin-merchant', { merchantId: id })}
          style={styles.button}
        />
        <Button
          title="Listings"
          icon="list-outline"
          accessibilityLabel={`${name} listings`}
          variant="secondary"
          onPress={() => onNavigate('admin-listings', { merchantId: id, merchantName: name })}
          style={styles.button}
        />
      </View>
    </Card>
  );
}

/**
 * `words` takes the width beside the photo, which gives the name and category a limit at which to
 * be cut to one line. `address` does the same next to the location icon, so that a long address
 * wraps instead of running past the card. The status and the listing count may wrap onto two
 * lines, and the two buttons share the width equally.
 */
const styles = StyleSheet.create({
  top: { flexDirection: 'row', gap: 12 },
  words: { flex: 1, gap: 3 },
  place: { flexDirection: 'row', gap: 3 },
  address: { flex: 1 },
  state: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8, marginTop: 4 },
  buttons: { flexDirection: 'row', gap: space.sm, marginTop: 12 },
  button: { flex: 1 },
});
