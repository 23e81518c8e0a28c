/*
 * Renders a card that tells the member how many transfers wait to be claimed and reacts to a press
 * anywhere on it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';

/** Shows that diamonds from other members can be claimed. */
export function IncomingNotice({ count, onPress }: { count: number; onPress: () => void }) {
  // There is no case for a count of 0, which would read "0 members sent you diamonds", so the
  // caller should render this only from 1 upwards.
  return (
    <Card tone="good" onPress={onPress} style={styles.card}>
      <Icon name="gift-outline" size={24} color={c.greenDark} />
      <View style={styles.words}>
        <Text style={type.h3}>
          {count === 1 ? 'Someone sent you diamonds' : `${count} members sent you diamonds`}
        </Text>
        <Text style={type.small}>
          Claim before the deadline — they are not in your balance yet.
        </Text>
      </View>
      <Icon name="chevron-forward" size={20} color={c.greenDark} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, gap: 2 },
});
