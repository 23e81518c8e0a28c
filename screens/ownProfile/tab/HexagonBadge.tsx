/*
 * Draws a badge as an icon on a coloured hexagon with a label below, and translates the server's
 * icon names into icons of the app. A caller first passes the server's name through badgeIcon and
 * then hands the result to the component.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { Path, Svg } from '@/platform/Svg';
import { c } from '@/theme/tokens';
import { lookUp } from '@/utils/lookUp';

/**
 * The path below is written in units of 62, so its coordinates have to change together with this
 * number. Its corners run from (15.5, 0) over (46.5, 0), (62, 31), (46.5, 62) and (15.5, 62) to
 * (0, 31).
 */
const SIZE = 62;

interface HexagonBadgeProps {
  color: string;
  icon: IconName;
  label: string;
}

/** A badge in the shape of a hexagon. */
export function HexagonBadge({ color, icon, label }: HexagonBadgeProps) {
  return (
    <View accessible aria-label={label} style={styles.badge}>
      <View style={styles.shape}>
        <Svg width={SIZE} height={SIZE} viewBox={`0 0 ${SIZE} ${SIZE}`} style={styles.ground}>
          <Path d="M15.5 0H46.5L62 31L46.5 62H15.5L0 31Z" fill={color} />
        </Svg>
        <Icon name={icon} size={24} color={c.white} />
      </View>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
    </View>
  );
}

/**
 * The value type includes undefined, which makes callers handle a name that isn't listed. Two
 * names may share an icon, as fa-certificate and fa-award do.
 */
const GLYPHS: Readonly<Record<string, IconName | undefined>> = {
  'fa-certificate': 'ribbon',
  'fa-star': 'star',
  'fa-trophy': 'trophy',
  'fa-medal': 'medal',
  'fa-award': 'ribbon',
  'fa-graduation-cap': 'school',
  'fa-shield': 'shield-checkmark',
};

/** Returns the icon for the server's name of a badge. */
export function badgeIcon(icon = ''): IconName {
  // A missing name becomes the empty string through the default parameter, and a name without an
  // entry ends as the ribbon, so a badge is drawn with an icon either way.
  return lookUp(GLYPHS, icon) ?? 'ribbon';
}

/**
 * The hexagon is positioned absolutely to take it out of the layout; the icon is then centred in
 * the same square and lies on top of it.
 */
const styles = StyleSheet.create({
  badge: { alignItems: 'center', gap: 6, width: 80 },
  shape: { width: SIZE, height: SIZE, alignItems: 'center', justifyContent: 'center' },
  ground: { position: 'absolute' },
  label: { fontSize: 12, lineHeight: 15, textAlign: 'center', color: c.text },
});
