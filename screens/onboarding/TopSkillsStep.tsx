import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { api } from '../../api/backend';
import type { Id } from '../../api/methods/row';
import { rowsOf } from '../../member-frame/data/unwrap';
import { Field } from '../../member-frame/kit/forms/Field';
import { ErrorState } from '../../member-frame/kit/states';
import { useAsync } from '../../member-frame/kit/useAsync';
import { Icon } from '../../platform/Icon';
import { colors } from '../../theme/colors';
import { space } from '../../theme/tokens';
import { text } from '../../utils/json';
import { ChipList } from './steps/ChipList';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

const MOST = 5;
const POPULAR = [
  'Virtual Assistant',
  'Social Media',
  'Data Entry',
  'Content Writing',
  'Transcription',
  'Customer Support',
  'Graphic Design',
  'Research',
  'Email Marketing',
  'SEO',
];

interface Category {
  id: Id;
  name: string;
}

async function readCategories(): Promise<Category[]> {
  const reply = await api.read('/api/tasks/categories');
  return rowsOf(reply, 'categories').map((category) => ({
    id: category.id as Id,
    name: text(category.name),
  }));
}

export default function OnboardingTopSkillsScreen({ onNext, onBack, onSkip }: StepProps) {
  const load = useAsync(readCategories, []);
  const { data: categories = [], loading, error } = load;
  const [chosenIds, setChosenIds] = useState<Id[]>([]);
  const [searching, setSearching] = useState(false);
  const [search, setSearch] = useState('');
  const { saving, save } = useSave(onNext);

  const toggle = (id: Id) =>
    setChosenIds((previous) => {
      if (previous.includes(id)) return previous.filter((other) => other !== id);
      return previous.length < MOST ? [...previous, id] : previous;
    });
  const chips = (skills: (Category | undefined)[]) =>
    skills.flatMap((category) =>
      category
        ? { key: category.id, title: category.name, chosen: chosenIds.includes(category.id) }
        : [],
    );
  const matches = search.trim()
    ? categories.filter(({ name }) => name.toLowerCase().includes(search.toLowerCase()))
    : [];

  return (
    <StepPage
      label="Step 6 of 8"
      title="What can you do?"
      line={`Pick up to ${MOST} skills — we'll match you to relevant work`}
      onBack={onBack}
      onLater={onSkip}
      saving={saving}
      ready={chosenIds.length > 0}
      onContinue={() => save({ top_skill_ids: chosenIds })}
    >
      {loading ? (
        <ActivityIndicator size="large" color={colors.greenVal} style={styles.loading} />
      ) : error ? (
        <ErrorState code={error} onRetry={load.reload} />
      ) : (
        <>
          {chosenIds.length > 0 && (
            <>
              <Text style={styles.count}>
                {chosenIds.length}/{MOST} selected
              </Text>
              <ChipList
                items={chips(chosenIds.map((id) => categories.find((one) => one.id === id)))}
                onPress={toggle}
                mark="close"
              />
            </>
          )}
          <Text style={styles.label}>Popular skills</Text>
          <ChipList
            items={chips(POPULAR.map((name) => categories.find((one) => one.name === name)))}
            onPress={toggle}
            mark="checkmark"
          />
          <Pressable
            role="button"
            aria-expanded={searching}
            style={styles.more}
            onPress={() => setSearching(!searching)}
          >
            <Icon name="search" size={18} color={colors.greenVal} />
            <Text style={styles.moreText}>
              Don't see your skill? Search all {categories.length} skills
            </Text>
            <Icon
              name={searching ? 'chevron-up' : 'chevron-down'}
              size={18}
              color={colors.greenVal}
            />
          </Pressable>
          {searching && (
            <Field
              label="Search skills"
              unlabelled
              icon="search"
              placeholder="Type a skill name..."
              value={search}
              onChangeText={setSearch}
              autoFocus
              autoCorrect={false}
              autoComplete="off"
              maxLength={60}
              right={search !== '' && <Clear onPress={() => setSearch('')} />}
            />
          )}
          {searching && <ChipList items={chips(matches)} onPress={toggle} mark="checkmark" />}
          {searching && search !== '' && matches.length === 0 && (
            <Text style={styles.none}>No skills match "{search}"</Text>
          )}
        </>
      )}
    </StepPage>
  );
}

function Clear({ onPress }: { onPress: () => void }) {
  return (
    <Pressable role="button" aria-label="Clear" style={styles.clear} onPress={onPress}>
      <Icon name="close-circle" size={20} color={colors.text3} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  loading: { marginVertical: 60 },
  count: { marginTop: 14, fontSize: 14, fontWeight: '700', color: colors.greenVal },
  label: { marginTop: 18, fontSize: 14, fontWeight: '700', color: colors.text1 },
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 52,
    marginTop: 18,
    paddingHorizontal: 14,
    borderRadius: 14,
    backgroundColor: colors.bg3,
  },
  moreText: { flex: 1, fontSize: 14, fontWeight: '600', color: colors.greenVal },
  clear: {
    marginRight: -space.md,
    width: 44,
    alignSelf: 'stretch',
    alignItems: 'center',
    justifyContent: 'center',
  },
  none: { marginTop: 10, fontSize: 14, color: colors.text2 },
});
