/*
 * Loads the member's profile, shows it as a list of rows with a completeness figure, and marks
 * onboarding as completed when the member finishes. The reply is turned into rows as part of
 * loading, so the page works with rows alone and never sees the raw profile. Loading and saving
 * are separate: `useAsync` drives the list and its retry, `useSave` drives the button and is given
 * `onNext`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, ErrorState, Heading, LoadingState } from '@/member-frame/kit';
import { FormPage } from '@/member-frame/kit/forms/FormPage';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Mint } from '@/member-frame/kit/palette';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { useSave } from '@/screens/onboarding/steps/useSave';
import { readProfile } from '@/services/me';
import { colors, mintType } from '@/theme/colors';
import { requireReply } from '@/utils/reply';
import { completenessOf, type ReviewRow, reviewRows } from './reviewRows';

interface ReviewProps {
  onNext: () => void;
  onBack: () => void;
  /** Opens the step with this key, even if the app has no such step itself. */
  onEdit?: (key: string) => void;
  /**
   * Used for edits when `onEdit` isn't given, and then only for rows that aren't external.
   */
  onNavigate: (key: string) => void;
}

export function OnboardingReviewScreen({ onNext, onBack, onEdit, onNavigate }: ReviewProps) {
  // The reply is checked and converted inside the loader, so an error thrown by either step is
  // handled like a failed read and leads to the error view with its retry.
  const profile = useAsync(async () => reviewRows(requireReply(await readProfile())), []);
  const { isSaving, save } = useSave(onNext);
  // Before the data arrives this is an empty list, so no rows are drawn. The ring tests
  // `profile.data` itself and shows 0% until then, without working out a figure for an empty list.
  const rows = profile.data ?? [];
  // Finishing waits for the load to end, but `profile.error` doesn't disable the button: a member
  // whose profile couldn't be read can still complete the setup.
  const footer = (
    <View style={styles.footer}>
      <Button title="Back" variant="secondary" onPress={onBack} style={styles.button} />
      <Button
        title="Finish setup"
        busy={isSaving}
        disabled={profile.loading}
        onPress={() => save({ onboarding_completed: true })}
        style={[styles.button, styles.wide]}
      />
    </View>
  );
  // An error replaces both the ring and the rows, while the bonus box and the footer stay. Rows
  // are keyed by label, so two rows must not share one. Each gets `onEdit` if the caller gave it,
  // external or not; without it, an external row gets no handler.
  return (
    <Mint>
      <FormPage footer={footer}>
        <View style={styles.track} />
        <Text style={styles.label}>STEP 9 OF 9</Text>
        <Heading style={styles.title} level={1}>
          Review your profile
        </Heading>
        <Text style={styles.line}>
          Everything looks good? You can always edit these later in Settings.
        </Text>
        {profile.error ? (
          <ErrorState code={profile.error} onRetry={profile.reload} />
        ) : (
          <>
            <View accessible style={styles.ring}>
              <Text style={styles.percent}>{profile.data ? completenessOf(rows) : 0}%</Text>
              <Text style={styles.small}>complete</Text>
            </View>
            {profile.loading && <LoadingState />}
            {rows.map((row) => (
              <Row
                key={row.label}
                row={row}
                onEdit={onEdit ?? (row.isExternal ? undefined : onNavigate)}
              />
            ))}
          </>
        )}
        <View style={styles.bonus}>
          <Text style={styles.sign}>🥈</Text>
          <View style={styles.words}>
            <Text style={styles.bonusTitle}>Welcome bonus waiting</Text>
            <Text style={styles.small}>
              3,000 Silver — 3 free practice plays to learn the format
            </Text>
          </View>
        </View>
      </FormPage>
    </Mint>
  );
}

interface RowProps {
  row: ReviewRow;
  /**
   * Undefined means the row can't be edited from here.
   */
  onEdit: ((key: string) => void) | undefined;
}

/**
 * The pencil needs both a `stepKey` and a handler; if either is missing, the row is read-only. A
 * row without a value shows a dash, so it still reads as a known but unfilled item.
 */
function Row({ row: { label, value, icon, stepKey }, onEdit }: RowProps) {
  return (
    <ListRow
      icon={icon}
      title={label}
      text={value || '-'}
      control={
        stepKey && onEdit ? (
          <Touch
            role="button"
            aria-label={`Edit ${label.toLowerCase()}`}
            hitSlop={8}
            style={styles.edit}
            onPress={() => onEdit(stepKey)}
          >
            <Icon name="pencil" size={18} color={colors.greenVal} />
          </Touch>
        ) : undefined
      }
    />
  );
}

/**
 * The ring has minimum sizes and a radius far above half its width, so it's round at 88 by 88 and
 * can still grow with larger text. The edit button is 44 wide, and its `hitSlop` of 8 on both
 * sides makes the touch area 60.
 */
const styles = StyleSheet.create({
  footer: { flexDirection: 'row', gap: 10, paddingTop: 10 },
  button: { minHeight: 52 },
  wide: { flex: 1 },
  track: { height: 6, marginTop: 8, borderRadius: 3, backgroundColor: colors.greenVal },
  label: {
    marginTop: 14,
    fontSize: 13,
    fontWeight: '700',
    letterSpacing: 1,
    color: colors.greenVal,
  },
  title: { marginTop: 6, fontSize: 25, lineHeight: 31, fontWeight: '800', color: colors.text1 },
  line: { marginTop: 6, fontSize: 15, lineHeight: 22, color: colors.text2 },
  ring: {
    minWidth: 88,
    minHeight: 88,
    marginVertical: 18,
    padding: 6,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 4,
    borderColor: colors.greenVal,
    borderRadius: 999,
  },
  percent: { fontSize: 21, fontWeight: '800', color: colors.text1 },
  small: mintType.small,
  bonus: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 18,
    padding: 14,
    borderRadius: 14,
    backgroundColor: colors.greenBg,
  },
  sign: { fontSize: 26 },
  words: { flex: 1 },
  bonusTitle: mintType.label,
  edit: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
