/*
 * Lays out the page that surrounds the questions of a step: the back button, the place in the
 * sequence, a progress bar, the title and a subtitle. It keeps no state and takes the texts by
 * step number, so the caller must pass a whole number from 1 to LAST_STEP. The same frame serves
 * while the application is still loading, when there is no footer yet.
 */
import type { ReactNode, Ref } from 'react';
import { type ScrollView, StyleSheet, Text, View } from 'react-native';
import { Heading, PageTitle, Progress } from '@/member-frame/kit';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { Eyebrow } from '@/member-frame/kit/portal/Eyebrow';
import { c, space, type } from '@/theme/tokens';
import { LAST_STEP, STEP_TITLES } from './calls';

/**
 * Indexed by step number, like STEP_TITLES, with an unused entry at 0. A step that is added or
 * moved must change at the same index in both lists, or a title appears above the wrong subtitle.
 */
const SUBTITLES = [
  '',
  "We'll use your Brivano account to manage your store.",
  'What customers will see about your business.',
  'Where customers find you. If they come to you, everybody sees this address, even if it is your home.',
  'The person responsible for this business. Kept private.',
  'Confirm it is really you. Photos are seen only by the Brivano review team.',
  'Evidence that the business is registered.',
  'Photos that make your shop look trustworthy.',
  'When you are open and how customers get their orders.',
  'Where you deliver and what it costs.',
  'Where we send your earnings.',
  'Check everything once more, then submit.',
];

/**
 * The footer and scrollRef aren't read here; they travel in the rest props to FormPage.
 */
interface StepPageProps {
  step: number;
  onBack: () => void;
  footer?: ReactNode;
  scrollRef?: Ref<ScrollView>;
  children: ReactNode;
}

/** The frame of each step's page, with the progress so far. */
export function StepPage({ step, onBack, children, ...page }: StepPageProps) {
  // Measures the position in the sequence, not the steps that are done: step 1 gives 9, step 5
  // gives 45, and step 11 gives 100 even before the application is submitted.
  const pct = Math.round((step * 100) / LAST_STEP);
  return (
    <View style={styles.page}>
      <PageTitle
        title=""
        onBack={onBack}
        right={
          <View style={styles.place}>
            <Eyebrow text="MERCHANT SETUP" />
            <Text maxFontSizeMultiplier={1.2} style={styles.step}>
              {`Step ${step} of ${LAST_STEP}`}
            </Text>
          </View>
        }
      />
      <FormPage {...page} step={step}>
        <View style={styles.progress}>
          <View style={styles.bar}>
            <Progress pct={pct} accessibilityLabel="Application" />
          </View>
          <Text aria-hidden style={type.small}>{`${pct}%`}</Text>
        </View>
        <Heading level={1} style={styles.title}>
          {STEP_TITLES[step]}
        </Heading>
        <Text style={styles.subtitle}>{SUBTITLES[step]}</Text>
        {children}
      </FormPage>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: c.white },
  place: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'center',
    columnGap: 10,
  },
  step: { fontSize: 14, fontWeight: '700', color: c.text },
  progress: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  bar: { flex: 1 },
  title: { ...type.h1, marginTop: space.md },
  subtitle: { ...type.small, marginTop: 4, marginBottom: space.md, lineHeight: 19 },
});
