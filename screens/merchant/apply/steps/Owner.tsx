/*
 * Asks for the details of the person who applies: name, birth date, nationality, role, ID and a
 * confirmation of authority. Each question gets its value, change handler, error and scroll ref
 * from `field(name)`, so the component holds no state and sends nothing itself. The saved
 * application is read for one thing, the masked ID number.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { Choices } from '@/screens/merchant/apply/widgets/Choices';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { space, type } from '@/theme/tokens';
import { text } from '@/utils/json';
import type { StepProps } from './step';

/**
 * The `key` of the chosen entry becomes the answer; the `label` is what the member reads, so
 * rewording it leaves the answers as they are.
 */
const ROLES = [
  { key: 'owner', label: 'Owner' },
  { key: 'director', label: 'Director' },
  { key: 'authorised', label: 'Authorised representative' },
];

const ID_TYPES = [
  { key: 'national_id', label: 'National ID' },
  { key: 'passport', label: 'Passport' },
  { key: 'alien_id', label: 'Alien ID' },
];

export function Owner({ field, application }: StepProps) {
  // The masked number goes into the label and not into the box, so it isn't sent back as if it
  // were the real number. Without a saved number the label is "ID number *".
  const savedId = text(application.values.id_number_masked);
  return (
    <>
      <PortalNotice
        tone="green"
        icon="lock-closed-outline"
        text="These details are private. Only the Brivano review team sees them."
      />
      <Field label="Full legal name *" autoComplete="name" {...field('legal_name')} />
      <Field
        label="Date of birth * (YYYY-MM-DD)"
        placeholder="1990-05-21"
        {...field('birth_date')}
      />
      <Field label="Nationality" {...field('nationality')} />
      <Choices label="Your role *" options={ROLES} {...field('owner_role')} />
      <Choices label="ID type *" options={ID_TYPES} {...field('id_type')} />
      <Field
        label={savedId ? `ID number (saved: ${savedId}; type to replace)` : 'ID number *'}
        secure
        autoComplete="off"
        {...field('id_number')}
      />
      <View style={styles.word}>
        <Check
          label="I confirm I am allowed to act for this business."
          {...field('authority_confirmed')}
        />
      </View>
      <Text style={styles.reason}>We ask for this to prevent fraud and protect customers.</Text>
    </>
  );
}

const styles = StyleSheet.create({
  word: { marginTop: space.md },
  reason: { ...type.small, marginTop: space.sm },
});
