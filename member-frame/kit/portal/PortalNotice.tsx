/*
 * Draws a tinted box with an icon and a text. The tone sets the background and the ink, and quiet
 * takes the ink away from the text only.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';

interface PortalNoticeProps {
  icon?: IconName;
  text: string;
  tone?: 'amber' | 'green';
  /** For advice instead of a warning: only the icon is coloured. */
  quiet?: boolean;
}

export function PortalNotice({
  icon = 'shield-checkmark-outline',
  text,
  tone = 'amber',
  quiet,
}: PortalNoticeProps) {
  // A quiet green notice still has its green ground and icon, while its text uses the soft text
  // colour.
  const ink = tone === 'green' ? c.greenDark : c.goldDark;
  return (
    <View style={[styles.notice, tone === 'green' && styles.green]}>
      <Icon name={icon} size={22} color={ink} />
      <Text style={[type.small, styles.text, { color: quiet ? c.textSoft : ink }]}>{text}</Text>
    </View>
  );
}

/**
 * The base style is already the amber one, so only green needs an override.
 */
const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginVertical: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
  green: { backgroundColor: c.greenSoft },
  text: { flex: 1 },
});
