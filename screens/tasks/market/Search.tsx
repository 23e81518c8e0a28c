/*
 * Controls the text search and filters of a task list without holding the chosen values itself:
 * `choices` comes in from the parent, and each edit goes back as a partial change through
 * `onChoose`. Only the visibility of the filter panel and of the suggestion list is local state.
 * Typing opens the suggestions; submitting, picking one or leaving the field closes them.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button, Chip, SearchField } from '@/member-frame/kit';
import { FilterPanel } from './FilterPanel';
import { type Choices, SORTS } from './filters';
import { Suggestions } from './Suggestions';

interface SearchProps {
  choices: Choices;
  onChoose: (changes: Partial<Choices>) => void;
  onTask: (taskId: number) => void;
  onSubmit: () => void;
}

/** Searches the open tasks, with suggestions and filters. */
export function Search({ choices, onChoose, onTask, onSubmit }: SearchProps) {
  const { search, format, location } = choices;
  const [isPanelOpen, setPanelOpen] = useState(false);
  // Leaving the field clears this after 200 ms rather than at once, because a tap on a suggestion
  // can blur the field first and the row must still be mounted to receive the press.
  const [isSuggesting, setSuggesting] = useState(false);
  // Empty strings mean no filter, so format 'job' with location '' counts 1 and the closed button
  // reads "Filters (1)". The tier is not counted.
  const count = [format, location].filter(Boolean).length;
  // A new query goes back to page 1, since the old page number belongs to the previous results.
  const searchFor = (query: string) => onChoose({ search: query, page: 1, turned: false });
  return (
    <>
      <SearchField
        value={search}
        onChange={(query) => {
          setSuggesting(true);
          searchFor(query);
        }}
        placeholder="Search open tasks by skill, domain or keyword"
        onSubmit={() => {
          setSuggesting(false);
          onSubmit();
        }}
        onBlur={() => setTimeout(() => setSuggesting(false), 200)}
      />
      {isSuggesting && (
        <Suggestions
          searchText={search}
          onChoose={({ type, id, name }) => {
            setSuggesting(false);
            // Skills and task types become the search text by name; other kinds are opened as a
            // task by id.
            if (type === 'skill' || type === 'task_type') searchFor(name);
            else onTask(id);
          }}
        />
      )}
      <Button
        title={isPanelOpen ? 'Hide filters' : count > 0 ? `Filters (${count})` : 'Filters'}
        icon="options-outline"
        variant="secondary"
        onPress={() => setPanelOpen(!isPanelOpen)}
        style={styles.filters}
      />
      {isPanelOpen && <FilterPanel choices={choices} onChoose={onChoose} />}
    </>
  );
}

interface SortChipsProps {
  value: Choices['sort'];
  onChange: (sort: Choices['sort']) => void;
}

export function SortChips({ value, onChange }: SortChipsProps) {
  return (
    <View style={styles.sorts}>
      {SORTS.map(({ key, label }) => (
        <Chip key={key} label={label} selected={key === value} onPress={() => onChange(key)} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  filters: { alignSelf: 'flex-start', marginTop: 10, minHeight: 42 },
  sorts: { flexDirection: 'row', flexWrap: 'wrap', marginTop: 10, marginBottom: 4 },
});
