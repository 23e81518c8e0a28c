/*
 * Renders the price part of the listing form: the regular price, an optional diamond offer, and a
 * preview of the product as members will see it. What staff type is held in the form object, not
 * here, so the offer fields and the preview read the same values and stay in step. Both turn the
 * typed texts into numbers through figuresOf. Checking the values and sending them happen
 * elsewhere, in the form's own functions.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { Card, Heading } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { Field, type PickedPhotos, PortalNotice, SwitchRow } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { formatCount, kes, ksh } from '@/utils/currency';
import { figuresOf, type ListingForm } from './form';

/** What one diamond is worth to a member, in cents. */
const DIAMOND_CENTS = 130;

interface PriceProps {
  form: ListingForm;
  /**
   * Used only by the preview, which shows the first picked photo in place of the cover.
   */
  picker: PickedPhotos;
  merchantName: string;
  cover: string | undefined;
}

export function Price({ form, picker, merchantName, cover }: PriceProps) {
  // Switching the offer off unmounts its fields, but their texts live in the form and not in
  // Offer. checkPrice skips those fields while the switch is off, so a hidden mistake cannot block
  // a save.
  const { hasOffer } = form.values;
  return (
    <>
      <AmountField
        {...form.text('price')}
        boxed
        label="Regular price (KSh)"
        required
        maxDecimals={2}
      />
      <Card>
        <SwitchRow
          label="Diamond offer"
          sub="Members unlock a lower price with diamonds."
          isOn={hasOffer}
          onChange={(isOn) => form.change({ hasOffer: isOn })}
        />
        {hasOffer && <Offer form={form} />}
      </Card>
      <Heading style={styles.heading}>What members will see</Heading>
      <Preview form={form} picker={picker} merchantName={merchantName} cover={cover} />
      <PortalNotice
        tone="green"
        text="A listing only reaches members once its merchant is approved."
      />
    </>
  );
}

/**
 * The offer's own fields, with hints that are worked out again on each render. The hints sit in a
 * live region, as they change while the focus stays in a field.
 */
function Offer({ form }: Pick<PriceProps, 'form'>) {
  // With a price of 1500 and a member price of 1200, saving is 300. For 25 diamonds, the hint
  // works out 25 * 130 / 100 = 32.5 shillings. A member price above the regular one gives a
  // negative saving, which the test for more than 0 keeps off the screen.
  const { saving, diamonds } = figuresOf(form.values);
  return (
    <View style={styles.offer}>
      <View style={styles.pair}>
        <AmountField
          {...form.text('memberPrice')}
          boxed
          label="Member price (KSh)"
          required
          maxDecimals={2}
          style={styles.half}
        />
        <AmountField
          {...form.text('diamonds')}
          boxed
          label="Diamonds to unlock"
          required
          style={styles.half}
        />
      </View>
      <LiveRegion style={styles.hints}>
        {saving > 0 && <Text style={styles.hint}>{`Members save ${kes(saving)}.`}</Text>}
        {diamonds > 0 && (
          <Text style={styles.hint}>
            {`${formatCount(diamonds)} diamonds are worth about ${ksh((diamonds * DIAMOND_CENTS) / 100)} to a member (KSh 1.30 each).`}
          </Text>
        )}
      </LiveRegion>
      <View style={styles.pair}>
        <Field
          {...form.text('starts')}
          label="Starts (YYYY-MM-DD)"
          placeholder="Today"
          maxLength={10}
          style={styles.half}
        />
        <Field
          {...form.text('ends')}
          label="Ends (YYYY-MM-DD)"
          placeholder="No end date"
          maxLength={10}
          style={styles.half}
        />
      </View>
      <SwitchRow
        label="Publish when the merchant is approved"
        sub="Off keeps it as a draft until you publish it yourself."
        isOn={form.values.autoPublish}
        onChange={(isOn) => form.change({ autoPublish: isOn })}
      />
    </View>
  );
}

/**
 * Mirrors the unsaved values, so it has to cope with a half-filled form: an empty name shows a
 * placeholder, and an empty merchant name or unit is left out together with its separating dot. A
 * newly picked photo wins over the present cover, since new photos replace it.
 */
function Preview({ form, picker, merchantName, cover }: PriceProps) {
  const { name, unit, hasOffer } = form.values;
  const { regularPrice, memberPrice, diamonds } = figuresOf(form.values);
  // The member price takes the lead only once it is above 0. Until then the regular price stays in
  // place, so turning on the offer does not make the preview jump to a price of nothing. The
  // regular price is struck through only if it has been typed as well.
  const isReduced = hasOffer && memberPrice > 0;
  return (
    <Card style={styles.preview}>
      <Picture
        source={picker.photos[0]?.data ?? mediaSource(cover)}
        style={styles.photo}
        fallback={<Icon name="image-outline" size={28} color={c.muted} />}
      />
      <View style={styles.words}>
        <Text numberOfLines={2} style={type.h3}>
          {name.trim() || 'Product name'}
        </Text>
        <Text numberOfLines={1} style={type.small}>
          {[merchantName, unit].filter(Boolean).join(' · ')}
        </Text>
        <View style={styles.prices}>
          <Text style={styles.price}>{kes(isReduced ? memberPrice : regularPrice)}</Text>
          {isReduced && regularPrice > 0 && <Text style={styles.before}>{kes(regularPrice)}</Text>}
          {hasOffer && diamonds > 0 && (
            <Text style={type.small}>{`+ ${formatCount(diamonds)} diamonds`}</Text>
          )}
        </View>
      </View>
    </Card>
  );
}

/**
 * The two halves of a pair start from a width of 145 and grow to share the row. On a narrow screen
 * the second one wraps below the first.
 */
const styles = StyleSheet.create({
  heading: { ...type.h3, marginTop: space.sm, marginBottom: space.sm },
  offer: { marginTop: space.md },
  pair: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.sm },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 145 },
  hints: { gap: 2, marginBottom: space.md },
  hint: { ...type.small, color: c.greenDark },
  preview: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  photo: { width: 76, height: 76, borderRadius: radius.sm },
  words: { flex: 1, gap: 2 },
  prices: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  price: { fontSize: 16, fontWeight: '800', color: c.green },
  before: { ...type.small, textDecorationLine: 'line-through' },
});
