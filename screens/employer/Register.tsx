/*
 * Takes an employer's registration and replaces the form with an answer once it has been sent.
 * useForm holds the fields and calls register, which turns a reply without success into an error.
 * Both outcomes then set the same answer state: a confirmation if it worked, or a notice that the
 * portal comes later if it didn't. The draft outlives the page, so after a failure the employer
 * finds the fields filled in on the next visit.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import { Button, Card } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import { Refused, requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onBack'>;

/**
 * The label is also the key, so the visible wording is the value the form works with: the first
 * size is “1–10”, with its en dash. Rewording an option therefore changes the data too.
 */
const toOption = (name: string) => ({ key: name, label: name });
const INDUSTRIES = [
  'Technology',
  'Finance',
  'Healthcare',
  'Education',
  'Retail',
  'Manufacturing',
].map(toOption);
const SIZES = ['1–10', '11–50', '51–200', '201–500', '500+'].map(toOption);

const BENEFITS = [
  'Post assessments and find skill-verified talent',
  'Access Brivano leaderboards by category',
  'Custom branded hiring challenges',
  'Analytics dashboard',
];

/**
 * register takes its parameter type from here, so a new field has to be added to this object
 * first.
 */
const EMPTY_FORM = { company: '', contact: '', industry: '', size: '' };

/**
 * The message of the error when the server answers but doesn't accept the registration.
 */
const LATER_TEXT = 'The Employer Portal launches in V2. For now, Brivano posts all tasks directly.';

const RECEIVED = {
  symbol: '🎉',
  title: 'Application Received',
  text: "We'll review your registration and reach out within 2 business days.",
};

/**
 * All four arguments are strings, so the compiler wouldn't notice if two of them were swapped.
 */
const register = async ({ company, contact, industry, size }: typeof EMPTY_FORM) =>
  requireSuccess(await api.employerRegisterSubmit(company, contact, industry, size), LATER_TEXT);

export default function EmployerRegisterScreen({ onBack }: Props) {
  // Undefined while the form is shown. Nothing sets it back, so the form returns only when the
  // page is opened again.
  const [answer, setAnswer] = useState<typeof RECEIVED>();
  const form = useForm({
    name: 'employer',
    lifetime: 'sent',
    initial: EMPTY_FORM,
    keepsSpaces: true,
    send: register,
    onDone: () => setAnswer(RECEIVED),
    onFailure(error) {
      // Only a refusal has a message that is written for the employer. Other errors, such as a
      // lost connection, get a general sentence instead of their own text.
      const text = error instanceof Refused ? error.message : 'Employer Portal is launching soon';
      setAnswer({ symbol: '🏢', title: 'Launching Soon', text });
      return true;
    },
  });
  // The step is undefined with the form and becomes the title of the answer, so its value changes
  // when one view replaces the other.
  return (
    <MintPage
      step={answer?.title}
      backLabel="‹ Back"
      onBack={onBack}
      right={<StatusPill tone={colors.orange} label="COMING IN V2" dot={false} />}
    >
      {answer ? (
        <>
          <Headline {...answer} />
          <Button title="Back to Home" onPress={onBack} />
        </>
      ) : (
        <>
          <Headline
            title="Employer Registration"
            text="Join Brivano for Business to access skill-verified candidates"
          />
          <Field
            label="Company Name"
            placeholder="e.g. Baraka Foods Ltd"
            {...form.text('company')}
          />
          <Field
            label="Contact Email"
            placeholder="e.g. hiring@barakafoods.example"
            keyboardType="email-address"
            autoCapitalize="none"
            {...form.text('contact')}
          />
          <PillSelector label="Industry" options={INDUSTRIES} {...form.field('industry')} />
          <PillSelector label="Company Size" options={SIZES} {...form.field('size')} />
          <Card style={styles.card}>
            <Text style={styles.title}>What you get</Text>
            {BENEFITS.map((benefit) => (
              <Text key={benefit} style={styles.text}>{`✓ ${benefit}`}</Text>
            ))}
          </Card>
          <Button title="Submit Registration" busy={form.busy} onPress={form.submit} />
        </>
      )}
    </MintPage>
  );
}

const styles = StyleSheet.create({
  card: { gap: 8, marginTop: 12 },
  title: mintType.name,
  text: { fontSize: 15, lineHeight: 21, color: colors.text2 },
});
