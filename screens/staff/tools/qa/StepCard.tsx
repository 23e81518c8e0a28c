/*
 * Shows one step, with what to do and what to expect, and lets the tester mark it, write notes,
 * attach a file and save. The card keeps no draft of its own: each edit goes to the parent as a
 * partial change and comes back in `result`. Nothing is sent to the server before `onSave`, and
 * that button appears only once the step is marked, so a pending result can't be saved from here.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { pickPhotoOrVideo } from '@/member-frame/kit/media';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { useAction } from '@/member-frame/kit/useAction';
import { colors } from '@/theme/colors';
import { text, type Wire } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { colorOf, MARKS, PENDING, type QaStepResult } from './results';

interface StepCardProps {
  step: Wire;
  result: QaStepResult;
  isSaving: boolean;
  /**
   * Takes only the fields that change, and the parent has to merge them. To remove the file, the
   * key must be there with the value `undefined`, since a key that is left out keeps the old file.
   */
  onChange: (changes: Partial<QaStepResult>) => void;
  onSave: () => void;
}

/**
 * A status without an entry, such as "pending", leaves the card without a tone.
 */
const TONES: Readonly<Record<string, 'good' | 'bad' | 'warn' | undefined>> = {
  pass: 'good',
  fail: 'bad',
  skip: 'warn',
};

/**
 * A mark can be replaced by another one, but no button sets a step back to pending.
 */
export function StepCard({ step, result, isSaving, onChange, onSave }: StepCardProps) {
  const { status, notes, attachment } = result;
  // Everything but "pending" counts as marked, even a status from the server that has no button in
  // `MARKS`.
  const isMarked = status !== PENDING.status;
  const picking = useAction(
    async () => {
      const newAttachment = await pickPhotoOrVideo();
      // If no file comes back, the earlier attachment stays.
      if (newAttachment) onChange({ attachment: newAttachment });
    },
    { alert: 'Error', failure: 'Could not pick file' },
  );
  // Only a real `true` makes a step critical; a 1 or a string doesn't. The notes appear for a
  // failed step, and for any other status as long as they aren't empty. So text written for a
  // failure stays visible and editable when the mark changes to pass, and the field goes away once
  // that text is deleted.
  return (
    <Card tone={lookUp(TONES, status)}>
      {(step.is_critical === true || isMarked) && (
        <Row style={styles.signs}>
          {step.is_critical === true && (
            <StatusPill tone={colors.red} label="CRITICAL" dot={false} />
          )}
          {isMarked && (
            <StatusPill tone={colorOf(status)} label={status.toUpperCase()} dot={false} />
          )}
        </Row>
      )}
      <Text style={styles.instruction}>{text(step.instruction)}</Text>
      <View style={styles.expected}>
        <Text style={styles.label}>Expected:</Text>
        <Text style={styles.text}>{text(step.expected)}</Text>
      </View>
      <Row style={styles.marks}>
        {MARKS.map((mark) => (
          <Button
            key={mark.status}
            title={mark.title}
            variant="secondary"
            color={mark.status === status ? mark.color : undefined}
            onPress={() => onChange({ status: mark.status })}
            style={styles.mark}
          />
        ))}
      </Row>
      {(status === 'fail' || notes !== '') && (
        <Field
          label="Notes"
          unlabelled
          multiline
          value={notes}
          onChangeText={(typed) => onChange({ notes: typed })}
          placeholder={status === 'fail' ? 'Describe the bug...' : 'Add notes (optional)...'}
        />
      )}
      {isMarked && (
        <>
          <Row style={styles.attachment}>
            <View style={styles.attach}>
              <Button
                title={
                  attachment
                    ? `✅ ${attachment.name || 'File attached'}`
                    : '📎 Attach Screenshot/File'
                }
                variant="secondary"
                busy={picking.busy}
                onPress={() => void picking.run()}
              />
            </View>
            {attachment && (
              <TextLink title="Remove" onPress={() => onChange({ attachment: undefined })} />
            )}
          </Row>
          <Button title={isSaving ? 'Saving...' : 'Save Result'} busy={isSaving} onPress={onSave} />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  signs: { flexWrap: 'wrap', gap: 6, marginBottom: 8 },
  instruction: { fontSize: 15, lineHeight: 21, fontWeight: '600', color: colors.text1 },
  expected: { marginTop: 10, padding: 10, borderRadius: 8, backgroundColor: colors.bg3 },
  label: { fontSize: 12, fontWeight: '700', color: colors.text2 },
  text: { marginTop: 2, fontSize: 14, lineHeight: 20, color: colors.text1 },
  marks: { gap: 8, marginTop: 12 },
  mark: { flex: 1, paddingHorizontal: 4 },
  attachment: { gap: 4, marginTop: 12, marginBottom: 8 },
  attach: { flex: 1 },
});
