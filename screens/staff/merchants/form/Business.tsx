/*
 * Draws the first step of the merchant form: photo, name, category, contacts, location and
 * description. It holds no state of its own. Inputs get their values and change handlers from the
 * shared `form` object, so what is typed here is still there when the second step is shown. The
 * record in `merchant` supplies just the stored photo and the length of the stored description.
 */
import { StyleSheet, View } from 'react-native';
import { Section } from '@/member-frame/kit';
import { Field, PortalNotice, Select } from '@/member-frame/kit/portal';
import type { AdminMerchantRecord, AdminOptions } from '@/screens/staff/calls';
import { space } from '@/theme/tokens';
import { Photo } from './Photo';
import { Place } from './Place';
import type { MerchantForm } from './values';

interface BusinessProps {
  form: MerchantForm;
  options: AdminOptions;
  /** The merchant to edit. Undefined for a new one. */
  merchant: AdminMerchantRecord | undefined;
  /** Whether the merchant was approved before. */
  isLive: boolean;
}

/**
 * The usual limit for the description. A stored text of 200 characters raises it to 200 for that
 * merchant, while a new merchant gets 160.
 */
const MAX_ABOUT_LENGTH = 160;

export function Business({ form, options, merchant, isLive }: BusinessProps) {
  // Texts by shops can be longer. With a lower limit, the phone would cut them at the first key
  // press.
  const maxLength = Math.max(MAX_ABOUT_LENGTH, merchant?.about.length ?? 0);
  return (
    <>
      <Photo {...form.field('photo')} photoUrl={merchant?.photoUrl} />
      <Section title="Business information">
        <Field
          {...form.text('name')}
          label="Business name"
          required
          maxLength={80}
          autoCapitalize="words"
        />
        <Select
          {...form.field('categoryId')}
          label="Category"
          required
          options={options.merchantCategories.map(({ id, name }) => ({ value: id, label: name }))}
        />
        <View style={styles.pair}>
          <Field
            {...form.text('phone')}
            label="Phone number"
            required
            keyboardType="phone-pad"
            style={styles.half}
          />
          <Field
            {...form.text('email')}
            label="Email address"
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            style={styles.half}
          />
        </View>
        <Place form={form} />
        <Field {...form.text('about')} label="Short description" multiline maxLength={maxLength} />
        {!isLive && <PortalNotice text="The merchant stays Pending until reviewed." />}
      </Section>
    </>
  );
}

/**
 * Two halves share a row while it has room for 140 each plus the gap. On a narrower row the second
 * wraps below the first, and both grow to the full width.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.sm },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },
});
