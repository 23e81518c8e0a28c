/*
 * Renders one stage of a course with its status, a selection of its lessons and a button for its
 * exam. The texts, icon and colors that depend on the status come from a single `stageLook` call,
 * so they can't disagree with each other. The card has no state: presses go to the parent, which
 * opens the preview or handles the stage.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Icon } from './kit/Icon';
import { Card } from './kit/pieces';
import { RADIUS, type Theme } from './kit/theme';
import { type Stage, stageLook } from './stages';

interface StageCardProps {
  theme: Theme;
  s: Stage;
  /**
   * Set this only inside a row that wraps, since it gives the card a share of the row's width.
   */
  wide: boolean;
  onStagePress: () => void;
  /**
   * Used by both the "Preview" link and the link that counts the remaining lessons.
   */
  onPreview: () => void;
}

export function StageCard({ theme, s: stage, wide, onStagePress, onPreview }: StageCardProps) {
  const { label, action, icon, border, ground, ink } = stageLook(theme, stage.status);
  // `items` is the part of `allLessons` shown on the card. With 8 lessons and 5 items, the link
  // reads "+ 3 more lessons", and with none left over it isn't rendered.
  const hiddenCount = stage.allLessons.length - stage.items.length;
  // Only chooses between the filled and the plain look of the button. The press handler is
  // attached for every status.
  const isOpen = stage.status === 'passed' || stage.status === 'current';
  return (
    <Card theme={theme} style={[{ borderColor: border }, wide && styles.third]}>
      <View style={styles.line}>
        <Text
          allowFontScaling={false}
          style={[styles.number, { color: ink, backgroundColor: ground }]}
        >
          {stage.n}
        </Text>
        <Text style={[styles.status, { color: ink }]}>{label.toUpperCase()}</Text>
      </View>
      <Text style={[styles.title, { color: theme.t1 }]}>{stage.title}</Text>
      <Text style={[styles.text, { color: theme.t2 }]}>{stage.blurb}</Text>
      {stage.items.map(({ title }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two lessons can have the same title
        <View key={index} style={styles.item}>
          <Icon name={icon} size={15} color={ink} />
          <Text style={[styles.text, styles.grow, { color: theme.t1 }]}>{title}</Text>
        </View>
      ))}
      {hiddenCount > 0 && <TextLink title={`+ ${hiddenCount} more lessons`} onPress={onPreview} />}
      <View style={styles.foot}>
        <TextLink title="Preview" onPress={onPreview} />
        <Pressable
          role="button"
          aria-label={`${action} stage ${stage.n}`}
          onPress={onStagePress}
          style={({ pressed }) => [
            styles.button,
            isOpen
              ? {
                  borderColor: theme.btnBg,
                  backgroundColor: pressed ? theme.btnBgHover : theme.btnBg,
                }
              : { borderColor: theme.line, backgroundColor: theme.bg1 },
          ]}
        >
          <Text style={[styles.action, { color: isOpen ? theme.btnInk : theme.t2 }]}>{action}</Text>
        </Pressable>
      </View>
    </Card>
  );
}

/**
 * `third` starts at 30% and grows, which leaves room for the gaps between cards. In a row of 900
 * with two gaps of 14, three cards take 810 + 28, and they share the remaining 62.
 */
const styles = StyleSheet.create({
  third: { flexGrow: 1, flexBasis: '30%' },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  number: {
    width: 34,
    height: 34,
    borderRadius: RADIUS.md,
    overflow: 'hidden',
    lineHeight: 34,
    fontWeight: '800',
    textAlign: 'center',
  },
  status: { fontSize: 12, fontWeight: '800', letterSpacing: 0.6 },
  title: { marginTop: 12, fontSize: 17, fontWeight: '700' },
  text: { marginTop: 4, fontSize: 14, lineHeight: 20 },
  item: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 4 },
  grow: { flex: 1 },
  foot: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginTop: 10,
  },
  button: {
    minHeight: 44,
    justifyContent: 'center',
    paddingHorizontal: 22,
    borderWidth: 1,
    borderRadius: RADIUS.md,
  },
  action: { fontSize: 14, fontWeight: '700' },
});
