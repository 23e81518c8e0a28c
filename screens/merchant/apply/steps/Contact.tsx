/*
 * Asks how customers and support can reach the business, between a notice on what customers see
 * and a card that explains why the details are needed. Answers and errors live with the caller;
 * the step only connects its questions to the widgets through field.
 */
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit/Card';
import { Heading } from '@/member-frame/kit/Heading';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { Choices } from '@/screens/merchant/apply/widgets/Choices';
import { Field } from '@/screens/merchant/apply/widgets/Field';
import { Toggle } from '@/screens/merchant/apply/widgets/Toggle';
import { space, type } from '@/theme/tokens';
import type { StepProps } from './step';

/**
 * The key is the answer and the label only its wording, so changing a key would leave earlier
 * answers without a matching option.
 */
const WAYS = [
  { key: 'call', label: 'Phone calls' },
  { key: 'whatsapp', label: 'WhatsApp' },
  { key: 'sms', label: 'SMS' },
];

/**
 * The email field turns off automatic capitals, because a keyboard would otherwise start the
 * address with a capital letter. The star in a label marks a required answer, so the email may
 * stay empty.
 */
export function Contact({ field }: StepProps) {
  return (
    <>
      <PortalNotice
        tone="green"
        text="Customers see your store. If you chat with them, they also see your personal profile."
      />
      <Heading style={styles.heading}>Business contact</Heading>
      <Field
        label="Business phone number *"
        placeholder="0712 345 678"
        keyboardType="phone-pad"
        {...field('business_phone')}
      />
      <Field
        label="Business email"
        placeholder="shop@example.com"
        keyboardType="email-address"
        autoCapitalize="none"
        {...field('business_email')}
      />
      <Choices label="Preferred contact method *" options={WAYS} {...field('preferred_contact')} />
      <Toggle
        label="Use this number for order updates"
        sub="Customers can reach you on this number about their orders."
        {...field('order_updates')}
      />
      <Reason />
    </>
  );
}

/**
 * Fixed text without props, kept apart so that the list of questions above stays easy to scan.
 */
const Reason = () => (
  <Card tone="warn" style={styles.reason}>
    <Text style={type.h3}>Why we need this</Text>
    <Text style={type.body}>
      Customers and Brivano support may use these details for order and account communication.
    </Text>
  </Card>
);

const styles = StyleSheet.create({
  heading: { ...type.h3, marginTop: space.md },
  reason: { gap: space.xs, marginTop: space.lg },
});
