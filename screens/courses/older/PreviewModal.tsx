/*
 * Shows a stage's title, description and full lesson list in a panel over the page. Whether it is
 * open follows from the `stage` prop alone, and the close button asks the parent to clear that
 * prop. The heading row stays in place while the rest scrolls. Colors come from the theme at
 * render time, and the static styles hold only sizes and layout.
 */
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Overlay } from '@/member-frame/kit';
import { Icon } from './kit/Icon';
import { RADIUS, type Theme } from './kit/theme';
import type { Stage } from './stages';

interface PreviewModalProps {
  theme: Theme;
  /** The modal is closed while it is `undefined`. */
  stage?: Stage;
  /**
   * The parent must set `stage` to `undefined` here, as the modal has no open state of its own to
   * change.
   */
  onClose: () => void;
}

/** Lists all lessons of a stage. Only the "Close" button closes it. */
export function PreviewModal({ theme, stage, onClose }: PreviewModalProps) {
  // The content is evaluated even while the modal is closed, so every read of `stage` has to allow
  // for `undefined`. Stage 2 gives "Stage 2" as the accessible name and "STAGE 2" as the visible
  // heading.
  const name = `Stage ${stage?.n ?? ''}`;
  return (
    <Overlay
      open={stage !== undefined}
      onClose={() => undefined}
      accessibilityLabel={name}
      style={styles.layer}
    >
      <View style={[styles.panel, { backgroundColor: theme.bg1 }]}>
        <View style={styles.head}>
          <Text style={[styles.stage, { color: theme.t3 }]}>{name.toUpperCase()}</Text>
          <Pressable
            role="button"
            aria-label="Close"
            onPress={onClose}
            style={[styles.close, { backgroundColor: theme.bg3 }]}
          >
            <Icon name="close" size={16} color={theme.t1} />
          </Pressable>
        </View>
        <ScrollView>
          <Text style={[styles.title, { color: theme.t1 }]}>{stage?.title}</Text>
          <Text style={[styles.text, { color: theme.t2 }]}>{stage?.blurb}</Text>
          <View style={[styles.divider, { backgroundColor: theme.line }]} />
          <Text style={[styles.stage, { color: theme.t3 }]}>
            {`${stage?.allLessons.length ?? 0} LESSONS`}
          </Text>
          {stage?.allLessons.map(({ title, duration }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two lessons can have the same title
            <View key={index} style={styles.lesson}>
              <Text
                allowFontScaling={false}
                style={[styles.number, { color: theme.t2, backgroundColor: theme.bg3 }]}
              >
                {index + 1}
              </Text>
              <Text style={[styles.words, { color: theme.t1 }]}>{title}</Text>
              <Text style={{ color: theme.t3 }}>{duration}</Text>
            </View>
          ))}
          <Text style={[styles.text, { color: theme.t2 }]}>{stage?.duration}</Text>
        </ScrollView>
      </View>
    </Overlay>
  );
}

/**
 * `maxHeight` keeps a long lesson list inside the screen and leaves the scrolling to the
 * `ScrollView`. In `number`, the line height equals the height of 26, which centers the digit
 * vertically, and the radius of 13 is half of it, which makes a circle. Change these three
 * together. The digit doesn't scale with the system font size, so it keeps fitting.
 */
const styles = StyleSheet.create({
  layer: { justifyContent: 'center', padding: 18 },
  panel: {
    width: '100%',
    maxWidth: 480,
    maxHeight: '85%',
    alignSelf: 'center',
    padding: 20,
    borderRadius: RADIUS['2xl'],
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  stage: { fontSize: 12, fontWeight: '700', letterSpacing: 0.9 },
  close: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  title: { fontSize: 19, fontWeight: '800' },
  text: { marginTop: 6, fontSize: 14, lineHeight: 21 },
  divider: { height: 1, marginVertical: 14 },
  lesson: { flexDirection: 'row', alignItems: 'center', gap: 10, marginTop: 10 },
  number: {
    width: 26,
    height: 26,
    borderRadius: 13,
    overflow: 'hidden',
    lineHeight: 26,
    fontSize: 12,
    fontWeight: '700',
    textAlign: 'center',
  },
  words: { flex: 1, fontSize: 14 },
});
