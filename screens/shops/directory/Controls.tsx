/*
 * Renders the search state it is given and keeps none of its own: each press or key stroke builds
 * a new Search and hands it to the parent, which passes it back as a prop. The choice between list
 * and map travels separately through onView, since it does not affect which shops are found. Both
 * two-way choices use one generic Switcher, and the categories become a strip of chips once they
 * have loaded.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Category } from '@/member-frame/data/merchants';
import { Chip, pressedState, SearchField } from '@/member-frame/kit';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { Strip } from '@/member-frame/kit/Strip';
import { Icon, type IconName } from '@/platform/Icon';
import { HAS_MAP } from '@/platform/settings';
import { c, radius, space } from '@/theme/tokens';
import type { Search } from './search';

type DirectoryView = 'list' | 'map';

interface ControlsProps {
  search: Search;
  /**
   * Receives the complete new Search, not a change to it. Callers must spread the current one
   * first, or the other filters would be lost.
   */
  onSearch: (search: Search) => void;
  view: DirectoryView;
  onView: (view: DirectoryView) => void;
  /**
   * Undefined until the categories have loaded. The strip is then left out, and the `unchipped`
   * style fills in its space.
   */
  categories?: readonly Category[];
}

/** The search field and filters, and the choice between list and map. */
export function Controls({ search, onSearch, view, onView, categories }: ControlsProps) {
  const { mode, query, categoryId } = search;
  // Pressing the selected category again clears it: with 7 selected, a press on 7 sends undefined,
  // the same as "All". A category without merchants is shown faded and can't be pressed. Its inner
  // chip is hidden from screen readers, so that they read the one label on the outer View, which
  // also says that there are no merchants yet.
  return (
    <View style={[styles.controls, !categories && styles.unchipped]}>
      <SearchField
        value={query}
        onChange={(text) => onSearch({ ...search, query: text })}
        placeholder="Search shops, services or products"
      />
      <View style={styles.toggles}>
        <Switcher
          value={mode}
          options={[
            { key: 'nearby', label: 'Nearby', icon: 'location-outline' },
            { key: 'browse', label: 'Browse', icon: 'grid-outline' },
          ]}
          onChange={(newMode) => onSearch({ ...search, mode: newMode })}
        />
        {HAS_MAP && (
          <Switcher
            value={view}
            options={[
              { key: 'list', label: 'List', icon: 'list-outline', spokenLabel: 'List view' },
              { key: 'map', label: 'Map', icon: 'map-outline', spokenLabel: 'Map view' },
            ]}
            onChange={onView}
          />
        )}
      </View>
      {categories && (
        <Strip gap={0}>
          <Chip
            label="All"
            selected={categoryId === undefined}
            onPress={() => onSearch({ ...search, categoryId: undefined })}
          />
          {filledFirst(categories).map(({ id, name, icon, merchantCount }) =>
            merchantCount > 0 ? (
              <Chip
                key={id}
                label={name}
                icon={icon}
                selected={id === categoryId}
                onPress={() =>
                  onSearch({ ...search, categoryId: id === categoryId ? undefined : id })
                }
              />
            ) : (
              <View
                key={id}
                accessible
                aria-label={`${name}, no merchants yet`}
                style={styles.unused}
              >
                <View aria-hidden pointerEvents="none">
                  <Chip label={name} icon={icon} />
                </View>
              </View>
            ),
          )}
        </Strip>
      )}
    </View>
  );
}

/**
 * Moves empty categories to the end and keeps the given order within both groups: counts of 0, 4,
 * 0, 2 become 4, 2, 0, 0. It builds a new array, so the readonly input stays unchanged.
 */
const filledFirst = (categories: readonly Category[]): Category[] => [
  ...categories.filter(({ merchantCount }) => merchantCount > 0),
  ...categories.filter(({ merchantCount }) => merchantCount === 0),
];

interface Segment<Key> {
  key: Key;
  label: string;
  icon: IconName;
  /**
   * For screen readers, where the visible label is too short to be clear by itself, as "List" is.
   * Without it, the visible label is spoken.
   */
  spokenLabel?: string;
}

interface SwitcherProps<Key> {
  value: Key;
  options: readonly Segment<Key>[];
  onChange: (key: Key) => void;
}

/**
 * Key is inferred from the options and value, so onChange gets the exact union, such as 'list' |
 * 'map', and not a plain string. The selected key comes from the parent: a press changes nothing
 * here until a new `value` arrives.
 */
function Switcher<Key extends string>({ value, options, onChange }: SwitcherProps<Key>) {
  // Without enough room the icons are dropped and the labels stay, since a label is clear without
  // its icon but not the other way round.
  const hasIcons = useHasRoom(360);
  return (
    <View style={styles.toggle}>
      {options.map(({ key, label, icon, spokenLabel = label }) => {
        // The selected state is shown by colour and weight and also goes to pressedState, so it
        // does not depend on sight alone.
        const isOn = key === value;
        return (
          <Pressable
            key={key}
            role="button"
            aria-label={spokenLabel}
            {...pressedState(isOn)}
            onPress={() => onChange(key)}
            style={[styles.half, isOn && styles.on]}
          >
            {hasIcons && <Icon name={icon} size={15} color={isOn ? c.white : c.textSoft} />}
            <Text numberOfLines={1} style={[styles.label, isOn && styles.onLabel]}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * `toggle` and `half` have flex 1: two switchers share the row equally, and where there is no map,
 * the mode switcher takes the full width.
 */
const styles = StyleSheet.create({
  // Small gaps, so that a small phone shows the first shop without scrolling.
  controls: { gap: 6, marginTop: 2 - space.lg },
  // Replaces the space below the `Chips` when they are hidden.
  unchipped: { marginBottom: space.sm },
  toggles: { flexDirection: 'row', gap: space.sm },
  toggle: {
    flex: 1,
    flexDirection: 'row',
    padding: 2,
    borderRadius: radius.md,
    backgroundColor: c.chip,
  },
  half: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    minHeight: 40,
    borderRadius: 12,
  },
  on: { backgroundColor: c.green },
  label: { flexShrink: 1, fontSize: 13, fontWeight: '600', color: c.textSoft },
  onLabel: { fontWeight: '700', color: c.white },
  unused: { opacity: 0.4 },
});
