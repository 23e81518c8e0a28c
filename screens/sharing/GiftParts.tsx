/*
 * Draws the parts of the page on which a member sends a gift: the chosen gift, short information
 * cards and the order summary. The parts hold no state and make no changes, so they follow
 * whatever gift, quantity and recipient the page passes in. The large card and the small summary
 * row share one picture component, which keeps their fallback the same at both sizes.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import type { CommunityGift } from '@/member-frame/data/gifts';
import { Card, Heading } from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon, type IconName } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import type { Recipient } from './recipient';

/** Shows the chosen gift with its picture and price. */
export function ChosenGift({ gift }: { gift: CommunityGift }) {
  // The description uses a ternary because && would hand an empty string on to the Card, and React
  // Native accepts text only inside a Text.
  return (
    <Card style={styles.gift}>
      <GiftPicture gift={gift} size={130} />
      <Heading style={[type.h2, styles.centre]}>{gift.name}</Heading>
      {gift.description ? <Text style={styles.about}>{gift.description}</Text> : null}
      <View style={styles.price}>
        <Gem size={15} />
        <Text style={styles.cost}>{`${gift.diamondCost} Diamonds`}</Text>
      </View>
    </Card>
  );
}

/**
 * The fallback icon scales with the picture: 130 gives an icon of 52, and 34 gives 13.6. The size
 * is set inline because the two callers differ, while corners and background come from the shared
 * style.
 */
function GiftPicture({ gift, size }: { gift: CommunityGift; size: number }) {
  return (
    <Picture
      source={mediaSource(gift.image)}
      style={[styles.picture, { width: size, height: size }]}
      fallback={<Icon name="gift" size={size * 0.4} color={c.green} />}
    />
  );
}

/**
 * The column of words takes the remaining width, so a long text wraps beside the icon instead of
 * running out of the card.
 */
export function InfoCard({ icon, title, text }: { icon: IconName; title: string; text: string }) {
  return (
    <Card style={styles.line}>
      <Icon name={icon} size={22} color={c.green} />
      <View style={styles.grow}>
        <Text style={type.h3}>{title}</Text>
        <Text style={styles.text}>{text}</Text>
      </View>
    </Card>
  );
}

/**
 * The page passes its current draft quantity, so the summary changes with each step of the
 * stepper.
 */
interface SummaryProps {
  gift: CommunityGift;
  quantity: number;
  recipient: Recipient;
}

/**
 * The gift row shows the price of one piece, and the total multiplies it: 3 gifts of 25 diamonds
 * show 25 and then 75. This sum is for display. The page sends the quantity and the gift's id, not
 * the total, so a change here doesn't alter what is requested.
 */
export function Summary({ gift, quantity, recipient: { name, avatar } }: SummaryProps) {
  return (
    <>
      <Heading style={[type.h3, styles.heading]}>Order Summary</Heading>
      <Card>
        <View style={styles.row}>
          <PersonAvatar uri={avatar} name={name} size={34} />
          <View style={styles.grow}>
            <Text style={type.small}>Recipient</Text>
            <Text style={styles.value}>{name}</Text>
          </View>
        </View>
        <View style={styles.row}>
          <GiftPicture gift={gift} size={34} />
          <View style={styles.grow}>
            <Text style={type.small}>Gift</Text>
            <Text style={styles.value}>{gift.name}</Text>
          </View>
          <Gem size={13} />
          <Text style={styles.value}>{gift.diamondCost}</Text>
        </View>
        <View style={styles.row}>
          <Text style={[type.body, styles.grow]}>Quantity</Text>
          <Text style={styles.value}>{quantity}</Text>
        </View>
        <View style={[styles.row, styles.sum]}>
          <Text style={[type.h3, styles.grow]}>Total</Text>
          <Gem size={20} />
          <Text style={styles.total}>{gift.diamondCost * quantity}</Text>
        </View>
      </Card>
      {gift.priceIsProvisional && (
        <Text style={[type.small, styles.centre]}>
          Gift prices are provisional while the catalogue is being set up.
        </Text>
      )}
    </>
  );
}

/**
 * Where a style spreads a theme type, the spread has to come first, since later keys win:
 * otherwise the theme's values could replace the line height or colour set here. The minimum row
 * height of 46 leaves 12 around the 34 point pictures and gives the Quantity row, which has no
 * picture, the same height.
 */
const styles = StyleSheet.create({
  grow: { flex: 1 },
  centre: { textAlign: 'center' },
  gift: { alignItems: 'center', gap: 8 },
  picture: { borderRadius: radius.sm, backgroundColor: c.greenSoft },
  about: { ...type.body, lineHeight: 20, textAlign: 'center', color: c.muted },
  price: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 14,
    paddingVertical: 7,
    borderRadius: radius.pill,
    backgroundColor: c.greenSoft,
  },
  cost: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  line: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  text: { ...type.small, marginTop: 3, lineHeight: 18 },
  heading: { marginBottom: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 46 },
  value: { fontSize: 15, fontWeight: '600', color: c.text },
  sum: { marginTop: 6, paddingTop: 10, borderTopWidth: 1, borderTopColor: c.border },
  total: { fontSize: 24, fontWeight: '800', color: c.green },
});
