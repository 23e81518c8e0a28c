/*
 * Gives the steps of signing in with a code their common page, with a back arrow, title, hint and
 * footer button around whatever the step passes as children. It also holds the line that shows a
 * problem, which other forms can use by themselves. Neither part keeps state, so the caller
 * decides what is busy, what went wrong and what a press does.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button, Heading } from '@/member-frame/kit';
import { BackArrow } from '@/member-frame/kit/BackArrow';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { Mint } from '@/member-frame/kit/palette';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';

interface CodePageProps {
  title: string;
  /**
   * `boldEnd` follows directly with no space added, so a hint that needs one must end with it:
   * "Sent to " and then the number.
   */
  hint: string;
  /** Bold text at the end of `hint`. */
  boldEnd?: string;
  buttonText: string;
  busy: boolean;
  onSubmit: () => void;
  onBack: () => void;
  /**
   * Placed between the hint and the end of the page, usually the inputs of the step.
   */
  children: ReactNode;
}

/** One step of signing in with a code. Its button stays visible. */
export function CodePage(props: CodePageProps) {
  const { title, hint, boldEnd, buttonText, busy, onSubmit, onBack, children } = props;
  return (
    <Mint>
      <FormPage
        footer={<Button title={buttonText} busy={busy} onPress={onSubmit} style={styles.main} />}
      >
        <BackArrow onPress={onBack} />
        <Heading style={styles.title} level={1}>
          {title}
        </Heading>
        <Text style={styles.line}>
          {hint}
          {boldEnd && <Text style={styles.about}>{boldEnd}</Text>}
        </Text>
        {children}
      </FormPage>
    </Mint>
  );
}

interface ProblemProps {
  text: string | undefined;
  centred?: boolean;
}

/**
 * The live region is rendered even without a text. Screen readers announce changes inside a region
 * that already exists, so one that appeared together with its message could stay silent.
 */
export function Problem({ text, centred }: ProblemProps) {
  return (
    <LiveRegion>
      {text && <Text style={[styles.problem, centred && styles.centred]}>{text}</Text>}
    </LiveRegion>
  );
}

const styles = StyleSheet.create({
  main: { minHeight: 52, marginTop: 12, marginBottom: 4 },
  title: { marginTop: 10, fontSize: 25, lineHeight: 31, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 6, fontSize: 15, lineHeight: 22, color: colors.text2 },
  about: { fontWeight: '700', color: colors.text1 },
  problem: { marginTop: 12, fontSize: 14, lineHeight: 20, color: colors.red },
  centred: { textAlign: 'center' },
});
