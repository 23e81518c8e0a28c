/*
 * Shows the portal's fields and selects in their different states: required, secure, multiline,
 * read-only and with an error. Text fields hold their own value through `TypedField`, which other
 * sections can reuse, while the form keeps only the two choices that can change.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { Section } from '@/member-frame/kit';
import { Field, Select } from '@/member-frame/kit/portal';
import { LONG, TOWNS } from './examples';

/**
 * Towns repeat in turn but the number does not, so labels and values stay unique: index 0 gives
 * value 1 and index 199 gives value 200.
 */
const WARDS = Array.from({ length: 200 }, (_, index) => ({
  value: index + 1,
  label: `${TOWNS[index % TOWNS.length]} ward ${index + 1}`,
}));

export function Form() {
  // Stays undefined until a ward is chosen, so the select starts without a choice.
  const [ward, setWard] = useState<number>();
  const [kind, setKind] = useState<string>('shop');
  return (
    <Section title="Form">
      <TypedField label="Business name" required placeholder="As on the certificate" />
      <TypedField label="Price" keyboardType="decimal-pad" right={<Text>KSh</Text>} />
      <TypedField label="Password" secure />
      <TypedField label="Phone number" error="Enter your phone number, for example 712 345 678." />
      <TypedField label="About the shop" multiline maxLength={80} />
      <Field label="Paybill" value="400200" editable={false} />
      <Select label="Ward" required value={ward} options={WARDS} onChange={setWard} />
      <Select
        label="County"
        error="Choose the county of the shop."
        value={undefined}
        options={[]}
        onChange={() => {}}
      />
      <Select
        label="Kind of business"
        value={kind}
        onChange={setKind}
        options={[
          { value: 'shop', label: 'Shop' },
          { value: 'service', label: LONG },
        ]}
      />
    </Section>
  );
}

/**
 * Callers may not pass `value` or `onChangeText`, because this component owns both. They also come
 * after the spread, so they win over anything in `props`.
 */
export function TypedField(props: Omit<Parameters<typeof Field>[0], 'value' | 'onChangeText'>) {
  const [value, setValue] = useState('');
  return <Field {...props} value={value} onChangeText={setValue} />;
}
