/*
 * Renders one lesson as a row that unfolds to show its content and a button to mark it complete.
 * The parent decides whether the row is open and whether saving is under way, so a press only
 * calls back. The HTML of a lesson isn't rendered as such: it is first turned into plain blocks,
 * and each becomes a styled text.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Button } from '@/member-frame/kit';
import { BeginningInSight } from '@/member-frame/kit/BeginningInSight';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { toLessonBlocks } from './lessonBlocks';
import type { StageLesson } from './useStage';

/**
 * Lesson types that aren't listed here get the 📄 sign.
 */
const EMOJIS = new Map([
  ['video', '🎥'],
  ['html', '⚡'],
]);

interface LessonRowProps {
  l: StageLesson;
  isOpen: boolean;
  /**
   * Goes only to the completion button, so the row can still be folded while this is set.
   */
  busy: boolean;
  onToggle: () => void;
  onMarkDone: () => void;
}

export function LessonRow({ l: lesson, isOpen, busy, onToggle, onMarkDone }: LessonRowProps) {
  // `isCompleted` is also added to the accessibility label, since that label is read in place of
  // the ✓ or ○ inside the row.
  const { title, type, duration, content, isCompleted } = lesson;
  return (
    <View style={[styles.lesson, isOpen && styles.open]}>
      <BeginningInSight isOpen={isOpen} />
      <Pressable
        role="button"
        aria-label={isCompleted ? `${title}, complete` : title}
        aria-expanded={isOpen}
        onPress={onToggle}
        style={styles.head}
      >
        <Text style={isCompleted ? styles.done : styles.todo}>{isCompleted ? '✓' : '○'}</Text>
        <Text allowFontScaling={false}>{EMOJIS.get(type) ?? '📄'}</Text>
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <Text style={styles.duration}>{duration}</Text>
        <Icon name={isOpen ? 'chevron-down' : 'chevron-forward'} size={17} color={colors.text3} />
      </Pressable>
      {isOpen && (
        <>
          {content ? (
            <View style={styles.content}>
              <Text style={styles.label}>LESSON CONTENT</Text>
              <Content html={content} />
            </View>
          ) : (
            <View style={styles.film}>
              <Text style={styles.play}>▶</Text>
            </View>
          )}
          <Button
            title={isCompleted ? 'Marked complete' : 'Mark as complete'}
            variant={isCompleted ? 'secondary' : 'primary'}
            busy={busy}
            onPress={onMarkDone}
          />
        </>
      )}
    </View>
  );
}

/**
 * `kind` is used directly as the name of a style, and a bullet gets its sign here: "Save" becomes
 * "• Save". The bold style comes last so that its weight wins.
 */
function Content({ html }: { html: string }) {
  return toLessonBlocks(html).map(({ kind, text, bold }, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a text doesn't change its order
    <Text key={index} style={[styles[kind], bold && styles.bold]}>
      {kind === 'bullet' ? `• ${text}` : text}
    </Text>
  ));
}

/**
 * Shared by the `text` and `bullet` styles. Inside `Content`, the name `text` means the string of
 * a block instead.
 */
const text = { fontSize: 13.5, lineHeight: 20, color: colors.text2 };

/**
 * `heading`, `bullet` and `text` are looked up by the kind of a block. Renaming one means changing
 * the kinds in `toLessonBlocks` too.
 */
const styles = StyleSheet.create({
  lesson: {
    marginTop: 8,
    paddingHorizontal: 10,
    borderWidth: 1,
    borderColor: colors.borderLight,
    borderRadius: 12,
  },
  open: { paddingBottom: 10, borderColor: colors.green },
  head: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 48 },
  done: { fontWeight: '800', color: colors.greenVal },
  todo: { color: colors.border },
  title: { flex: 1, fontSize: 14, fontWeight: '600', color: colors.text1 },
  duration: { fontSize: 12, color: colors.text3 },
  content: { gap: 6, marginBottom: 12 },
  label: { fontSize: 11, fontWeight: '800', letterSpacing: 0.6, color: colors.text3 },
  heading: { ...mintType.label, marginTop: 8, marginBottom: 4 },
  bullet: { ...text, paddingLeft: 12 },
  text,
  bold: { fontWeight: '700' },
  film: {
    width: '100%',
    maxWidth: 420,
    aspectRatio: 16 / 9,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: 12,
    borderRadius: 10,
    backgroundColor: '#0B1322',
  },
  play: { fontSize: 28, color: '#FFFFFF' },
});
