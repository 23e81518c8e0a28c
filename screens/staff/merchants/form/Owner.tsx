/*
 * Draws the second step of the merchant form: the owner's details, the two verification documents
 * and a summary to confirm before submitting. Values live in the shared `form`, and the
 * confirmation lives in the hook that made it. The hook combines both into `isReady`, which
 * enables the submit button in the footer. The link in the summary leads back to the first step
 * without clearing anything.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Section } from '@/member-frame/kit';
import { SecretField } from '@/member-frame/kit/forms/SecretField';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Check, Field, PortalNotice, Select } from '@/member-frame/kit/portal';
import type { AdminOptions } from '@/screens/staff/calls';
import { space, type } from '@/theme/tokens';
import { DocRow } from './DocRow';
import type { MerchantFormState } from './useMerchantForm';

interface OwnerProps extends MerchantFormState {
  options: AdminOptions;
}

/**
 * Inputs are bound by spreading what `form.text` or `form.field` returns for a key of
 * `MerchantValues`. The document rows take their value and change handler the same way.
 */
export function Owner({ form, options, openBusinessStep, isConfirmed, setConfirmed }: OwnerProps) {
  // The summary reads the values held by the form, not the loaded record, so it shows edits made
  // in the first step.
  const { name, categoryId, address } = form.values;
  // The form keeps just the id of the category. If the id is unset or isn't among the options,
  // this is undefined and the summary leaves that line out.
  const category = options.merchantCategories.find(({ id }) => id === categoryId)?.name;
  return (
    <>
      <Section title="Owner information">
        <Field
          {...form.text('ownerName')}
          label="Owner full name"
          required
          maxLength={100}
          autoCapitalize="words"
        />
        <View style={styles.pair}>
          <Field
            {...form.text('ownerPhone')}
            label="Phone number"
            required
            keyboardType="phone-pad"
            style={styles.half}
          />
          <Select
            {...form.field('ownerRole')}
            label="Role"
            required
            options={options.ownerRoles.map(({ key, label }) => ({ value: key, label }))}
            style={styles.half}
          />
        </View>
        <SecretField
          {...form.text('ownerId')}
          boxed
          label="National ID / Passport"
          secretName="the ID number"
          required
          maxLength={30}
          autoCapitalize="characters"
          autoComplete="off"
        />
      </Section>
      <Section title="Verification documents">
        <DocRow title="Business registration" {...form.field('registration')} />
        <DocRow title="KRA PIN certificate" {...form.field('kra')} />
      </Section>
      <Section title="Review merchant">
        <Card>
          <Text style={type.h3}>{name}</Text>
          {category && <Text style={type.small}>{category}</Text>}
          <Text numberOfLines={1} style={type.small}>
            {address}
          </Text>
          <View style={styles.edit}>
            <TextLink title="Edit business details" onPress={openBusinessStep} />
          </View>
        </Card>
        <PortalNotice text="Submitting creates the merchant as Pending review." />
        <Check
          isOn={isConfirmed}
          label="I confirm these details match the submitted documents."
          onPress={() => setConfirmed(!isConfirmed)}
        />
      </Section>
    </>
  );
}

/**
 * The pair wraps to two lines when the row can't hold two widths of 140 and the gap.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.sm },
  half: { flexGrow: 1, flexShrink: 1, flexBasis: 140 },
  edit: { alignItems: 'flex-start', marginLeft: -8, marginBottom: -8 },
});
