/*
 * Lays out one question: label, optional progress bar, links at the top, title, hint, the answer
 * controls as children, and a footer with the main button. The page keeps no state, so the caller
 * holds the answer, says through `isReady` and `isSaving` what the footer shows, and does the work
 * in the callbacks. `StepProblem` is separate, for a caller to place where its message belongs.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button, Heading } from '@/member-frame/kit';
import { BackArrow } from '@/member-frame/kit/BackArrow';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { LiveRegion } from '@/platform/LiveRegion';
import { colors } from '@/theme/colors';

export interface StepProps {
  onNext: () => void;
  onBack?: () => void;
  onSkip?: () => void;
}

interface StepPageProps {
  /** Such as "Step 1 of 9". */
  label: string;
  /** How far the bar at the top is filled, in percent. Later steps have no bar. */
  progress?: number;
  title: string;
  /** A line under the title. */
  hint?: string;
  onBack?: () => void;
  /** Called by the button at the top right. */
  onSkip?: () => void;
  /** Called by the link below the main button. */
  onLater?: () => void;
  /** The title of the main button. */
  buttonText?: string;
  isSaving: boolean;
  /** False while there is no answer. */
  isReady?: boolean;
  onContinue: () => void;
  children: ReactNode;
}

/** A page with one question about the member. */
export function StepPage(props: StepPageProps) {
  // A page that leaves out `isReady` has its main button enabled from the start, so a question
  // that needs an answer must pass false until there is one.
  const { label, progress, title, hint, onBack, onSkip, onLater, isSaving, isReady = true } = props;
  const { buttonText = 'Continue' } = props;
  // Saving changes the button's title and sets `busy`, while `disabled` depends on `isReady`
  // alone. The link below is unaffected by both.
  const footer = (
    <>
      <Button
        title={isSaving ? 'Saving...' : buttonText}
        busy={isSaving}
        disabled={!isReady}
        onPress={props.onContinue}
        style={styles.main}
      />
      {onLater && <TextLink title="Skip for now" muted onPress={onLater} />}
    </>
  );
  // The test is against undefined because 0 is a real value: it draws an empty track. The same
  // test picks the back control, a text link on pages with a bar and an arrow on those without.
  return (
    <FormPage step={label} footer={footer}>
      {progress !== undefined && (
        <View style={styles.track}>
          <View style={[styles.bar, { width: `${progress}%` }]} />
        </View>
      )}
      <View style={styles.head}>
        {onBack &&
          (progress === undefined ? (
            <BackArrow onPress={onBack} />
          ) : (
            <HeadLink title="← Back" onPress={onBack} />
          ))}
        <Text style={styles.label}>{label}</Text>
        <View style={styles.gap} />
        {onSkip && <HeadLink title="Skip →" onPress={onSkip} />}
      </View>
      <Heading style={styles.title} level={1}>
        {title}
      </Heading>
      {hint && <Text style={styles.line}>{hint}</Text>}
      <View style={styles.body}>{props.children}</View>
    </FormPage>
  );
}

function HeadLink({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Pressable role="button" style={styles.headLink} onPress={onPress}>
      <Text style={styles.headLinkText}>{title}</Text>
    </Pressable>
  );
}

/** Says in red what is missing. */
export function StepProblem({ text }: { text: string | false | undefined }) {
  // The live region is rendered even without a text, since screen readers announce a change inside
  // a region that already exists more reliably than a region that appears together with its
  // message.
  return <LiveRegion>{text && <Text style={styles.problem}>{text}</Text>}</LiveRegion>;
}

/**
 * `gap` takes the free width of the top row, which keeps the skip link at the right edge even if
 * there is no way back.
 */
const styles = StyleSheet.create({
  track: { height: 5, borderRadius: 3, overflow: 'hidden', backgroundColor: colors.track },
  bar: { height: 5, borderRadius: 3, backgroundColor: colors.green },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 48 },
  label: { fontSize: 13, fontWeight: '600', color: colors.text3 },
  gap: { flex: 1 },
  headLink: { minHeight: 44, justifyContent: 'center' },
  headLinkText: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
  title: { marginTop: 10, fontSize: 25, lineHeight: 31, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 6, fontSize: 15, lineHeight: 22, color: colors.text2 },
  body: { marginTop: 6 },
  problem: { marginTop: 12, fontSize: 14, color: colors.red },
  main: { minHeight: 52, marginTop: 12, marginBottom: 4 },
});
