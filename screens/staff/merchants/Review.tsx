/*
 * Provides the parts of a merchant review: the checklist, the note and the form for sending a
 * merchant back. All three read from and write to one `review` object that the parent passes in,
 * so ticks, note and reasons are not held here. The one piece of local state is whether the
 * owner's ID number is visible. The checklist takes its texts and document links from the merchant
 * record, while the ticks are set by staff.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Section } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { InSight } from '@/member-frame/kit/InSight';
import { openOutside } from '@/member-frame/kit/openOutside';
import { Check, Field, PortalNotice } from '@/member-frame/kit/portal';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { useNewHeading } from '@/platform/tapRule';
import type { AdminMerchantRecord } from '@/screens/staff/calls';
import { c, space, type } from '@/theme/tokens';
import type { Review } from './useReview';

/**
 * The text itself is the value that is stored and compared, and also the React key, so the entries
 * must differ from each other. Rewording one changes what `toggleReason` receives.
 */
const REASONS = [
  'Business details incomplete',
  'Owner identity unclear',
  'Registration document missing or unreadable',
  'KRA PIN certificate missing or unreadable',
  'Location wrong',
];

interface ChecklistProps {
  merchant: AdminMerchantRecord;
  review: Review;
}

/** The checks that staff complete before they approve a merchant. */
export function Checklist({ merchant, review }: ChecklistProps) {
  const { phone, categoryId, latitude, owner, documents, papers } = merchant;
  const { checks, toggleCheck, doneCount } = review;
  // The number starts hidden whenever the checklist is mounted, and showing it takes a press on
  // the eye button.
  const [isIdVisible, setIdVisible] = useState(false);
  // Hidden, an ID with the last digits 5678 reads “ID ending 5678”, and without digits it ends in
  // a dash. This text is also part of the row's accessibility label, so a screen reader gets no
  // more than the screen shows.
  const idText = isIdVisible ? `ID ${owner.idNumber}` : `ID ending ${owner.idLast4 || '—'}`;
  const documentNameOf = ({ present, name }: { present: boolean; name: string }) =>
    present ? name : 'Missing';
  // The first entry of a row ties everything together: it selects the tick in `checks`, goes to
  // `toggleCheck`, and matches the `check` of the papers listed below the row. The last entry is
  // information for staff. “Complete” or a document name does not tick the row, and “Missing” does
  // not prevent a tick.
  const rows = [
    [
      'business',
      'Business information',
      phone && categoryId && latitude ? 'Complete' : 'Incomplete',
    ],
    ['owner', 'Owner identity', `${owner.name || '—'} · ${idText}`],
    ['registration', 'Business registration', documentNameOf(documents.registration)],
    ['kra', 'KRA PIN certificate', documentNameOf(documents.kra)],
  ] as const;
  // The total in the tally comes from `rows.length`, so three ticks read “3 of 4 checks complete”.
  // The text turns green at 4, the same count at which the approve button in the footer is
  // enabled.
  return (
    <Section title="Review checklist">
      <Card style={styles.card}>
        {rows.map(([name, title, text]) => (
          <View key={name}>
            <View style={styles.row}>
              <Check
                isOn={checks[name]}
                label={title}
                sub={text}
                accessibilityLabel={`${title}: ${text}`}
                onPress={() => toggleCheck(name)}
                style={styles.check}
              />
              {name === 'owner' && (
                <Touch
                  role="button"
                  aria-label={isIdVisible ? 'Hide ID number' : 'Show ID number'}
                  onPress={() => setIdVisible(!isIdVisible)}
                  style={styles.eye}
                >
                  <Icon
                    name={isIdVisible ? 'eye-off-outline' : 'eye-outline'}
                    size={21}
                    color={c.muted}
                  />
                </Touch>
              )}
            </View>
            <View style={styles.papers}>
              {papers
                .filter(({ check }) => check === name)
                .map(({ label, fileUrl }) => (
                  <TextLink
                    key={label}
                    title={`View ${label} ↗`}
                    onPress={() =>
                      void openOutside(fileUrl ?? '', { title: 'That file could not be opened.' })
                    }
                  />
                ))}
            </View>
          </View>
        ))}
        <Text style={[styles.tally, doneCount === rows.length && styles.complete]}>
          {`${doneCount} of ${rows.length} checks complete`}
        </Text>
      </Card>
    </Section>
  );
}

/**
 * The text lives in `review`, so it is still there if this section is unmounted while the parent
 * stays.
 */
export function ReviewNote({ review }: { review: Review }) {
  return (
    <Section title="Review note">
      <Field
        label="Review note"
        unlabelled
        value={review.note}
        onChangeText={review.setNote}
        placeholder="What you checked"
        multiline
      />
      <PortalNotice text="Approving makes the merchant and eligible listings visible to customers." />
    </Section>
  );
}

/**
 * One constant serves the visible heading and the `useNewHeading` call, which keeps the two the
 * same.
 */
const REASONS_TITLE = 'What needs changing?';

/**
 * The selection is passed separately, so the parent decides when there is one and this component
 * needs no case for its absence.
 */
interface ReasonsProps {
  review: Review;
  selectedReasons: readonly string[];
}

/** Asks what the merchant has to change. */
export function Reasons({ review, selectedReasons }: ReasonsProps) {
  // Sending back needs at least one reason and no other review action in progress. Cancel stays
  // available in both cases, and it is up to `review` to end the request.
  useNewHeading(REASONS_TITLE);
  return (
    <InSight>
      <Card style={styles.card}>
        <Heading level={3}>{REASONS_TITLE}</Heading>
        {REASONS.map((reason) => (
          <Check
            key={reason}
            isOn={selectedReasons.includes(reason)}
            label={reason}
            onPress={() => review.toggleReason(reason)}
          />
        ))}
        <View style={styles.buttons}>
          <Button
            title="Cancel"
            variant="secondary"
            onPress={review.cancelRequest}
            style={styles.button}
          />
          <Button
            title="Send back"
            disabled={review.busy || selectedReasons.length === 0}
            onPress={review.sendBack}
            style={styles.button}
          />
        </View>
      </Card>
    </InSight>
  );
}

/**
 * The eye button is 44 wide and high, so the tap area is larger than its icon of 21. In `tally`
 * the shared text style is spread first, so that the margin and weight after it take effect.
 */
const styles = StyleSheet.create({
  card: { marginBottom: 0 },
  row: { flexDirection: 'row', alignItems: 'center' },
  papers: { flexWrap: 'wrap', flexDirection: 'row', columnGap: space.md, marginLeft: 28 },
  check: { flex: 1 },
  eye: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  tally: { ...type.small, marginTop: space.xs, fontWeight: '600' },
  complete: { color: c.greenDark },
  buttons: { flexDirection: 'row', gap: space.sm, marginTop: space.sm },
  button: { flex: 1 },
});
