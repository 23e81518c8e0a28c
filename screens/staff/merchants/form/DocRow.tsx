/*
 * Shows one document slot as a card, with buttons that depend on whether the slot is filled. The
 * slot belongs to the form: picking or removing a document just reports a new value through
 * `onChange`, and nothing is uploaded until the form is saved.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { pickDocument } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { DocumentSlot } from './values';

interface DocRowProps {
  title: string;
  /**
   * Undefined means an empty slot. A slot without a `file` is filled too, by a document that was
   * saved earlier, so it also shows "Replace" and "Remove".
   */
  value: DocumentSlot | undefined;
  onChange: (slot: DocumentSlot | undefined) => void;
}

/** One document that staff can upload, replace or remove. */
export function DocRow({ title, value, onChange }: DocRowProps) {
  const picking = useAction(
    async () => {
      const file = await pickDocument();
      // If no file comes back, the slot keeps what it had. The name is stored beside the file
      // because it must remain on the card after a save has dropped the file.
      if (file) onChange({ name: file.name, file });
    },
    { alert: 'Not added' },
  );
  return (
    <Card>
      <Text style={type.h3}>{title}</Text>
      <View style={styles.state}>
        {value && <Icon name="checkmark-circle" size={18} color={c.green} />}
        <Text numberOfLines={1} ellipsizeMode="middle" style={[type.small, styles.name]}>
          {value?.name ?? 'PDF or image · up to 10 MB'}
        </Text>
      </View>
      <View style={styles.buttons}>
        <Button
          title={value ? 'Replace' : 'Upload'}
          accessibilityLabel={`${value ? 'Replace' : 'Upload'} ${title}`}
          icon="cloud-upload-outline"
          variant="secondary"
          busy={picking.busy}
          onPress={picking.run}
        />
        {value && (
          <Button
            title="Remove"
            accessibilityLabel={`Remove ${title}`}
            variant="secondary"
            onPress={() => onChange(undefined)}
          />
        )}
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  state: { flexDirection: 'row', alignItems: 'center', gap: 6, marginTop: 4 },
  name: { flex: 1 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm, marginTop: 10 },
});
