/*
 * Shows four pill selectors for the market's filters and sort order. It keeps no state: the
 * selected values come in as choices, and a press goes back to the owner as a partial change.
 */
import { StyleSheet } from 'react-native';
import { Card } from '@/member-frame/kit';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { type Choices, FORMATS, LOCATIONS, SORTS, TIER_OPTIONS } from './filters';

interface FilterPanelProps {
  choices: Choices;
  onChoose: (changes: Partial<Choices>) => void;
}

/** Pressing a selected filter removes it. */
export function FilterPanel({ choices, onChoose }: FilterPanelProps) {
  // Tier also resets the page, because the server applies it and the old page number belongs to
  // another result. Format and location filter the loaded page, so the page stays. Sort has no
  // empty value to return to, so pressing the selected one keeps it.
  const { tier, format, location, sort } = choices;
  return (
    <Card style={styles.panel}>
      <PillSelector
        label="TIER"
        value={tier}
        options={TIER_OPTIONS}
        onChange={(key) => onChoose({ tier: key === tier ? '' : key, page: 1, turned: false })}
      />
      <PillSelector
        label="FORMAT"
        value={format}
        options={FORMATS}
        onChange={(key) => onChoose({ format: key === format ? '' : key })}
      />
      <PillSelector
        label="LOCATION"
        value={location}
        options={LOCATIONS}
        onChange={(key) => onChoose({ location: key === location ? '' : key })}
      />
      <PillSelector
        label="SORT"
        value={sort}
        options={SORTS}
        onChange={(key) => onChoose({ sort: key })}
      />
    </Card>
  );
}

const styles = StyleSheet.create({
  panel: { marginTop: 12, marginBottom: 0, paddingVertical: 4 },
});
