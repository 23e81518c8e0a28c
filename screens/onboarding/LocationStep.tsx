/*
 * Asks for a city and passes it to save, which useSave sets up with onNext. The text field and the
 * chips share the place state, so pressing a chip fills the field, and typing a listed name
 * exactly selects its chip. The text stays as typed until submit trims it.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Field } from '@/member-frame/kit/forms/Field';
import { colors } from '@/theme/colors';
import { ChipList } from './steps/ChipList';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

/** This choice is saved as an empty city. */
const ANYWHERE = 'Remote / Anywhere';
const PLACES = [
  'Nairobi',
  'Mombasa',
  'Kisumu',
  'Nakuru',
  'Eldoret',
  'Thika',
  'Kampala',
  'Dar es Salaam',
  'Lagos',
  'Accra',
  ANYWHERE,
];

export default function OnboardingLocationScreen({ onNext, onBack, onSkip }: StepProps) {
  const [place, setPlace] = useState('');
  const { isSaving, save } = useSave(onNext);
  const isReady = place.trim() !== '';
  // The keyboard's submit key calls this as well as the button, so readiness is checked here too.
  // ' Kisumu ' is saved as 'Kisumu'. ANYWHERE passes the check because its label isn't blank, and
  // turns into '' at this point.
  const submit = () => isReady && save({ city: place === ANYWHERE ? '' : place.trim() });
  return (
    <StepPage
      label="Step 7 of 8"
      title="Where are you based?"
      hint="Some tasks require local presence — we'll show you what's nearby"
      onBack={onBack}
      onLater={onSkip}
      isSaving={isSaving}
      isReady={isReady}
      onContinue={submit}
    >
      <Field
        label="City"
        unlabelled
        icon="location-outline"
        placeholder="Type your city..."
        value={place}
        onChangeText={setPlace}
        autoFocus
        autoComplete="street-address"
        maxLength={100}
        onSubmitEditing={submit}
      />
      <Text style={styles.label}>Popular locations</Text>
      <ChipList
        items={PLACES.map((name) => ({ key: name, title: name, selected: place === name }))}
        onPress={(name) => setPlace(String(name))}
      />
    </StepPage>
  );
}

const styles = StyleSheet.create({
  label: { marginTop: 18, fontSize: 14, fontWeight: '700', color: colors.text1 },
});
