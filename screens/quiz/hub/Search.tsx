/*
 * Lets the member narrow and sort the quizzes, with a search field, a row of quick choices and a
 * side panel. The filters belong to the parent: a control passes its change to onChange and shows
 * the value that comes back in filters. The only state kept here is whether the panel is open. Row
 * and panel work on the same filters, so a difficulty chosen in one is also the value of the
 * other.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Chip, SearchField } from '@/member-frame/kit';
import { SidePanel } from '@/member-frame/kit/SidePanel';
import { Strip } from '@/member-frame/kit/Strip';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { countActiveFilters, type Filters, NO_FILTERS } from './categories';
import { CHOICES, ChoiceGroup, Choices } from './choices';

interface SearchProps {
  filters: Filters;
  count: number;
  /**
   * Gets only the fields that change, so the parent has to merge them into its filters; replacing
   * the whole object would lose the rest.
   */
  onChange: (changes: Partial<Filters>) => void;
}

/** Filters the quizzes: by text, with a row of choices, and in a panel with all choices. */
export function Search({ filters, count, onChange }: SearchProps) {
  const [isOpen, setOpen] = useState(false);
  const { sort, difficulty, price } = filters;
  // Leaves out the search text, so typing alone doesn't mark the Filters chip as selected. A sort
  // order other than the default does.
  const activeCount = countActiveFilters(filters);
  // Is -1 if the current sort isn't among the choices; the step below then lands on the first one.
  const sortIndex = CHOICES.sort.findIndex(([, value]) => value === sort);
  // A press on the sort chip moves one choice on, and the remainder leads from the last back to
  // the first: with 4 choices, index 3 gives (3 + 1) % 4 = 0.
  const nextSort = CHOICES.sort[(sortIndex + 1) % CHOICES.sort.length];
  const countText = pluralize(count, 'quiz', 'quizzes');
  return (
    <>
      <SearchField
        value={filters.search}
        onChange={(search) => onChange({ search })}
        placeholder="Search quizzes and categories"
      />
      <View style={styles.tools}>
        <Chip
          icon="☰"
          label={activeCount > 0 ? `Filters  ${activeCount}` : 'Filters'}
          accessibilityLabel={activeCount > 0 ? `Filters, ${activeCount} active` : 'Filters'}
          selected={activeCount > 0}
          onPress={() => setOpen(true)}
        />
        <Chip
          label={`Sort: ${CHOICES.sort[sortIndex]?.[0]}`}
          onPress={() => onChange({ sort: nextSort?.[1] })}
        />
      </View>
      <Strip gap={0}>
        <Choices
          label="Difficulty"
          options={CHOICES.difficulty}
          value={difficulty}
          onChange={(value) => onChange({ difficulty: value })}
        />
        <View style={styles.divider} />
        <Choices
          label="Entry price"
          options={CHOICES.price}
          value={price}
          onChange={(value) => onChange({ price: value })}
        />
        <Text style={styles.count}>{countText}</Text>
      </Strip>
      <FilterPanel
        open={isOpen}
        onClose={() => setOpen(false)}
        filters={filters}
        countText={countText}
        onChange={onChange}
      />
    </>
  );
}

/**
 * Takes the finished text instead of the count, so that the panel's button and the row use the
 * same wording.
 */
interface FilterPanelProps extends Omit<SearchProps, 'count'> {
  open: boolean;
  /** "12 quizzes" */
  countText: string;
  onClose: () => void;
}

/**
 * Passes each choice on at once, so there is nothing to confirm: the "Show" button only closes the
 * panel. Reset restores all of NO_FILTERS, the sort order included, but keeps the search text,
 * which is edited outside the panel.
 */
function FilterPanel({ open, filters, countText, onChange, onClose }: FilterPanelProps) {
  const { sort, difficulty, price, group } = filters;
  return (
    <SidePanel
      open={open}
      onClose={onClose}
      title="Filters"
      maxWidth={380}
      widthShare={0.92}
      footer={
        <>
          <Button
            title="Reset"
            variant="secondary"
            onPress={() => onChange({ ...NO_FILTERS, search: filters.search })}
            style={styles.half}
          />
          <Button title={`Show ${countText}`} onPress={onClose} style={styles.half} />
        </>
      }
    >
      <ChoiceGroup title="DIFFICULTY">
        <Choices
          label="Difficulty"
          options={CHOICES.difficulty}
          value={difficulty}
          onChange={(value) => onChange({ difficulty: value })}
        />
      </ChoiceGroup>
      <ChoiceGroup title="ENTRY PRICE">
        <Choices
          label="Entry price"
          options={CHOICES.anyPrice}
          value={price}
          onChange={(value) => onChange({ price: value })}
        />
      </ChoiceGroup>
      <ChoiceGroup title="CATEGORY">
        <Choices
          label="Category"
          options={CHOICES.anyGroup}
          value={group}
          onChange={(value) => onChange({ group: value })}
        />
      </ChoiceGroup>
      <ChoiceGroup title="SORT BY">
        <Choices
          label="Sort by"
          options={CHOICES.sort}
          value={sort}
          onChange={(value) => onChange({ sort: value })}
        />
      </ChoiceGroup>
    </SidePanel>
  );
}

/**
 * The count's line height equals the divider's height, 38, which centres its text beside the
 * divider; change the two together.
 */
const styles = StyleSheet.create({
  tools: { flexDirection: 'row', flexWrap: 'wrap', marginTop: space.md },
  divider: { width: 1, height: 38, marginRight: space.sm, backgroundColor: colors.border },
  count: { marginRight: space.md, fontSize: 13, lineHeight: 38, color: colors.text2 },
  half: { flex: 1 },
});
