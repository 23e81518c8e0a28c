/*
 * Summarises the handover of an order: the shop first, then the place, time, contact and note.
 * `PickupCard` hands these details to `Detail`, which drops empty texts, so missing facts leave no
 * gaps. Delivery changes the icon and the wording, adds the destination from `placeOf` and removes
 * the directions link. For a pickup, that link leads to `openDirections`, which is also exported
 * and checks the position itself before it opens a map.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Order } from '@/member-frame/data/orders';
import { Card } from '@/member-frame/kit/Card';
import { Disc } from '@/member-frame/kit/Disc';
import { openOutside } from '@/member-frame/kit/openOutside';
import { Icon, type IconName } from '@/platform/Icon';
import { MAPS_SEARCH } from '@/platform/settings';
import { Touch } from '@/platform/Touch';
import { c, space, type } from '@/theme/tokens';
import { localPhone } from '@/utils/phone';

type Handover = Pick<Order, 'merchant' | 'fulfilment'>;

interface PickupCardProps {
  order: Handover;
  /**
   * Without this function there is no 'Edit' link, and the card is only for reading.
   */
  onEdit?: () => void;
}

/** Shows where and when the order is handed over, and to whom. */
export function PickupCard({ order, onEdit }: PickupCardProps) {
  const { merchant, fulfilment } = order;
  // The phone number is shown only next to a name: an empty `contactName` hides the whole row,
  // even if there is a number.
  const { label, contactName, contactPhone, note } = fulfilment;
  // Any mode other than 'delivery' is shown as a pickup.
  const isDelivery = fulfilment.mode === 'delivery';
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Disc size={38}>
          <Icon
            name={isDelivery ? 'bicycle-outline' : 'storefront-outline'}
            size={20}
            color={c.green}
          />
        </Disc>
        <View style={styles.words}>
          <View style={styles.line}>
            <Text numberOfLines={2} style={styles.title}>
              {`${isDelivery ? 'Delivery from' : 'Pickup at'} ${merchant.name}`}
            </Text>
            {merchant.verified && <Icon name="checkmark-circle" size={15} color={c.green} />}
          </View>
          {merchant.addressText !== '' && (
            <Text numberOfLines={2} style={type.small}>
              {merchant.addressText}
            </Text>
          )}
        </View>
        {onEdit && (
          <Touch
            role="button"
            aria-label={isDelivery ? 'Edit delivery details' : 'Edit pickup details'}
            hitSlop={12}
            onPress={onEdit}
          >
            <Text style={styles.link}>Edit</Text>
          </Touch>
        )}
      </View>
      {isDelivery && <Detail icon="location-outline" text={placeOf(fulfilment)} />}
      <Detail icon="time-outline" text={label} strong />
      <Detail
        icon="person-outline"
        text={contactName && [contactName, localPhone(contactPhone)].filter(Boolean).join(' · ')}
      />
      <Detail icon="chatbubble-outline" text={note} />
      {!isDelivery && merchant.latitude !== undefined && (
        <Touch
          role="link"
          aria-label="Directions"
          hitSlop={8}
          onPress={() => openDirections(order)}
          style={styles.detail}
        >
          <Icon name="navigate-outline" size={16} color={c.green} />
          <Text style={styles.link}>Directions</Text>
        </Touch>
      )}
    </Card>
  );
}

interface DetailProps {
  icon: IconName;
  text: string;
  strong?: boolean;
}

function Detail({ icon, text, strong }: DetailProps) {
  if (text === '') return null;
  return (
    <View style={styles.detail}>
      <Icon name={icon} size={16} color={c.muted} />
      <Text style={[type.small, styles.text, strong && styles.strong]}>{text}</Text>
    </View>
  );
}

/**
 * Joins what is known of the destination: the area 'CBD' and a distance of 2.4 give 'CBD · 2.4
 * km'. A distance means nothing without a place, so if address and area are both empty the result
 * is empty and the row disappears. A distance of 0 is left out as well.
 */
function placeOf({ address, area, distanceKm }: Order['fulfilment']): string {
  const place = [address, area].filter(Boolean).join(', ');
  return place && distanceKm ? `${place} · ${distanceKm} km` : place;
}

/**
 * Only the coordinates are required, so `openDirections` can be called without a complete order.
 */
type MerchantPosition = Pick<Order['merchant'], 'latitude' | 'longitude'>;

/** Shows the shop on a map, if its position is known. */
export function openDirections({ merchant }: { merchant: MerchantPosition }): void {
  const position = [merchant.latitude, merchant.longitude];
  // `Number.isFinite` doesn't convert its argument, so undefined and numbers written as text both
  // fail, and no map opens unless both values are real numbers. This also keeps other text out of
  // the address. The template joins the array with a comma: [-1.28, 36.8] becomes
  // 'query=-1.28,36.8'.
  if (position.every(Number.isFinite)) void openOutside(`${MAPS_SEARCH}?api=1&query=${position}`);
}

const styles = StyleSheet.create({
  card: { gap: space.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  title: { flexShrink: 1, fontSize: 15, fontWeight: '700', color: c.text },
  link: { fontSize: 14, fontWeight: '700', color: c.green },
  detail: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  text: { flex: 1 },
  strong: { fontWeight: '700', color: c.text },
});
