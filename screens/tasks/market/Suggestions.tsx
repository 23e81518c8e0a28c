/*
 * Lists suggestions under a search field and hands the chosen one to the parent unchanged. The
 * text passes through a debounce, then becomes a query for `suggestTasks`, and the results become
 * rows. Nothing is rendered while there are no results.
 */
import { StyleSheet, Text } from 'react-native';
import { suggestTasks, type TaskSuggestion } from '@/member-frame/data/tasks/market';
import { Card } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { colors } from '@/theme/colors';
import { lookUp } from '@/utils/lookUp';

/**
 * Kinds that are missing here are drawn as tasks, with their payout as the label.
 */
const KINDS: Record<string, { emoji: string; label: string }> = {
  skill: { emoji: '🎯', label: 'Skill' },
  task_type: { emoji: '📂', label: 'Type' },
};

interface SuggestionsProps {
  searchText: string;
  onChoose: (suggestion: TaskSuggestion) => void;
}

/** Suggests tasks and skills after a pause in typing. */
export function Suggestions({ searchText, onChoose }: SuggestionsProps) {
  const debouncedText = useDebounced(searchText);
  // Stays empty until typing has paused. After "re" becomes "rea", the debounced text is still
  // "re", so no request starts until both are "rea". Text under two characters never becomes a
  // query.
  const query = debouncedText === searchText && searchText.length >= 2 ? searchText : '';
  const { data = [] } = useAsync(async () => (query ? suggestTasks(query) : undefined), [query]);
  // Tests the current text and not the debounced one, so the list disappears as soon as the text
  // gets too short.
  if (searchText.length < 2 || data.length === 0) return null;
  return (
    <Card style={styles.list}>
      {data.map((suggestion) => {
        const { type, id, name, skill, payout } = suggestion;
        // A payout of 12.5 reads "$12.50"; a missing or zero payout reads "$0".
        const { emoji, label } = lookUp(KINDS, type) ?? {
          emoji: '📋',
          label: payout ? `$${payout.toFixed(2)}` : '$0',
        };
        return (
          <ListRow
            key={`${type} ${id || name}`}
            emoji={emoji}
            title={name}
            text={skill}
            right={<Text style={styles.kind}>{label}</Text>}
            onPress={() => onChoose(suggestion)}
          />
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  list: { marginTop: 8, marginBottom: 0, paddingVertical: 2 },
  kind: { fontSize: 13, fontWeight: '700', color: colors.text2 },
});
