/*
 * Shows a fixed row of coloured badges, which wraps when it gets too wide. It takes no props, so
 * nothing about a member can change it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { c, radius, space } from '@/theme/tokens';

/**
 * `as const` keeps each icon's name as a literal, which a plain `string` would lose. The label is
 * also the key, so no two may be the same.
 */
const BADGES = [
  { label: 'Bazelo Member', icon: 'bag-check', color: c.green, tint: c.greenSoft },
  { label: 'Event Attendee', icon: 'calendar', color: c.blue, tint: c.blueSoft },
  { label: 'Active Member', icon: 'flash', color: c.purple, tint: c.purpleSoft },
] as const;

/** The same for every member, as no reply contains them. */
export function Badges() {
  return (
    <View style={styles.badges}>
      {BADGES.map(({ label, icon, color, tint }) => (
        <View key={label} style={[styles.badge, { backgroundColor: tint }]}>
          <View style={[styles.badgeIcon, { backgroundColor: color }]}>
            <Icon name={icon} size={13} color={c.white} />
          </View>
          <Text style={[styles.badgeLabel, { color }]}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * The icon's circle is 24 wide with a radius of 12, and has the same 5 points of room on its left
 * as above and below.
 */
const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingVertical: 5,
    paddingRight: 12,
    paddingLeft: 5,
    borderRadius: radius.pill,
  },
  badgeIcon: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
  },
  badgeLabel: { fontSize: 12.5, fontWeight: '700' },
});
