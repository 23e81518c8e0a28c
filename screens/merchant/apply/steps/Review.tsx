/*
 * Lists the earlier steps with their progress and takes the final declaration. `STEPS` gives the
 * rows, `progressOf` works out each row's state from the saved application, and `StepRow` draws
 * it. Pressing a row opens that step by its number. The declaration is an ordinary answer of the
 * form, which is sent from outside this component.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { PortalNotice } from '@/member-frame/kit/portal/PortalNotice';
import { Icon } from '@/platform/Icon';
import { LAST_STEP, type MerchantApplication, STEP_TITLES } from '@/screens/merchant/apply/calls';
import { Check } from '@/screens/merchant/apply/widgets/Check';
import { c, space, type } from '@/theme/tokens';
import type { StepProps } from './step';

/**
 * The numbers are attached before the slice, so each title keeps its real step number. Slicing
 * first would number the rows from 0 and open the wrong steps. With four titles and a `LAST_STEP`
 * of 3, the rows are steps 1 and 2: entry 0 and the review step itself are left out.
 */
const STEPS = STEP_TITLES.map((title, step) => ({ title, step })).slice(1, LAST_STEP);

export function Review({ field, application, onNavigate }: StepProps) {
  return (
    <>
      {application.stepsDone.length < STEPS.length && (
        <PortalNotice
          icon="alert-circle-outline"
          text="Some steps still need attention. Tap one to finish it."
        />
      )}
      {STEPS.map(({ title, step }) => (
        <StepRow
          key={step}
          title={title}
          {...progressOf(application, step)}
          onPress={() => onNavigate('merchant-apply', { step })}
        />
      ))}
      <Card style={styles.next}>
        <Text style={type.h3}>What happens next</Text>
        <Text style={styles.text}>
          The Brivano team reviews your application, usually within a few working days. We may ask
          for more information. Nothing is shown to customers until you are approved and publish a
          listing.
        </Text>
      </Card>
      <Check
        label="I confirm the information I gave is true and I may act for this business. I accept the Brivano merchant terms and privacy policy."
        {...field('declaration')}
      />
    </>
  );
}

/**
 * What a row shows about its step. Its names match the props of `StepRow`, so the result of
 * `progressOf` can be spread into the row.
 */
interface Progress {
  isDone: boolean;
  status: string;
}

function progressOf({ values, stepsDone }: MerchantApplication, step: number): Progress {
  // Step 9 is the delivery form, which a shop that doesn't deliver skips. Anything but `true`
  // counts as not delivering, also an unanswered question. This comes before the look at
  // `stepsDone`, so the row is green even if 9 isn't in that list.
  if (step === 9 && values.fulfil_delivery !== true) {
    return { isDone: true, status: 'Not needed: you do not deliver' };
  }
  const isDone = stepsDone.includes(step);
  return { isDone, status: isDone ? 'Complete' : 'Needs attention' };
}

interface StepRowProps extends Progress {
  title: string;
  onPress: () => void;
}

/**
 * The status is part of the spoken label, because the icon and its colour alone tell a screen
 * reader nothing.
 */
function StepRow({ title, isDone, status, onPress }: StepRowProps) {
  return (
    <Pressable
      role="button"
      aria-label={`${title}: ${status}. Edit`}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <Icon
        name={isDone ? 'checkmark-circle' : 'alert-circle'}
        size={22}
        color={isDone ? c.green : c.orange}
      />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={type.small}>{status}</Text>
      </View>
      <Text style={styles.edit}>Edit</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 60,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  pressed: { opacity: 0.6 },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 15, fontWeight: '600', color: c.text },
  edit: { fontSize: 14, fontWeight: '600', color: c.greenDark },
  next: { gap: space.xs, marginTop: space.lg },
  text: { ...type.body, lineHeight: 20 },
});
