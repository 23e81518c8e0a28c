import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import type { Clip } from '@/member-frame/data/clips';
import { Picture } from '@/platform/Picture';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { minutesAndSeconds } from '@/utils/dates';

interface WideCoverProps {
  clip: Pick<Clip, 'cover_url' | 'duration'>;
  /** Shown if there is no cover. */
  fallback?: ReactNode;
  /** Shown over the cover. */
  children?: ReactNode;
}

/** A clip's cover across a card, with its length. */
export function WideCover({ clip, fallback, children }: WideCoverProps) {
  return (
    <View style={styles.area}>
      <Picture source={mediaSource(clip.cover_url)} style={styles.picture} fallback={fallback} />
      {children}
      {clip.duration > 0 && (
        <Text style={[coverChip, styles.length]}>{minutesAndSeconds(clip.duration)}</Text>
      )}
    </View>
  );
}

/** White words on a dark ground, readable over any picture. */
export const coverChip = {
  position: 'absolute',
  overflow: 'hidden',
  maxWidth: '90%',
  paddingHorizontal: 8,
  paddingVertical: 3,
  borderRadius: 6,
  fontSize: 12,
  fontWeight: '700',
  color: '#FFFFFF',
  backgroundColor: 'rgba(0,0,0,0.65)',
} as const;

const styles = StyleSheet.create({
  area: { aspectRatio: 16 / 9 },
  picture: {
    width: '100%',
    height: '100%',
    borderRadius: radius.sm,
    backgroundColor: colors.bg3,
  },
  length: { right: 8, bottom: 8 },
});
