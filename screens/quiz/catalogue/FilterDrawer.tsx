/*
 * Shows the explore filters in a side panel, one group of options for each filter. A choice goes
 * to the parent through `onChange` at once, as a full copy of the filters with one field replaced,
 * so there is no draft to apply or discard. The "Show" button therefore just closes the panel,
 * while "Reset" sends NO_FILTERS and leaves it open.
 */
import { StyleSheet } from 'react-native';
import { Button } from '@/member-frame/kit';
import { SidePanel } from '@/member-frame/kit/SidePanel';
import { ChoiceGroup, Choices } from '@/screens/quiz/hub/choices';
import { type CategoryChoice, CHOICES, type ExploreFilters, NO_FILTERS } from './filters';

interface FilterDrawerProps {
  open: boolean;
  filters: ExploreFilters;
  categories: readonly CategoryChoice[];
  /** How many quizzes match the filters. */
  count: number;
  onChange: (filters: ExploreFilters) => void;
  onClose: () => void;
}

export function FilterDrawer(props: FilterDrawerProps) {
  const { open, filters, categories, count, onChange, onClose } = props;
  // Each entry is title, field of ExploreFilters, then options as label and key. `as const` keeps
  // the field names literal, which lets `filters[name]` type-check.
  const groups = [
    ['Difficulty', 'difficulty', CHOICES.difficulty],
    ['Price', 'price', CHOICES.price],
    ['Category', 'category', categories.map(({ name, key }) => [name, key] as const)],
    ['Sort by', 'sort', CHOICES.sort],
  ] as const;
  return (
    <SidePanel
      open={open}
      onClose={onClose}
      title="Filters"
      maxWidth={290}
      widthShare={0.92}
      footer={
        <>
          <Button title="Reset" variant="secondary" onPress={() => onChange(NO_FILTERS)} />
          <Button title={`Show ${count} quizzes`} onPress={onClose} style={styles.show} />
        </>
      }
    >
      {groups.map(([title, name, options]) => (
        <ChoiceGroup key={name} title={title}>
          <Choices
            label={title}
            options={options}
            value={filters[name]}
            onChange={(key) => onChange({ ...filters, [name]: key })}
          />
        </ChoiceGroup>
      ))}
    </SidePanel>
  );
}

const styles = StyleSheet.create({ show: { flex: 1 } });
