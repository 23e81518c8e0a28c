import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { mediaSource } from '@/api/media';
import { Picture } from '@/platform/Picture';
import { c } from '@/theme/tokens';
import { topicIcon } from './topicIcon';

interface PersonAvatarProps {
  uri?: string;
  name?: string;
  size: number;
  style?: StyleProp<ViewStyle>;
  /** For a group or an event: an emoji may replace a missing picture. */
  isTopic?: boolean;
}

/**
 * The round picture of a person, a chat or a group. If there is none, shows an emoji or the first
 * letter.
 */
export function PersonAvatar({ uri, name = '', size, style, isTopic }: PersonAvatarProps) {
  const emoji = isTopic ? topicIcon(name) : undefined;
  const [initial = '?'] = name.trim();
  return (
    <Picture
      source={mediaSource(uri)}
      style={[{ width: size, height: size, borderRadius: size / 2 }, styles.circle, style]}
      fallback={
        <View style={[styles.fill, !emoji && styles.named]}>
          <Text
            allowFontScaling={false}
            style={
              emoji
                ? { fontSize: Math.round(size * 0.46) }
                : [styles.initial, { fontSize: Math.round(size * 0.42) }]
            }
          >
            {emoji ?? initial.toUpperCase()}
          </Text>
        </View>
      }
    />
  );
}

const styles = StyleSheet.create({
  circle: { backgroundColor: c.greenSoft },
  fill: { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' },
  named: { backgroundColor: c.green },
  initial: { fontWeight: '800', color: c.white },
});
