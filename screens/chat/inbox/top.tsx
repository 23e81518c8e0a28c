/*
 * Draws what stands above the chats in the inbox: the title with the button for a new chat, the
 * row of filters and the banner for chat requests. These components keep no state of their own.
 * Lists and counts come in as props, and presses go out through callbacks, except that a filter
 * chip writes straight to the `chosenFilter` store. The chosen chip changes once the parent passes
 * the new value back as `filter`.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { Strip } from '@/member-frame/kit/Strip';
import { TabChip } from '@/member-frame/kit/TabChip';
import { Icon } from '@/platform/Icon';
import { textStyles } from '@/screens/chat/look';
import { c, radius, space } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';
import { type Chats, chosenFilter, countUnread, FILTERS, type Filter } from './chats';

/**
 * The subtitle takes the full width, so the wrapping row puts it on a line below the title and the
 * button.
 */
export function InboxHead({ onNew }: { onNew: () => void }) {
  return (
    <View style={styles.heading}>
      <Heading level={1} maxFontSizeMultiplier={1.1} style={[textStyles.pageTitle, styles.title]}>
        Chat
      </Heading>
      <Pressable
        role="button"
        aria-label="Start a new chat"
        onPress={onNew}
        style={({ pressed }) => [styles.start, pressed && styles.pressed]}
      >
        <Icon name="person-add" size={17} color={c.white} />
        <Text style={[textStyles.actionLabel, styles.startLabel]}>New Chat</Text>
      </Pressable>
      <Text style={[textStyles.pageSubtitle, styles.about]}>
        Real conversations. Real connections.
      </Text>
    </View>
  );
}

interface FiltersProps {
  /**
   * The unfiltered lists, because a chip counts the unread chats under its own filter, whichever
   * one is chosen.
   */
  lists: Chats;
  filter: Filter;
  requestCount: number;
  go: Navigate;
}

export function Filters({ lists, filter, requestCount, go }: FiltersProps) {
  // "All" gets a badge of 0, as `countUnread` doesn't count for it.
  const renderChip = (name: Filter) => (
    <TabChip
      key={name}
      label={name}
      isOn={name === filter}
      badge={countUnread(lists, name)}
      onPress={() => chosenFilter.set(name)}
    />
  );
  // Requests are a page of their own and not a `Filter`, so their chip navigates and is never on.
  // Cutting `FILTERS` at 3 places it between "Groups" and "Archived". A new filter, or another
  // order, moves that gap.
  return (
    <Strip role="tablist" style={styles.filters}>
      {FILTERS.slice(0, 3).map(renderChip)}
      <TabChip label="Requests" badge={requestCount} onPress={() => go('community-requests')} />
      {FILTERS.slice(3).map(renderChip)}
    </Strip>
  );
}

/**
 * Doesn't check for a count of 0, and would then say "0 new chat requests". Whether to show the
 * banner is up to the parent.
 */
export function RequestsBanner({ count, onPress }: { count: number; onPress: () => void }) {
  const noun = count === 1 ? 'chat request' : 'chat requests';
  return (
    <Pressable
      role="button"
      aria-label={`Review ${count} ${noun}`}
      onPress={onPress}
      style={({ pressed }) => [styles.requests, pressed && styles.pressed]}
    >
      <Icon name="mail-unread-outline" size={22} color={c.greenDark} />
      <View style={styles.words}>
        <Text style={styles.strong}>{`${count} new ${noun}`}</Text>
        <Text style={styles.small}>Accept to start chatting</Text>
      </View>
      <Text style={styles.review}>Review</Text>
      <Icon name="chevron-forward" size={16} color={c.greenDark} />
    </Pressable>
  );
}

/**
 * `title` takes the space that the button leaves, which pushes the button to the right edge.
 */
const styles = StyleSheet.create({
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    marginTop: -space.md,
    marginBottom: 6,
  },
  words: { flex: 1 },
  title: { flex: 1, letterSpacing: -0.8, color: c.text },
  about: { width: '100%', color: c.muted },
  start: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    paddingHorizontal: 14,
    borderRadius: radius.pill,
    backgroundColor: c.green,
  },
  pressed: { opacity: 0.8 },
  startLabel: { color: c.white },
  filters: { marginTop: 6 },
  requests: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginTop: 6,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  strong: { fontSize: 15, fontWeight: '700', color: c.text },
  small: { fontSize: 13, color: c.textSoft },
  review: { fontSize: 14, fontWeight: '700', color: c.greenDark },
});
