/*
 * Draws a row of tabs and marks the one that the caller names as active. Pressing another tab
 * looks up its route in a table and calls `onNavigate` with the event's id. The tabs remember
 * nothing themselves, so each page has to pass its own tab name.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { c } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/**
 * The order here is the order on screen. EventTab is derived from this list, so a new tab needs an
 * entry here and one in SCREENS.
 */
const EVENT_TABS = ['Overview', 'Itinerary', 'Members', 'Discussions'] as const;

export type EventTab = (typeof EVENT_TABS)[number];

/**
 * Labels and routes differ in places: Members opens 'community-event-attendees'. `as const` keeps
 * the values as literal types instead of widening them to string.
 */
const SCREENS = {
  Overview: 'community-event',
  Itinerary: 'community-event-itinerary',
  Members: 'community-event-attendees',
  Discussions: 'community-event-discussion',
} as const;

interface EventTabsProps {
  activeTab: EventTab;
  eventId: number;
  onNavigate: Navigate;
}

/** The tabs for the pages of one event. */
export function EventTabs({ activeTab, eventId, onNavigate }: EventTabsProps) {
  return (
    <View role="tablist" style={styles.tabs}>
      {EVENT_TABS.map((tab) => {
        // The active tab gets no press handler and no pressed look, so tapping it can't open the
        // current page again. Its mark is only coloured in, as each tab has one of the same
        // height, which keeps the labels level.
        const isActive = tab === activeTab;
        return (
          <Pressable
            key={tab}
            role="tab"
            aria-selected={isActive}
            onPress={isActive ? undefined : () => onNavigate(SCREENS[tab], { id: eventId })}
            style={({ pressed }) => [styles.tab, pressed && !isActive && styles.pressed]}
          >
            <Text
              numberOfLines={1}
              maxFontSizeMultiplier={1.1}
              style={[styles.label, isActive && styles.activeLabel]}
            >
              {tab}
            </Text>
            <View style={[styles.mark, isActive && styles.marked]} />
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: {
    flexDirection: 'row',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
    backgroundColor: c.white,
  },
  tab: {
    flexGrow: 1,
    flexShrink: 1,
    alignItems: 'center',
    justifyContent: 'flex-end',
    minHeight: 46,
    gap: 9,
    paddingHorizontal: 4,
  },
  pressed: { opacity: 0.6 },
  label: { fontSize: 13, color: c.muted },
  activeLabel: { fontWeight: '800', color: c.green },
  mark: { width: '66%', height: 3, borderRadius: 2 },
  marked: { backgroundColor: c.green },
});
