/*
 * Shows a scrolling column with unread counts by type, links to other pages, a note about
 * deadlines and the channels. It derives the counts from `items` on each render and keeps no
 * state. Pressing a count reports its tab through `onTab`, while the links and the channel
 * settings leave through `onNavigate`.
 */
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import type { Navigate } from '@/utils/routes';
import { Channels } from './Channels';
import { countUnread, type InboxNotification, NOTIF_TABS, type Tab } from './records';
import { Glyph, styleOf } from './styles';

/**
 * `as const` keeps each `glyph` as a literal type, which `Glyph` needs, since a plain `string`
 * isn't a valid glyph name.
 */
const NOTIF_SIDEBAR_LINKS = [
  { label: 'Find tasks', key: 'tasks', glyph: 'clip' },
  { label: 'Blog', key: 'blog', glyph: 'clip' },
  { label: 'Help centre', key: 'help', glyph: 'shield' },
  { label: 'Website', key: 'home', glyph: 'bell' },
] as const;

interface SidebarProps {
  items: readonly InboxNotification[];
  onTab: (tab: Tab) => void;
  onNavigate: Navigate;
}

/** The column next to the list in a wide window. */
export function Sidebar({ items, onTab, onNavigate }: SidebarProps) {
  // The "all" tab is left out because `countUnread` would look for notifications whose type is
  // literally "all". With two unread "task" items and a read one, the Tasks line shows 2. Types
  // without a tab, such as "streak", appear in none of the lines, so the counts can add up to less
  // than the unread total.
  return (
    <ScrollView style={styles.side}>
      <Card>
        <Text style={styles.heading}>UNREAD BY TYPE</Text>
        {NOTIF_TABS.filter(({ key }) => key !== 'all').map(({ key, label }) => (
          <Pressable key={key} role="button" onPress={() => onTab(key)} style={styles.line}>
            <Text style={styles.label}>{label}</Text>
            <Text style={[styles.count, { color: styleOf(key).ink }]}>
              {countUnread(items, key)}
            </Text>
          </Pressable>
        ))}
        {NOTIF_SIDEBAR_LINKS.map(({ label, key, glyph }) => (
          <Pressable key={key} role="link" onPress={() => onNavigate(key)} style={styles.line}>
            <Glyph name={glyph} color={colors.greenVal} />
            <Text style={styles.label}>{label}</Text>
          </Pressable>
        ))}
      </Card>
      <Card>
        <Text style={styles.title}>Deadlines are not reminders</Text>
        <Text style={styles.text}>
          Submitted work auto-approves after 72 hours if the client does not respond, and an
          unstarted assigned task is released back to the pool at its deadline. Both show here as a
          countdown, not a nudge.
        </Text>
      </Card>
      <Channels onSettings={() => onNavigate('profile')} />
    </ScrollView>
  );
}

/**
 * Growing and shrinking are off because a `ScrollView` does both by default, which could change
 * the 320 width beside the list.
 */
const styles = StyleSheet.create({
  side: { flexGrow: 0, flexShrink: 0, width: 320, marginBottom: -48 },
  heading: { fontSize: 12, fontWeight: '800', letterSpacing: 0.6, color: colors.text2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  label: { flex: 1, fontSize: 14, fontWeight: '600', color: colors.text1 },
  count: { fontSize: 14, fontWeight: '800' },
  title: { ...mintType.label, marginBottom: 4 },
  text: { fontSize: 13, lineHeight: 19, color: colors.text2 },
});
