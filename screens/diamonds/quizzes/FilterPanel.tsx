/*
 * Lets the member sort and narrow the quiz list in a side panel. It holds no choices of its own:
 * the marks come from `filters`, and a tap sends just the changed field through `onChange`, for
 * the caller to merge and pass back. `Group` makes each set of options a radio group, and
 * `FilterOption` draws one option in it.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { SidePanel } from '@/member-frame/kit/SidePanel';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';
import type { Filters } from './catalogue';

interface FilterPanelProps {
  open: boolean;
  onClose: () => void;
  filters: Filters;
  /**
   * Each name is also the React key and the value compared with `filters.topic`, so the names must
   * be unique.
   */
  topics: string[];
  /**
   * Gets only the field that changed, so the caller must keep the others. A cleared topic comes as
   * `{ topic: undefined }`: the key is there, and a merge that skips undefined values would leave
   * the old topic on.
   */
  onChange: (changes: Partial<Filters>) => void;
  /**
   * Separate from `onClose`: "Clear all" doesn't close the panel by itself.
   */
  onClear: () => void;
}

/** Each choice changes the list behind the panel at once. */
export function FilterPanel(props: FilterPanelProps) {
  const { open, onClose, filters, topics, onChange, onClear } = props;
  // An undefined `topic` means no limit, and marks "All topics". Tapping the chosen topic again
  // also sends undefined, so it works as a switch, while tapping the chosen `sort` or `show` just
  // sends the same value once more.
  const { sort, show, topic } = filters;
  // "Show results" only closes the panel. There is nothing left to apply, because the choices have
  // already gone out one by one.
  return (
    <SidePanel
      open={open}
      onClose={onClose}
      title="Filters"
      maxWidth={360}
      widthShare={0.86}
      footer={
        <>
          <Button title="Clear all" variant="secondary" onPress={onClear} style={styles.grow} />
          <Button title="Show results" onPress={onClose} style={styles.grow} />
        </>
      }
    >
      <Group title="Sort by">
        <FilterOption
          label="Most played"
          hint="What other members play most"
          selected={sort === 'popular'}
          onPress={() => onChange({ sort: 'popular' })}
        />
        <FilterOption
          label="A to Z"
          hint="Alphabetical by topic"
          selected={sort === 'az'}
          onPress={() => onChange({ sort: 'az' })}
        />
      </Group>
      <Group title="Show">
        <FilterOption
          label="All quizzes"
          selected={show === 'all'}
          onPress={() => onChange({ show: 'all' })}
        />
        <FilterOption
          label="New to me"
          hint="You have not played these yet"
          selected={show === 'new'}
          onPress={() => onChange({ show: 'new' })}
        />
        <FilterOption
          label="Already played"
          hint="Play them again any time"
          selected={show === 'played'}
          onPress={() => onChange({ show: 'played' })}
        />
      </Group>
      <Group title="Topic">
        <FilterOption
          label="All topics"
          selected={topic === undefined}
          onPress={() => onChange({ topic: undefined })}
        />
        {topics.map((name) => (
          <FilterOption
            key={name}
            label={name}
            selected={name === topic}
            onPress={() => onChange({ topic: name === topic ? undefined : name })}
          />
        ))}
      </Group>
    </SidePanel>
  );
}

/**
 * The capitals are only for the eye; the group's label keeps the normal spelling for screen
 * readers.
 */
function Group({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View role="radiogroup" aria-label={title}>
      <Text style={styles.title}>{title.toUpperCase()}</Text>
      {children}
    </View>
  );
}

interface FilterOptionProps {
  label: string;
  /**
   * Shown under the label and read out after it, as in "A to Z. Alphabetical by topic". Without it
   * the label stands alone.
   */
  hint?: string;
  selected: boolean;
  onPress: () => void;
}

/**
 * Selection shows in the icon and in bolder, green text, and `aria-checked` tells it to screen
 * readers. The option doesn't block a tap when it is already selected; what that does is decided
 * by its `onPress`.
 */
function FilterOption({ label, hint, selected, onPress }: FilterOptionProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={hint ? `${label}. ${hint}` : label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <View style={styles.grow}>
        <Text style={[styles.label, selected && styles.on]}>{label}</Text>
        {hint && <Text style={type.small}>{hint}</Text>}
      </View>
      <Icon
        name={selected ? 'checkmark-circle' : 'ellipse-outline'}
        size={22}
        color={selected ? c.green : c.muted}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  grow: { flex: 1 },
  title: {
    marginTop: 14,
    marginBottom: 4,
    fontSize: 12,
    fontWeight: '700',
    letterSpacing: 0.8,
    color: c.muted,
  },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 50,
    paddingVertical: 6,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  pressed: { opacity: 0.7 },
  label: { fontSize: 15, color: c.text },
  on: { fontWeight: '700', color: c.greenDark },
});
