/*
 * Lists the pages in DIRECTORY under group headings, with a search field that narrows the list as
 * the member types. Pressing a row passes its route key to onNavigate. The search text is the only
 * state, and the visible groups are worked out from it on each render.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Heading, Screen } from '@/member-frame/kit';
import { SearchField } from '@/member-frame/kit/SearchField';
import { searchGroups } from '@/member-frame/kit/searchGroups';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { DIRECTORY } from './directory';

/**
 * Counted once when the module loads, from the full directory, so the number in the intro stays at
 * 84 (9 + 14 + 14 + 12 + 6 + 15 + 14) during a search.
 */
const SCREEN_COUNT = DIRECTORY.reduce((sum, { rows }) => sum + rows.length, 0);

interface V1AllScreensProps {
  onNavigate: Navigate;
  onBack?: () => void;
}

export default function V1AllScreens({ onNavigate, onBack }: V1AllScreensProps) {
  const [search, setSearch] = useState('');
  // Key and label are both offered for matching, so "spills" can find the row labelled "Anonymous
  // questions". The empty message below appears only when no group at all comes back.
  const groups = searchGroups(DIRECTORY, search, ({ key, label }) => [key, label]);
  return (
    <Screen title="All screens" onBack={onBack}>
      <Text style={[type.small, styles.intro]}>
        {SCREEN_COUNT} older Brivano pages that are not in the main menu. Most have not been opened
        in a long time, so some may not work properly.
      </Text>
      <SearchField value={search} onChange={setSearch} placeholder="Search screens" />
      {groups.map(({ title, blurb, rows }) => (
        <View key={title} style={styles.group}>
          <Heading style={styles.title}>{title}</Heading>
          <Text style={[type.tiny, styles.blurb]}>{blurb}</Text>
          {rows.map(({ key, label }) => (
            <Pressable
              key={key}
              role="button"
              onPress={() => onNavigate(key)}
              style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            >
              <Text style={styles.label}>{label}</Text>
              <Icon name="chevron-forward" size={18} color={c.muted} />
            </Pressable>
          ))}
        </View>
      ))}
      {groups.length === 0 && (
        <Text style={[type.small, styles.nothing]}>Nothing matches “{search}”.</Text>
      )}
    </Screen>
  );
}

/**
 * In label, fontSize follows the type.body spread so that 15 overrides any size set there.
 */
const styles = StyleSheet.create({
  intro: { marginBottom: space.md },
  group: { marginTop: space.lg },
  title: { fontSize: 13, fontWeight: '800', color: c.textSoft, textTransform: 'uppercase' },
  blurb: { marginTop: 2, marginBottom: space.xs },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    minHeight: 48,
    paddingVertical: space.xs,
    borderBottomWidth: 1,
    borderBottomColor: c.border,
  },
  pressed: { backgroundColor: c.surface2 },
  label: { flex: 1, ...type.body, fontSize: 15 },
  nothing: { marginTop: space.lg },
});
