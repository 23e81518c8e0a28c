/*
 * Collects the link to a post and one screenshot, and sends them for review. The values, the busy
 * flag and the sending belong to the proof hook, called by the page; this component just shows
 * them and passes on what the member does.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Picture } from '@/platform/Picture';
import { c, radius, type } from '@/theme/tokens';
import type { useProof } from './useProof';

interface ProofFormProps {
  /**
   * Taken from the hook's return type, so a change to the hook shows up here as a type error. The
   * import is type-only, because the hook is never called here.
   */
  proof: ReturnType<typeof useProof>;
  /** Members without a verified phone can fill it in, but not send it. */
  maySend: boolean;
}

/**
 * In the link field, editable and style come after the spread of form.text('link'), so they win
 * over props of the same name from it. While a send is running, the link is locked and the
 * screenshot can't be removed.
 */
export function ProofForm({ proof, maySend }: ProofFormProps) {
  const { form, pickScreenshot } = proof;
  // Decides between the preview and the button for adding one, so there is one screenshot at most.
  // Removing it sets undefined, which brings the button back.
  const { screenshot } = form.values;
  return (
    <Card style={styles.card}>
      <Text style={styles.text}>
        Like, comment on and share the post, then paste its link and add one screenshot that shows
        all three.
      </Text>
      <Field
        label="Post link"
        unlabelled
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="url"
        maxLength={500}
        placeholder="https://www.tiktok.com/@brivano/video/…"
        {...form.text('link')}
        editable={!form.busy}
        style={styles.field}
      />
      {screenshot ? (
        <Row style={styles.row}>
          <Picture
            source={screenshot.data}
            accessibilityLabel="Your screenshot"
            style={styles.photo}
          />
          <TextLink
            title="Remove"
            disabled={form.busy}
            onPress={() => form.change({ screenshot: undefined })}
          />
        </Row>
      ) : (
        <Button
          title="Add screenshot"
          icon="image-outline"
          variant="secondary"
          onPress={pickScreenshot}
        />
      )}
      <Button
        title={form.busy ? 'Sending…' : 'Send for review'}
        disabled={!maySend}
        busy={form.busy}
        onPress={form.submit}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  text: { ...type.body, lineHeight: 20, color: c.textSoft },
  field: { marginTop: 0 },
  row: { gap: 10 },
  photo: { width: 72, height: 72, borderRadius: radius.sm },
});
