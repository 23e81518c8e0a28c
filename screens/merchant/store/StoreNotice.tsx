/*
 * Draws a tinted row with an icon, a bold title and a smaller text below it. One tone sets the
 * background and the colour shared by the icon, title and chevron, and amber is used if none is
 * given.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '../../../member-frame/kit/MaybeButton';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius, type } from '../../../theme/tokens';

/**
 * The keys are also the values that the `tone` prop accepts, so a new entry here widens the prop's
 * type.
 */
const TONES = {
  amber: { ink: c.goldDark, ground: c.orangeSoft },
  green: { ink: c.greenDark, ground: c.greenSoft },
};

interface StoreNoticeProps {
  icon: IconName;
  title: string;
  text: string;
  tone?: keyof typeof TONES;
  /**
   * Also decides whether the chevron is drawn, so leave it out when a press leads nowhere.
   */
  onPress?: () => void;
}

/** A tinted row that tells something of the shop, and may lead on. */
export function StoreNotice({ icon, title, text, tone = 'amber', onPress }: StoreNoticeProps) {
  const { ink, ground } = TONES[tone];
  return (
    <MaybeButton
      label={`${title}. ${text}`}
      onPress={onPress}
      pressedOpacity={0.75}
      style={[styles.notice, { backgroundColor: ground }]}
    >
      <Icon name={icon} size={22} color={ink} />
      <View style={styles.words}>
        <Text style={[styles.title, { color: ink }]}>{title}</Text>
        <Text style={type.small}>{text}</Text>
      </View>
      {onPress && <Icon name="chevron-forward" size={18} color={ink} />}
    </MaybeButton>
  );
}

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    marginBottom: 12,
    padding: 12,
    borderRadius: radius.md,
  },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, fontWeight: '700' },
});
