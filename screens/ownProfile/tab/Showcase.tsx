/*
 * Provides three sections of the own profile: interest tags, earned badges and photos. The tags
 * wrap over several lines, while badges and photos sit in a strip. Tags and photos end with a tile
 * that calls onEdit, so they still offer something to press when their list is missing or empty.
 * Nothing is changed here; adding is left to whatever onEdit opens.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { CommunityMe } from '@/member-frame/data/ownProfile';
import { Strip } from '@/member-frame/kit/Strip';
import { Icon } from '@/platform/Icon';
import { Picture } from '@/platform/Picture';
import { Touch } from '@/platform/Touch';
import { c, colorNamed, radius, space } from '@/theme/tokens';
import { badgeIcon, HexagonBadge } from './HexagonBadge';

/**
 * Shared by the tags and the photos; the badges take only their list, as they have nothing to
 * edit.
 */
interface ShowcaseProps {
  me: CommunityMe;
  onEdit: () => void;
}

/**
 * A missing list counts as empty, which leaves just the Add More button. The label is the React
 * key, so labels must differ within one member. A tag without an emoji shows its label with no
 * space in front.
 */
export function InterestTags({ me, onEdit }: ShowcaseProps) {
  return (
    <View style={styles.tags}>
      {(me.interestTags ?? []).map(({ label, emoji, tint }) => (
        <Text key={label} style={[styles.tag, { backgroundColor: colorNamed(tint) }]}>
          {[emoji, label].filter(Boolean).join(' ')}
        </Text>
      ))}
      <Touch
        role="button"
        aria-label="Add more interests"
        hitSlop={6}
        onPress={onEdit}
        style={styles.more}
      >
        <Icon name="add" size={16} color={c.green} />
        <Text style={styles.moreLabel}>Add More</Text>
      </Touch>
    </View>
  );
}

/**
 * The type rules out null and undefined, so the caller decides what happens for a member without
 * badges. Each badge is the same green; the icon and the label tell them apart.
 */
export function Badges({ badges }: { badges: NonNullable<CommunityMe['badges']> }) {
  return (
    <Strip gap={10}>
      {badges.map(({ id, icon, label }) => (
        <HexagonBadge key={id} color={c.green} icon={badgeIcon(icon)} label={label} />
      ))}
    </Strip>
  );
}

/**
 * The photo's own string serves as its key and so must occur once in the list. The add tile comes
 * after the photos and reuses their style, which keeps it at the same 92 by 112.
 */
export function OwnPhotos({ me, onEdit }: ShowcaseProps) {
  return (
    <Strip gap={10}>
      {(me.photos ?? []).map((photo) => (
        <Picture key={photo} source={mediaSource(photo)} style={styles.photo} />
      ))}
      <Pressable
        role="button"
        aria-label="Add a photo"
        onPress={onEdit}
        style={[styles.photo, styles.add]}
      >
        <Icon name="camera-outline" size={24} color={c.green} />
        <Text style={styles.moreLabel}>Add Photo</Text>
      </Pressable>
    </Strip>
  );
}

/**
 * The tag is a Text with its own background, and overflow: hidden is what clips that background to
 * the round corners on iOS. Its maxWidth makes a long label wrap inside the tag and not run off
 * the screen.
 */
const styles = StyleSheet.create({
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tag: {
    maxWidth: '100%',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 17,
    overflow: 'hidden',
    fontSize: 13.5,
    fontWeight: '600',
    color: c.textSoft,
  },
  more: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    minHeight: 34,
    paddingHorizontal: 12,
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: c.green,
    borderRadius: radius.pill,
  },
  moreLabel: { fontSize: 13, fontWeight: '700', color: c.greenDark },
  photo: { width: 92, height: 112, borderRadius: radius.md },
  add: {
    alignItems: 'center',
    justifyContent: 'center',
    gap: 5,
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderColor: c.green,
    backgroundColor: c.greenSoft,
  },
});
