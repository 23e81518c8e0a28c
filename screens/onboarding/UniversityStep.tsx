/*
 * Lets the member pick a listed university or use a name of their own, then saves the pick as
 * university_name. The search text narrows the list but isn't saved by itself: a row has to be
 * pressed to set choice. When no listed name matches, a row offers the typed text instead.
 */
import { useState } from 'react';
import { Field } from '@/member-frame/kit/forms/Field';
import { Choice } from './steps/Choice';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

const UNIVERSITIES = [
  'University of Nairobi',
  'Kenyatta University',
  'Strathmore University',
  'JKUAT',
  'Moi University',
  'USIU-Africa',
  'Mount Kenya University',
  'Maseno University',
  'Egerton University',
  'Daystar University',
];

export default function OnboardingUniversityScreen({ onNext, onBack, onSkip }: StepProps) {
  const [search, setSearch] = useState('');
  // Kept apart from the search, so a pick stays in force when further typing hides its row. While
  // it is '', Continue calls save with undefined.
  const [choice, setChoice] = useState('');
  const { isSaving, save } = useSave(onNext);
  const query = search.toLowerCase();
  // An empty query is part of each name, so the full list shows at first. 'ken' leaves Kenyatta
  // University and Mount Kenya University.
  const matches = UNIVERSITIES.filter((name) => name.toLowerCase().includes(query));
  // Trimmed because this text can become the saved name. It also stops a search of spaces from
  // being offered as one.
  const entry = search.trim();
  return (
    <StepPage
      label="Step 6 of 9"
      progress={62}
      title="Where do you study?"
      hint="Join campus leaderboards & events."
      onBack={onBack}
      onSkip={onSkip}
      isSaving={isSaving}
      onContinue={() => save(choice ? { university_name: choice } : undefined)}
    >
      <Field
        label="University"
        unlabelled
        placeholder="🔍 Search university..."
        value={search}
        onChangeText={setSearch}
        autoCorrect={false}
        maxLength={100}
      />
      {matches.map((name) => (
        <Choice
          key={name}
          title={name}
          selected={choice === name}
          onPress={() => setChoice(name)}
        />
      ))}
      {matches.length === 0 && entry !== '' && (
        <Choice
          title={`Use "${entry}"`}
          selected={choice === entry}
          onPress={() => setChoice(entry)}
        />
      )}
    </StepPage>
  );
}
