/*
 * Draws one topic as a pressable card with its emoji, name, short text and reward. It keeps no
 * state, and the parent decides what a press does. The card has one spoken label made of the same
 * texts that it shows.
 */
import { StyleSheet, Text, View } from 'react-native';
import { type ClipTopic, getReward } from '@/member-frame/data/clipTopics';
import { Card } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';

export function TopicCard({ topic, onPress }: { topic: ClipTopic; onPress: () => void }) {
  const { name, emoji } = topic;
  // The hook stands in for an empty description. If both are empty the line is left out, as this
  // card has no default sentence.
  const description = topic.description || topic.hook;
  const reward = getReward(topic);
  // Empty parts are dropped before joining, so a topic with only a name and a reward is read as
  // those two with one comma between them.
  return (
    <Card
      accessibilityLabel={[name, description, reward].filter(Boolean).join(', ')}
      onPress={onPress}
    >
      <View style={styles.row}>
        <Disc aria-hidden size={76} radius={radius.sm} background={colors.bg3} style={styles.tile}>
          <Text allowFontScaling={false} style={styles.emoji}>
            {emoji}
          </Text>
          <Text allowFontScaling={false} style={styles.ongoing}>
            Ongoing
          </Text>
        </Disc>
        <View style={styles.words}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          {description !== '' && (
            <Text numberOfLines={2} style={styles.about}>
              {description}
            </Text>
          )}
          <StatusPill dot={false} tone="warn" label={`🥇 ${reward}`} />
        </View>
        <Icon name="chevron-forward" size={18} color={colors.text3} />
      </View>
    </Card>
  );
}

/**
 * The "Ongoing" label is placed absolutely and takes no room, so the tile's bottom padding keeps
 * space for it under the emoji.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tile: { paddingBottom: 16, overflow: 'hidden' },
  emoji: { fontSize: 32 },
  ongoing: {
    position: 'absolute',
    bottom: 4,
    left: 4,
    paddingHorizontal: 5,
    paddingVertical: 1,
    borderRadius: 5,
    overflow: 'hidden',
    fontSize: 10,
    fontWeight: '800',
    color: colors.btnInk,
    backgroundColor: colors.greenVal,
  },
  words: { flex: 1, minWidth: 0, gap: 5 },
  name: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  about: mintType.body,
});
