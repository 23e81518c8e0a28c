/*
 * Draws the head of a section: an optional icon, a title with an optional line under it, and a
 * "See all" link that exists only when onSeeAll is passed.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { c, space } from '@/theme/tokens';
import { Heading } from './Heading';

interface SectionHeadProps {
  icon?: ReactNode;
  /**
   * Also goes into the link's label, as in "See all Events", so that screen reader users can tell
   * several such links on a page apart.
   */
  title: string;
  sub?: string;
  onSeeAll?: () => void;
}

export function SectionHead({ icon, title, sub, onSeeAll }: SectionHeadProps) {
  return (
    <View style={styles.row}>
      {icon && <View style={styles.icon}>{icon}</View>}
      <View style={styles.words}>
        <Heading style={styles.title}>{title}</Heading>
        {sub && <Text style={styles.sub}>{sub}</Text>}
      </View>
      {onSeeAll && (
        <Touch
          role="button"
          aria-label={`See all ${title}`}
          hitSlop={12}
          onPress={onSeeAll}
          style={styles.seeAll}
        >
          <Text style={styles.more}>See all</Text>
          <Icon name="chevron-forward" size={15} color={c.green} />
        </Touch>
      )}
    </View>
  );
}

/**
 * The words take the remaining width, which pushes the link to the far edge. The icon's fixed
 * width lines up titles under each other.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  icon: { width: 22, alignItems: 'center' },
  words: { flex: 1, gap: 2 },
  title: { fontSize: 19, fontWeight: '800', color: c.text },
  sub: { fontSize: 13, color: c.muted },
  seeAll: { flexDirection: 'row', alignItems: 'center', gap: 2, paddingVertical: 4 },
  more: { fontSize: 14, fontWeight: '700', color: c.green },
});
