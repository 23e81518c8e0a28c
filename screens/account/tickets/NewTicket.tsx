import { StyleSheet, Text, View } from 'react-native';
import { Button, Chip } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { Page } from '../../../member-frame/kit/older/Page';
import { Picture } from '../../../platform/Picture';
import { colors } from '../../../theme/colors';
import { CATEGORIES, PRIORITIES } from './tickets';
import type { useNewTicket } from './useNewTicket';

interface NewTicketProps {
  form: ReturnType<typeof useNewTicket>;
  onBack: () => void;
}

export function NewTicket({ form, onBack }: NewTicketProps) {
  const { draft, change, busy } = form;
  return (
    <Page title="Report a Bug" onBack={onBack} backLabel="← Back">
      <Field
        label="Title"
        required
        placeholder="Brief title..."
        value={draft.title}
        onChangeText={(title) => change({ title })}
        editable={!busy}
        maxLength={200}
      />
      <Text style={styles.label}>Category</Text>
      <View style={styles.chips}>
        {Object.entries(CATEGORIES).map(([key, { label, icon }]) => (
          <Chip
            key={key}
            icon={icon}
            label={label}
            selected={key === draft.category}
            onPress={() => change({ category: key })}
          />
        ))}
      </View>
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
      <Text style={styles.label}>Priority</Text>
      <View style={styles.chips}>
        {Object.entries(PRIORITIES).map(([key, { label, color }]) => (
          <Chip
            key={key}
            label={label}
            color={color}
            selected={key === draft.priority}
            onPress={() => change({ priority: key })}
          />
        ))}
      </View>
      <Text style={styles.label}>Screenshot</Text>
      <Button
        title={draft.screenshot ? '🖼 Change' : '🖼 Attach from Gallery'}
        accessibilityLabel={draft.screenshot ? 'Change screenshot' : 'Attach from Gallery'}
        variant="secondary"
        disabled={busy}
        onPress={form.attach}
      />
      {draft.screenshot && <Picture source={draft.screenshot.data} style={styles.photo} />}
      <Button
        title={busy ? 'Submitting...' : 'Submit Ticket'}
        busy={busy}
        onPress={form.submit}
        style={styles.submit}
      />
    </Page>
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
  chips: { flexDirection: 'row', flexWrap: 'wrap' },
  photo: { width: '100%', height: 200, marginTop: 12, borderRadius: 12 },
  submit: { minHeight: 52, marginTop: 24 },
});
