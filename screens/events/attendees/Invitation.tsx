/*
 * Renders a banner with the number of people going, a sentence that depends on that number, and a
 * button that calls onInvite.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';

/**
 * A count of 0 is falsy, so it selects the "Be the first" sentence, while the title, a template
 * string, still reads "0 Going".
 */
export function Invitation({ going, onInvite }: { going: number; onInvite: () => void }) {
  return (
    <View style={styles.banner}>
      <Icon name="people" size={26} color={c.green} />
      <View style={styles.words}>
        <Text style={type.h3}>{`${going} Going`}</Text>
        <Text style={type.small}>
          {going ? 'Meet the people joining this event.' : 'Be the first to say you are coming.'}
        </Text>
      </View>
      <Button title="Invite" accessibilityLabel="Invite friends" onPress={onInvite} />
    </View>
  );
}

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginBottom: space.md,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1, gap: 2 },
});
