import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button, Overlay } from '../../../member-frame/kit';
import { Icon } from '../../../platform/Icon';
import { c, space, type } from '../../../theme/tokens';
import type { Filters } from './catalogue';

interface FilterPanelProps {
  open: boolean;
  onClose: () => void;
  filters: Filters;
  topics: string[];
  onChange: (some: Partial<Filters>) => void;
  onClear: () => void;
}

/** Each choice shows at once in the list behind it. */
export function FilterPanel(props: FilterPanelProps) {
  const { open, onClose, filters, topics, onChange, onClear } = props;
  const { sort, show, topic } = filters;
  const { top, bottom } = useSafeAreaInsets();
  const width = Math.min(360, useWindowDimensions().width * 0.86);
  return (
    <Overlay
      open={open}
      onClose={onClose}
      accessibilityLabel="Filters"
      from="right"
      edgeToEdge
      style={styles.layer}
    >
      <View style={[styles.panel, { width, paddingTop: top, paddingBottom: bottom }]}>
        <View style={styles.head}>
          <Text role="heading" style={[type.h2, styles.grow]}>
            Filters
          </Text>
          <Pressable
            role="button"
            aria-label="Close filters"
            onPress={onClose}
            style={styles.cross}
          >
            <Icon name="close" size={24} color={c.text} />
          </Pressable>
        </View>
        <ScrollView contentContainerStyle={styles.groups}>
          <Group title="Sort by">
            <FilterOption
              label="Most played"
              hint="What other members play most"
              on={sort === 'popular'}
              onPress={() => onChange({ sort: 'popular' })}
            />
            <FilterOption
              label="A to Z"
              hint="Alphabetical by topic"
              on={sort === 'az'}
              onPress={() => onChange({ sort: 'az' })}
            />
          </Group>
          <Group title="Show">
            <FilterOption
              label="All quizzes"
              on={show === 'all'}
              onPress={() => onChange({ show: 'all' })}
            />
            <FilterOption
              label="New to me"
              hint="You have not played these yet"
              on={show === 'new'}
              onPress={() => onChange({ show: 'new' })}
            />
            <FilterOption
              label="Already played"
              hint="Play them again any time"
              on={show === 'played'}
              onPress={() => onChange({ show: 'played' })}
            />
          </Group>
          <Group title="Topic">
            <FilterOption
              label="All topics"
              on={topic === undefined}
              onPress={() => onChange({ topic: undefined })}
            />
            {topics.map((name) => (
              <FilterOption
                key={name}
                label={name}
                on={name === topic}
                onPress={() => onChange({ topic: name === topic ? undefined : name })}
              />
            ))}
          </Group>
        </ScrollView>
        <View style={styles.buttons}>
          <Button title="Clear all" variant="secondary" onPress={onClear} style={styles.grow} />
          <Button title="Show results" onPress={onClose} style={styles.grow} />
        </View>
      </View>
    </Overlay>
  );
}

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
  hint?: string;
  on: boolean;
  onPress: () => void;
}

function FilterOption({ label, hint, on, onPress }: FilterOptionProps) {
  return (
    <Pressable
      role="radio"
      aria-checked={on}
      aria-label={hint ? `${label}. ${hint}` : label}
      onPress={onPress}
      style={({ pressed }) => [styles.option, pressed && styles.pressed]}
    >
      <View style={styles.grow}>
        <Text style={[styles.label, on && styles.on]}>{label}</Text>
        {hint && <Text style={type.small}>{hint}</Text>}
      </View>
      <Icon
        name={on ? 'checkmark-circle' : 'ellipse-outline'}
        size={22}
        color={on ? c.green : c.muted}
      />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'flex-end' },
  panel: { flex: 1, backgroundColor: c.white },
  grow: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 60, paddingLeft: space.lg },
  cross: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center' },
  groups: { paddingHorizontal: space.lg, paddingBottom: space.lg },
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
  buttons: {
    flexDirection: 'row',
    gap: 10,
    padding: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: c.border,
  },
});
