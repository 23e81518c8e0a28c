/*
 * Lets the member post a short anonymous text. `useForm` holds the text and sends it, while this
 * component checks the minimum length and remembers whether the last post went through. Typing
 * again clears that memory, so "Posted" only describes a text that has just been sent.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { createSpill, spillOnce } from '@/member-frame/data/spills';
import { Button, Card, Row } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { Notice } from '@/member-frame/kit/Notice';
import { bvAlert } from '@/services/alert';
import { colors, mintType } from '@/theme/colors';

/**
 * The texts on the screen and in the alert spell out both numbers, so they have to change along
 * with these.
 */
const [MIN_LENGTH, MAX_LENGTH] = [12, 280];

export function SpillTab() {
  const [isPosted, setPosted] = useState(false);
  const form = useForm({
    name: 'spill',
    whenSent: 'empty',
    initial: { prompt: '' },
    send: createSpill,
    alert: 'Not posted',
    once: spillOnce,
    onDone: () => setPosted(true),
  });
  const { prompt } = form.values;
  // Counts every character, spaces included: 11 are too few, 12 are enough. The button only turns
  // pale and stays pressable, so that a press can explain the minimum.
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
          maxLength={MAX_LENGTH}
          {...form.text('prompt')}
          onChangeText={(newPrompt) => {
            // Replaces the handler that `form.text` supplies, so it must update the form itself.
            // It has to stay after the spread to take effect.
            form.change({ prompt: newPrompt });
            setPosted(false);
          }}
        />
        <Button
          title={isPosted && !prompt ? 'Posted' : 'Post'}
          busy={form.busy}
          style={isTooShort && styles.pale}
          onPress={() => (isTooShort ? bvAlert('Minimum 12 characters') : form.submit())}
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
  text: { ...mintType.body, marginTop: 10 },
});
