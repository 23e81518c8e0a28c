import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '../../../member-frame/kit/MaybeButton';
import { Icon, type IconName } from '../../../platform/Icon';
import { c, radius, type } from '../../../theme/tokens';

interface StoreNoticeProps {
  icon: IconName;
  title: string;
  text: string;
  onPress?: () => void;
}

/** Something about the shop that is not as usual, and the way to it. */
export const StoreNotice = ({ icon, title, text, onPress }: StoreNoticeProps) => (
  <MaybeButton
    label={`${title}. ${text}`}
    onPress={onPress}
    pressedOpacity={0.75}
    style={styles.notice}
  >
    <Icon name={icon} size={22} color={c.goldDark} />
    <View style={styles.words}>
      <Text style={styles.title}>{title}</Text>
      <Text style={type.small}>{text}</Text>
    </View>
    {onPress && <Icon name="chevron-forward" size={18} color={c.goldDark} />}
  </MaybeButton>
);

const styles = StyleSheet.create({
  notice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    marginBottom: 12,
    padding: 12,
    borderRadius: radius.md,
    backgroundColor: c.orangeSoft,
  },
  words: { flex: 1, gap: 2 },
  title: { ...type.body, fontWeight: '700', color: c.goldDark },
});
