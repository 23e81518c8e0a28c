/*
 * Draws the top of a bonus page: an icon in a disc beside the page's title and a line of text. The
 * disc is a component of its own, because the earning hub and its cards use it without the rest.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';

interface HeadProps {
  icon: IconName;
  title: string;
  text: string;
}

/** What a bonus is, and what it pays. */
export function Head({ icon, title, text }: HeadProps) {
  return (
    <View style={styles.head}>
      <RoundIcon icon={icon} />
      <View style={styles.words}>
        <Heading level={1} style={type.h1}>
          {title}
        </Heading>
        <Text style={styles.text}>{text}</Text>
      </View>
    </View>
  );
}

export const RoundIcon = ({ icon }: { icon: IconName }) => (
  <Disc size={48}>
    <Icon name={icon} size={24} color={c.green} />
  </Disc>
);

/**
 * Flex 1 gives the words the width left beside the disc, so long text wraps there.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md, marginBottom: space.lg },
  words: { flex: 1, gap: 2 },
  text: { ...type.body, lineHeight: 20, color: c.muted },
});
