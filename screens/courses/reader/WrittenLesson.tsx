/*
 * Picks one of three views for a lesson's body: a note when it is empty, RichText for HTML, or
 * paragraphs in the member's own text settings. The reading bar only comes with the last one, and
 * its changes return here through `lessonPrefs`.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { useLessonPrefs } from './lessonPrefs';
import { isPlainText, toParagraphs } from './lessonText';
import { ReadingBar } from './ReadingBar';
import { RichText } from './RichText';

interface WrittenLessonProps {
  body: string;
  lessonPrefs: ReturnType<typeof useLessonPrefs>;
}

/** Shows a written lesson. The member's text settings only apply to plain text, not to HTML. */
export function WrittenLesson({ body, lessonPrefs }: WrittenLessonProps) {
  // Has to come before the next check: isPlainText is false for an empty body, which would then go
  // to RichText and leave an empty card.
  if (body === '') {
    return (
      <Card>
        <Text style={styles.none}>This lesson has no written content yet.</Text>
      </Card>
    );
  }
  if (!isPlainText(body)) {
    return (
      <Card>
        <RichText html={body} />
      </Card>
    );
  }
  const { textScale, lineSpacing, mode } = lessonPrefs.prefs;
  const isDark = mode === 'dark';
  // Line height grows with the text. A scale of 1.2 with a spacing of 1.35 gives a size of 16.8
  // and a line height of 35.64.
  const textStyle = {
    fontSize: 14 * textScale,
    lineHeight: 22 * textScale * lineSpacing,
    color: isDark ? c.white : c.text,
  };
  return (
    <>
      <ReadingBar {...lessonPrefs} />
      <Card style={[styles.page, isDark && styles.dark]}>
        {toParagraphs(body).map((paragraph, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a text doesn't change its order
          <Text key={index} style={textStyle}>
            {paragraph}
          </Text>
        ))}
      </Card>
      <View style={styles.saved}>
        <Icon name="time-outline" size={15} color={c.muted} />
        <Text style={[type.small, styles.words]}>Your text settings are saved automatically.</Text>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  none: { ...type.body, fontStyle: 'italic', color: c.muted },
  page: { gap: 14 },
  dark: { borderColor: c.text, backgroundColor: c.text },
  saved: { flexDirection: 'row', alignItems: 'center', gap: 6, marginBottom: space.md },
  words: { flexShrink: 1 },
});
