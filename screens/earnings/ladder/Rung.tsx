/*
 * Draws one step of the tier ladder: a marker column on the left and a details card on the right.
 * Everything that varies with the member's standing comes from tiersAbove, which the caller works
 * out, so the component keeps no state and loads nothing. Points renders both the unlocks and the
 * requirements, differing only in title, icon and text.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Heading, Row } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Icon, type IconName } from '@/platform/Icon';
import type { LadderTier } from '@/screens/earnings/tiers';
import { colors, mintType } from '@/theme/colors';

interface RungProps {
  tier: LadderTier;
  /**
   * How far this tier is above the member's own: 0 is the same tier, and lower ones are negative.
   */
  tiersAbove: number;
  /**
   * Hides the connecting line above the first marker, as there is no rung before it.
   */
  isFirst: boolean;
  /**
   * Called from the button, which is drawn only on the rung directly above the member's tier.
   */
  onNext: () => void;
}

export function Rung({ tier, tiersAbove, isFirst, onNext }: RungProps) {
  const { name, label, color, description, unlocks, needs, next } = tier;
  // For a member on the second of four tiers the rungs receive -1, 0, 1 and 2. The first two count
  // as reached, the second also gets the "Current" pill, and the third alone gets the button. On
  // the top tier no rung receives 1, so no button appears.
  const isReached = tiersAbove <= 0;
  // Grey applies to the point icons of a locked tier. Its name and price pill keep the tier
  // colour, so the tier stays recognisable.
  const ink = isReached ? color : colors.text3;
  return (
    <View style={styles.rung}>
      <View aria-hidden style={styles.side}>
        <View
          style={[
            styles.line,
            { backgroundColor: isReached ? colors.green : colors.border },
            isFirst && styles.none,
          ]}
        />
        <View style={[styles.dot, { backgroundColor: isReached ? color : colors.border }]}>
          <Icon
            name={isReached ? 'checkmark' : 'lock-closed'}
            size={14}
            color={isReached ? colors.btnInk : colors.text3}
          />
        </View>
      </View>
      <View style={styles.body}>
        <Row style={styles.head}>
          <Heading level={3} style={[styles.name, { color }]}>
            {name}
          </Heading>
          <StatusPill tone={color} label={label} dot={false} />
          {tiersAbove === 0 && <StatusPill tone="full" label="Current" dot={false} />}
        </Row>
        <Text style={styles.about}>{description}</Text>
        <Points title="Unlocks" icon="checkmark-circle" color={ink} points={unlocks} />
        <Points title="Requirements" icon="diamond-outline" color={ink} points={needs} />
        {tiersAbove === 1 && <Button title={next.label} onPress={onNext} style={styles.next} />}
      </View>
    </View>
  );
}

interface PointsProps {
  title: string;
  icon: IconName;
  color: string;
  points: readonly string[];
}

/**
 * Each point's text is its key, so one list must not hold the same text twice.
 */
function Points({ title, icon, color, points }: PointsProps) {
  return (
    <>
      <Text style={styles.title}>{title}</Text>
      {points.map((point) => (
        <View key={point} style={styles.point}>
          <Icon name={icon} size={15} color={color} style={styles.icon} />
          <Text style={styles.text}>{point}</Text>
        </View>
      ))}
    </>
  );
}

/**
 * The hidden line uses zero opacity and so keeps its 16-point height, which leaves the first
 * marker level with the others. The icon's top margin of 3 centres 15 points in a 21-point text
 * line: (21 - 15) / 2 = 3.
 */
const styles = StyleSheet.create({
  rung: { flexDirection: 'row', gap: 12 },
  side: { width: 30, alignItems: 'center' },
  line: { width: 2, height: 16 },
  none: { opacity: 0 },
  dot: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 15,
  },
  body: {
    flex: 1,
    minWidth: 0,
    marginBottom: 14,
    padding: 14,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: 15,
    backgroundColor: colors.bg1,
  },
  head: { flexWrap: 'wrap', gap: 8 },
  name: { fontSize: 17, fontWeight: '800' },
  about: { ...mintType.body, marginTop: 8 },
  title: { marginTop: 12, marginBottom: 4, fontSize: 13, fontWeight: '700', color: colors.text1 },
  point: { flexDirection: 'row', gap: 8 },
  icon: { marginTop: 3 },
  text: { flex: 1, fontSize: 14, lineHeight: 21, color: colors.text2 },
  next: { marginTop: 14 },
});
