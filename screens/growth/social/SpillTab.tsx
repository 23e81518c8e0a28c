import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { createSpill, spillOnce } from '../../../member-frame/data/spills';
import { Button, Card, Row } from '../../../member-frame/kit';
import { Field } from '../../../member-frame/kit/forms/Field';
import { useFormDraft } from '../../../member-frame/kit/forms/useFormDraft';
import { Notice } from '../../../member-frame/kit/Notice';
import { useAction } from '../../../member-frame/kit/useAction';
import { bvAlert } from '../../../services/alert';
import { colors } from '../../../theme/colors';

const [MIN_LENGTH, MAX_LENGTH] = [12, 280];

export function SpillTab() {
  const [{ prompt }, change, forget] = useFormDraft('spill', () => ({ prompt: '' }));
  const [isPosted, setPosted] = useState(false);
  const posting = useAction(createSpill, {
    alert: 'Not posted',
    draft: { args: [prompt.trim()], forget },
    once: spillOnce,
    onDone: (_, [sentPrompt]) => {
      if (sentPrompt !== prompt.trim()) return;
      change({ prompt: '' });
      setPosted(true);
    },
  });
  const isTooShort = prompt.length < MIN_LENGTH;
  return (
    <>
      <Card>
        <Row style={styles.head}>
          <Text style={styles.label}>POST ANONYMOUSLY</Text>
          <Text style={styles.small}>280 characters max</Text>
        </Row>
        <Field
          label="Your spill"
          unlabelled
          multiline
          placeholder="What happened in your last round?"
          value={prompt}
          onChangeText={(newPrompt) => {
            change({ prompt: newPrompt });
            setPosted(false);
          }}
          maxLength={MAX_LENGTH}
        />
        <Button
          title={isPosted ? 'Posted' : 'Post'}
          busy={posting.busy}
          style={isTooShort && styles.pale}
          onPress={() =>
            isTooShort ? bvAlert('Minimum 12 characters') : void posting.run(prompt.trim())
          }
        />
        <Text style={styles.text}>Your name is never attached. Twelve characters minimum.</Text>
      </Card>
      <Notice
        title="Anonymous to taskers, not to us"
        text="Nobody sees who posted. Every spill is tied to an account internally and moderated."
      />
      <Text style={[styles.text, styles.none]}>No spills yet. Be the first.</Text>
    </>
  );
}

const styles = StyleSheet.create({
  none: { marginBottom: 16 },
  head: { flexWrap: 'wrap', justifyContent: 'space-between', gap: 8 },
  label: { fontSize: 13, fontWeight: '800', color: colors.text1 },
  small: { fontSize: 13, color: colors.text3 },
  pale: { opacity: 0.5 },
  text: { marginTop: 10, fontSize: 14, lineHeight: 20, color: colors.text2 },
});
