import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Icon, type IconName } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';

/** What a low window keeps free for the title and the buttons around a video. */
const FREE_HEIGHT = 140;

/** The frame of a video: as wide as the page, with a ratio of 16:9 unless the window is low. */
export function Frame({ children }: { children: ReactNode }) {
  const width = usePageWidth();
  const maxHeight = useWindowDimensions().height - FREE_HEIGHT;
  const height = Math.min(Math.round(((width - 2 * space.md) * 9) / 16), maxHeight);
  return <View style={[styles.frame, { height }]}>{children}</View>;
}

interface FrameNoteProps {
  /** Without an icon, a spinner is shown. */
  icon?: IconName;
  title: string;
  text?: string;
  children?: ReactNode;
}

/** Says why the frame shows no video. */
export function FrameNote({ icon, title, text, children }: FrameNoteProps) {
  return (
    <View role={icon ? undefined : 'status'} style={[styles.note, !icon && styles.waiting]}>
      {icon ? (
        <Icon name={icon} size={28} color={c.white} />
      ) : (
        <ActivityIndicator color={c.white} />
      )}
      <Text style={styles.title}>{title}</Text>
      {text && <Text style={styles.text}>{text}</Text>}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { overflow: 'hidden', borderRadius: radius.md, backgroundColor: '#0F172A' },
  note: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    padding: space.md,
  },
  waiting: { pointerEvents: 'none' },
  title: { ...type.body, fontWeight: '600', textAlign: 'center', color: c.white },
  text: { ...type.small, textAlign: 'center', color: '#CBD5E1' },
});
