/*
 * Draws a strip with a few interests as tags beside a button for the profile, or nothing if the
 * screen lacks the room. It keeps no state of its own, and the press goes to the caller through
 * onProfile.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useHasRoom } from '@/member-frame/kit/metrics';
import { textStyles } from '@/screens/chat/look';
import { c } from '@/theme/tokens';

/**
 * Further interests are summed up in one extra tag, so the strip shows at most four.
 */
const MAX_TAGS = 3;

/** Shows the other member's interests, and a button that opens their profile. */
export function ProfileStrip(props: { interests: string[]; onProfile: () => void }) {
  const { interests, onProfile } = props;
  // In very large text, the messages need this space. A tap on the name also opens the profile.
  const hasRoom = useHasRoom(220);
  if (!hasRoom) return null;
  // Five interests give three tags and “+2”. With three or fewer, this is 0 or negative and no
  // extra tag is added.
  const moreCount = interests.length - MAX_TAGS;
  const tags = [...interests.slice(0, MAX_TAGS), ...(moreCount > 0 ? [`+${moreCount}`] : [])];
  return (
    <View style={styles.strip}>
      <View style={styles.tags}>
        {tags.map((tag) => (
          <Text key={tag} numberOfLines={1} style={styles.tag}>
            {tag}
          </Text>
        ))}
      </View>
      <Pressable role="button" aria-label="View profile" onPress={onProfile} style={styles.button}>
        <Text style={styles.label}>View Profile</Text>
      </Pressable>
    </View>
  );
}

/**
 * The tags take the free width and wrap, and maxWidth keeps a long one inside the row, where it is
 * cut to one line.
 */
const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: 14,
    paddingVertical: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  tags: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  tag: {
    ...textStyles.chipLabel,
    maxWidth: '100%',
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: 12,
    overflow: 'hidden',
    color: c.greenDark,
    backgroundColor: c.greenSoft,
  },
  button: { minHeight: 44, justifyContent: 'center' },
  label: { ...textStyles.chipLabel, color: c.green },
});
