/*
 * Shows the form for a support ticket but keeps no state itself. The draft, the choice of a
 * screenshot and the sending belong to `form`, and each input hands only its own part of the draft
 * to `change`. During sending, the text fields and the screenshot button are off; while a
 * screenshot is being attached, the ticket can't be submitted.
 */
import { StyleSheet, Text } from 'react-native';
import { Button } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Picture } from '@/platform/Picture';
import { colors } from '@/theme/colors';
import { CATEGORIES, PRIORITIES } from './tickets';
import type { useNewTicket } from './useNewTicket';

/**
 * Turns a table into options in the order of its entries: `bug: { label, icon }` becomes `{ key:
 * 'bug', label, icon }`. The key is what the draft stores. The comma in `<Row,>` is needed because
 * a `.tsx` file would otherwise read it as a tag.
 */
const optionsOf = <Row,>(table: Readonly<Record<string, Row>>) =>
  Object.entries(table).map(([key, row]) => ({ key, ...row }));

interface NewTicketProps {
  /**
   * Passed in by the parent, so the draft doesn't depend on this component staying on the screen.
   */
  form: ReturnType<typeof useNewTicket>;
  onBack: () => void;
}

export function NewTicket({ form, onBack }: NewTicketProps) {
  const { draft, change, busy } = form;
  return (
    <MintPage title="Report a Bug" onBack={onBack} backLabel="← Back">
      <Field
        label="Title"
        required
        placeholder="Brief title..."
        value={draft.title}
        onChangeText={(title) => change({ title })}
        editable={!busy}
        maxLength={200}
      />
      <PillSelector
        label="Category"
        options={optionsOf(CATEGORIES)}
        value={draft.category}
        onChange={(category) => change({ category })}
      />
      <Field
        label="Description"
        required
        placeholder="Steps to reproduce..."
        value={draft.description}
        onChangeText={(description) => change({ description })}
        editable={!busy}
        multiline
        numberOfLines={5}
        maxLength={5000}
      />
      <PillSelector
        label="Priority"
        options={optionsOf(PRIORITIES)}
        value={draft.priority}
        onChange={(priority) => change({ priority })}
      />
      <Text style={styles.label}>Screenshot</Text>
      <Button
        title={draft.screenshot ? '🖼 Change' : '🖼 Attach from Gallery'}
        accessibilityLabel={draft.screenshot ? 'Change screenshot' : 'Attach from Gallery'}
        variant="secondary"
        disabled={busy}
        onPress={form.attachScreenshot}
      />
      {draft.screenshot && <Picture source={draft.screenshot.data} style={styles.photo} />}
      <Button
        title={busy ? 'Submitting...' : 'Submit Ticket'}
        busy={busy}
        disabled={form.isAttaching}
        onPress={form.submit}
        style={styles.submit}
      />
    </MintPage>
  );
}

const styles = StyleSheet.create({
  label: {
    marginTop: 16,
    marginBottom: 8,
    fontSize: 14,
    fontWeight: '700',
    color: colors.text2,
  },
  photo: { width: '100%', height: 200, marginTop: 12, borderRadius: 12 },
  submit: { minHeight: 52, marginTop: 24 },
});
