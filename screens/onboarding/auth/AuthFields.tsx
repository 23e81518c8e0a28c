/*
 * Renders the form's fields for the chosen tab and method, with the values, the current problem
 * and the change handler all coming from the `signIn` object. propsOf builds the wiring the fields
 * have in common, and each field adds its own label, keyboard and autofill hints. A shared map of
 * inputs lets the keyboard's button move to the next field and lets the effects reveal the field
 * that needs attention. Only the password's visibility is kept here.
 */
import { type ComponentProps, type RefObject, useEffect, useRef, useState } from 'react';
import type { ScrollView, TextInput } from 'react-native';
import { CodeField } from '@/member-frame/kit/forms/CodeField';
import { Eye } from '@/member-frame/kit/forms/Eye';
import { Field } from '@/member-frame/kit/forms/Field';
import { showField } from '@/member-frame/kit/forms/showField';
import { numberIn } from '@/utils/phone';
import { EXAMPLE_PHONE, type FieldName } from './signInCalls';
import type { useSignIn } from './useSignIn';

interface AuthFieldsProps {
  /**
   * Takes its type from the hook itself, so a change to what useSignIn returns shows up here as a
   * type error.
   */
  signIn: ReturnType<typeof useSignIn>;
  page: RefObject<ScrollView | null>;
  /** Called when the member presses the keyboard's own button in the last field. */
  onSubmit: () => void;
}

export function AuthFields({ signIn, page, onSubmit }: AuthFieldsProps) {
  const { form, tab, method, isCodeSent, problem, changeField } = signIn;
  const [isVisible, setVisible] = useState(false);
  const isNew = tab === 'signup';
  // Partial, because the tab, the method and isCodeSent decide which fields are mounted. React
  // sets an entry to null when its input goes away, which is why readers of this map allow for a
  // missing input.
  const inputs = useRef<Partial<Record<FieldName, TextInput | null>>>({});

  // Moves the cursor to a field with an error, and to the code once it was sent. Each happens only
  // once, as the member may type in another field after that.
  useEffect(() => {
    // Depends on the problem object and not on its field name, so a new object for the same field
    // moves the cursor there again.
    if (problem?.field) showField(inputs.current[problem.field] ?? undefined, page.current);
  }, [problem, page]);
  useEffect(() => {
    // The code field is mounted in the same commit that sets isCodeSent, and refs are attached
    // before effects run, so its input is already in the map.
    if (isCodeSent) showField(inputs.current.code ?? undefined, page.current);
  }, [isCodeSent, page]);

  // With `next`, the keyboard button moves on and the keyboard stays open; without it, the button
  // submits the form. For example, propsOf('email', 'password') focuses the password, while
  // propsOf('password') calls onSubmit.
  const propsOf = (name: FieldName, next?: FieldName): Partial<ComponentProps<typeof Field>> => ({
    ref: (node) => {
      inputs.current[name] = node;
    },
    value: form[name],
    onChangeText: (value) => changeField(name, value),
    error: problem?.field === name ? problem.text : undefined,
    returnKeyType: next ? 'next' : 'go',
    submitBehavior: next ? 'submit' : 'blurAndSubmit',
    // Keeps the cursor in the field in browsers.
    blurOnSubmit: false,
    onSubmitEditing: next ? () => inputs.current[next]?.focus() : onSubmit,
  });

  // Props written after the spread override it: the phone field uses this to pass its text through
  // numberIn before storing it. `method` doubles as the name of the field after the full name, so
  // its values must remain field names. Name, phone and email are locked once a code was sent.
  return (
    <>
      {isNew && (
        <Field
          {...propsOf('name', method)}
          label={method === 'phone' ? 'Full name' : 'Your name'}
          icon="person-outline"
          placeholder="Enter your full name"
          autoCapitalize="words"
          autoComplete="name"
          maxLength={80}
          editable={!isCodeSent}
        />
      )}
      {method === 'phone' ? (
        <Field
          {...propsOf('phone')}
          onChangeText={(value) => changeField('phone', numberIn(value))}
          label="Phone number"
          icon="call-outline"
          prefix="+254"
          placeholder={EXAMPLE_PHONE}
          keyboardType="phone-pad"
          autoComplete="tel"
          editable={!isCodeSent}
        />
      ) : (
        <>
          <Field
            {...propsOf('email', 'password')}
            label="Email"
            icon="mail-outline"
            placeholder="Enter your email address"
            keyboardType="email-address"
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete={isNew ? 'email' : 'username'}
            maxLength={200}
            editable={!isCodeSent}
          />
          <Field
            {...propsOf('password')}
            label="Password"
            icon="lock-closed-outline"
            placeholder="Your password"
            secure={!isVisible}
            autoCapitalize="none"
            autoCorrect={false}
            autoComplete={isNew ? 'new-password' : 'current-password'}
            maxLength={200}
            right={<Eye open={isVisible} onPress={() => setVisible(!isVisible)} />}
          />
        </>
      )}
      {isCodeSent && (
        <CodeField {...propsOf('code')} label="Verification code" icon="keypad-outline" />
      )}
    </>
  );
}
