/*
 * Runs a whole form from typing to sending, with a simulated request instead of a server.
 * `useForm` holds the values and gives each field its props; `check` supplies the messages for bad
 * input, `send` waits and then succeeds or throws, and the outcome goes to `onDone` or
 * `onFailure`. The photo picker at the end keeps its own state and is not part of what is sent.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Row, Section } from '@/member-frame/kit';
import { AmountField } from '@/member-frame/kit/forms/AmountField';
import { CodeField } from '@/member-frame/kit/forms/CodeField';
import { Field } from '@/member-frame/kit/forms/Field';
import { Select } from '@/member-frame/kit/forms/Select';
import { Stepper } from '@/member-frame/kit/forms/Stepper';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { type PickedFile, pickImage } from '@/member-frame/kit/media';
import { useAction } from '@/member-frame/kit/useAction';
import { Picture } from '@/platform/Picture';
import { bvAlert } from '@/services/alert';
import { space, type } from '@/theme/tokens';
import { messageOf } from '@/utils/failure';
import { pause } from '@/utils/pause';
import { amountIn } from '@/utils/typed';
import { TOWNS } from './examples';

const TOWN_OPTIONS = TOWNS.map((town) => ({ value: town, label: town }));

/** A form with every kind of field and error. */
export function Inputs() {
  // Amounts and the code are kept as typed text, and only the count is a number. Price has no rule
  // in `check`, so it may stay empty.
  const form = useForm({
    name: 'example',
    initial: { name: '', town: '', amount: '', price: '', code: '', count: 1 },
    // Each entry is false when the field is fine and a message when it is not. An amount of 9 gets
    // the message and 10 passes. The code is judged by length alone, so six characters of any kind
    // get through here.
    check: ({ name, town, amount, code }) => ({
      name: !name && 'Say who it is for.',
      town: !town && 'Choose a town.',
      amount: amountIn(amount) < 10 && 'The smallest amount is KSh 10.',
      code: code.length < 6 && 'Enter the 6-digit code we sent you.',
    }),
    // The code 000000 is long enough to pass `check` and then fails here, which is the way to see
    // an error that only a server could find. The pause leaves time to see the busy button.
    send: async ({ name, code }) => {
      await pause(600);
      if (code === '000000') throw new Error('That code has expired.');
      return { name };
    },
    // Shows the failure at the code field. `form` can be used inside its own options because this
    // runs only after `useForm` has returned. The written return type is needed: without it
    // TypeScript would have to infer `form` from itself.
    onFailure: (error): boolean => form.showProblems({ code: messageOf(error) }),
    onDone: ({ name }) => bvAlert('Sent', name),
  });
  // The second code field only mirrors the first and has no change handler. Discard empties the
  // name and the code but spreads the other values back in, so town, amount, price and count
  // survive it.
  return (
    <Section title="Typed and sent">
      <Field label="Name" icon="person-outline" {...form.text('name')} />
      <Select label="Town" options={TOWN_OPTIONS} {...form.field('town')} />
      <AmountField label="Amount" prefix="KSh" {...form.text('amount')} />
      <AmountField label="Price in dollars" prefix="$" maxDecimals={2} {...form.text('price')} />
      <CodeField label="Verification code" icon="keypad-outline" {...form.text('code')} />
      <CodeField label="Code" unlabelled large placeholder="••••••" value={form.values.code} />
      <Row style={styles.row}>
        <Stepper
          value={form.values.count}
          max={5}
          lessLabel="Fewer"
          moreLabel="More"
          onChange={(count) => form.change({ count })}
        />
      </Row>
      <Row style={styles.row}>
        <Button title="Send" busy={form.busy} onPress={form.submit} />
        <Button
          title="Discard"
          variant="secondary"
          onPress={() => form.fill({ ...form.values, name: '', code: '' })}
        />
      </Row>
      <PhotoInput />
    </Section>
  );
}

/** A photo as `pickImage` returns it, which is a small copy in a file. */
function PhotoInput() {
  const [photo, setPhoto] = useState<PickedFile>();
  const picking = useAction(async () => {
    const newPhoto = await pickImage();
    // A pick that returns nothing leaves the earlier photo in place.
    if (newPhoto) setPhoto(newPhoto);
  });
  return (
    <View style={styles.photo}>
      <Button title="Choose a photo" variant="secondary" onPress={picking.run} />
      {picking.problem && <Text style={type.small}>{picking.problem}</Text>}
      {photo && <Text style={type.small}>{photo.name}</Text>}
      {photo && <Picture source={photo.data} style={styles.small} accessibilityLabel="Small" />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexWrap: 'wrap', gap: space.md, marginTop: space.md },
  photo: { gap: space.sm, marginTop: space.md },
  small: { width: 160, height: 120 },
});
