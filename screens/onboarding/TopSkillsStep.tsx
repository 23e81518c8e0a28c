/*
 * Loads the skill list and lets the member choose up to MAX_SKILLS of them, from popular names or
 * by searching. The choice is held as ids, and the chosen, popular and search lists are all built
 * by chipsOf and changed by toggle, so a press in one shows up in the others. Until the skills
 * have loaded, a spinner or a retry page takes the place of the lists. Continue saves the ids in
 * the order they were picked.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text } from 'react-native';
import { api } from '@/api/backend';
import type { Id } from '@/api/methods/route';
import { rowsOf } from '@/member-frame/data/unwrap';
import { Field } from '@/member-frame/kit/forms/Field';
import { ErrorState } from '@/member-frame/kit/states';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { text } from '@/utils/json';
import { ChipList } from './steps/ChipList';
import { StepPage, type StepProps } from './steps/StepPage';
import { useSave } from './steps/useSave';

/**
 * Used by the limit in toggle, the hint and the counter, so they change together.
 */
const MAX_SKILLS = 5;
/**
 * These are matched to the loaded skills by exact name, including capitals. A name without a match
 * gets no chip, so a skill that is renamed on the server drops out of this list until its name is
 * updated here.
 */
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

interface Skill {
  id: Id;
  name: string;
}

/**
 * Reduces the reply to the two values this page uses. The cast on the id is for TypeScript and
 * checks nothing at run time.
 */
async function readSkills(): Promise<Skill[]> {
  const reply = await api.read('/api/tasks/categories');
  return rowsOf(reply, 'categories').map((skill) => ({
    id: skill.id as Id,
    name: text(skill.name),
  }));
}

export default function OnboardingTopSkillsScreen({ onNext, onBack, onSkip }: StepProps) {
  // The whole result is kept as well as its parts, because the error page needs load.reload to try
  // again.
  const load = useAsync(readSkills, []);
  // The empty default lets the lookups below run while there is no data yet.
  const { data: skills = [], loading, error } = load;
  const [chosenIds, setChosenIds] = useState<Id[]>([]);
  // Separate from the search text, so closing the search panel and opening it again brings back
  // what was typed.
  const [isSearching, setSearching] = useState(false);
  const [search, setSearch] = useState('');
  const { isSaving, save } = useSave(onNext);

  // Works from the previous list rather than the one last drawn, so quick presses build on each
  // other and can't pass the limit.
  const toggle = (id: Id) =>
    setChosenIds((previous) => {
      // Removal is tried before the limit, so a full list can still be changed. From [1, 2, 3, 4,
      // 5], pressing 3 gives [1, 2, 4, 5].
      if (previous.includes(id)) return previous.filter((other) => other !== id);
      // A new pick goes at the end. With five chosen, the same array is returned, so pressing a
      // sixth changes nothing.
      return previous.length < MAX_SKILLS ? [...previous, id] : previous;
    });
  // Accepts undefined because two of the lists look skills up with find. flatMap turns such a gap
  // into no chip at all, where map would leave a hole for ChipList to handle.
  const chipsOf = (list: (Skill | undefined)[]) =>
    list.flatMap((skill) =>
      skill ? { key: skill.id, title: skill.name, selected: chosenIds.includes(skill.id) } : [],
    );
  // A blank search gives no matches. Without this test it would list all the skills, since each
  // name includes ''. Capitals don't matter: 'DATA' finds 'Data Entry'.
  const matches = search.trim()
    ? skills.filter(({ name }) => name.toLowerCase().includes(search.toLowerCase()))
    : [];

  return (
    <StepPage
      label="Step 6 of 8"
      title="What can you do?"
      hint={`Pick up to ${MAX_SKILLS} skills — we'll match you to relevant work`}
      onBack={onBack}
      onLater={onSkip}
      isSaving={isSaving}
      isReady={chosenIds.length > 0}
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
                {chosenIds.length}/{MAX_SKILLS} selected
              </Text>
              <ChipList
                items={chipsOf(chosenIds.map((id) => skills.find((one) => one.id === id)))}
                onPress={toggle}
                icon="close"
              />
            </>
          )}
          <Text style={styles.label}>Popular skills</Text>
          <ChipList
            items={chipsOf(POPULAR.map((name) => skills.find((one) => one.name === name)))}
            onPress={toggle}
            icon="checkmark"
          />
          <Pressable
            role="button"
            aria-expanded={isSearching}
            style={styles.more}
            onPress={() => setSearching(!isSearching)}
          >
            <Icon name="search" size={18} color={colors.greenVal} />
            <Text style={styles.moreText}>
              Don't see your skill? Search all {skills.length} skills
            </Text>
            <Icon
              name={isSearching ? 'chevron-up' : 'chevron-down'}
              size={18}
              color={colors.greenVal}
            />
          </Pressable>
          {isSearching && (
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
              right={search !== '' && <ClearButton onPress={() => setSearch('')} />}
            />
          )}
          {isSearching && <ChipList items={chipsOf(matches)} onPress={toggle} icon="checkmark" />}
          {isSearching && search !== '' && matches.length === 0 && (
            <Text style={styles.none}>No skills match "{search}"</Text>
          )}
        </>
      )}
    </StepPage>
  );
}

/**
 * Shown inside the search field while it has text. The label is needed because the button holds
 * just an icon, which gives a screen reader no words.
 */
function ClearButton({ onPress }: { onPress: () => void }) {
  return (
    <Pressable role="button" aria-label="Clear" style={styles.clear} onPress={onPress}>
      <Icon name="close-circle" size={20} color={colors.text3} />
    </Pressable>
  );
}

/**
 * The clear button is 44 wide around an icon of 20, which leaves room for a finger beside the
 * icon.
 */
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
