/*
 * Draws the ladder as a curve of multiplier against question, red up to the break-even question
 * and green after it, with a marker on the member's question. The curve and its filled areas
 * depend only on the ladder, so they are built once when the module loads, and a render adds just
 * the marker and the labels. The labels are ordinary Text laid over the drawing. xFor and yFor
 * place both, which works because the viewBox has the same size as the box around it.
 */
import { StyleSheet, Text, View } from 'react-native';
import { usePageWidth } from '@/member-frame/kit/Column';
import { Path, Svg } from '@/platform/Svg';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { CRASH_LADDER, rungFor } from '@/utils/crashLadder';
import { zoneAt } from './look';

const WIDTH = 320;
const HEIGHT = 140;
const LAST = CRASH_LADDER.length;
/**
 * Both halves of the curve include this question, so the red and green lines meet without a gap.
 */
const BREAK_EVEN = 8;

/**
 * Q1 lands on 36 and the last question on 36 + 272 = 308, the same ends as the dashed level line.
 * The space left of 36 holds the level labels.
 */
const xFor = (questionNumber: number): number => 36 + ((questionNumber - 1) / (LAST - 1)) * 272;

/** On a logarithmic scale from 0.1x to 50x. */
const yFor = (multiplier: number): number =>
  116 - ((Math.log10(Math.max(0.1, multiplier)) + 1) / Math.log10(500)) * 104;

/**
 * One decimal keeps the path strings short. The result has no command letter, so callers can put M
 * or L before it.
 */
const pointOf = (questionNumber: number): string =>
  `${xFor(questionNumber).toFixed(1)} ${yFor(rungFor(questionNumber).multiplier).toFixed(1)}`;

/**
 * The height of 1x, where the stake just comes back: 116 − (0 + 1) / 2.699 × 104 ≈ 77.5. On the
 * same scale 0.1x lies at 116 and 50x at 12. Smaller multipliers are lifted to 0.1 first, as the
 * logarithm of zero would be infinite.
 */
const EVEN_Y = yFor(1).toFixed(1);

/**
 * Both ends are included, hence the + 1: from 1 to 8 gives eight points. areaOf extends this path
 * down to the level line and back, then closes it.
 */
function pathBetween(from: number, to: number): string {
  const points = Array.from({ length: to - from + 1 }, (_, index) => pointOf(from + index));
  return `M${points.join(' L')}`;
}

/** Returns the area between a part of the curve and the level at which the stake comes back. */
const areaOf = (from: number, to: number): string =>
  `${pathBetween(from, to)} L${xFor(to).toFixed(1)} ${EVEN_Y} L${xFor(from).toFixed(1)} ${EVEN_Y} Z`;

/**
 * SVG has no circle command within a path, so this starts at the left edge and draws two half
 * circles of radius 5, 10 to the right and 10 back.
 */
function circleAt(questionNumber: number): string {
  const [x, y] = [xFor(questionNumber), yFor(rungFor(questionNumber).multiplier)];
  return `M${x - 5} ${y} a5 5 0 1 0 10 0 a5 5 0 1 0 -10 0`;
}

/**
 * These run at load time, so they must stay below the constants and arrow functions they use.
 */
const LOSS = { line: pathBetween(1, BREAK_EVEN), area: areaOf(1, BREAK_EVEN) };
const PROFIT = { line: pathBetween(BREAK_EVEN, LAST), area: areaOf(BREAK_EVEN, LAST) };

/** Each word, the question that it is centred over, and its colour. */
const ZONE_LABELS = [
  ['LOSS', 4, colors.red],
  ['PROFIT', 12, colors.greenVal],
  ['GREED', 18, colors.purpleSub],
] as const;

interface LossCurveProps {
  /** The question to mark. */
  questionNumber: number;
}

/** What each question of a game is worth, and which one the member has reached. */
export function LossCurveChart({ questionNumber }: LossCurveProps) {
  // Shrinks the chart on narrow pages but never enlarges it: with 288 available the scale is 0.9.
  // A transform doesn't change the layout, so the chart still takes up its full 320 by 140.
  const scale = Math.min(1, (usePageWidth() - 2 * space.lg) / WIDTH);
  // Keeps the marker on the curve if the number passes the end of the ladder.
  const markedNumber = Math.min(questionNumber, LAST);
  const { multiplier } = rungFor(markedNumber);
  return (
    <View
      accessible
      role="img"
      aria-label={`Multiplier curve: question ${markedNumber} is worth ${multiplier}x`}
      style={[styles.chart, { transform: [{ scale }] }]}
    >
      <Svg width={WIDTH} height={HEIGHT} viewBox={`0 0 ${WIDTH} ${HEIGHT}`}>
        <Path d={LOSS.area} fill={colors.red} fillOpacity={0.12} />
        <Path d={PROFIT.area} fill={colors.green} fillOpacity={0.12} />
        <Path d={`M36 ${EVEN_Y} H308`} stroke={colors.border} strokeDasharray="4 4" />
        <Path d={LOSS.line} fill="none" stroke={colors.red} strokeWidth={2} />
        <Path d={PROFIT.line} fill="none" stroke={colors.green} strokeWidth={2} />
        <Path d={circleAt(BREAK_EVEN)} fill="none" stroke={colors.gold} strokeWidth={2} />
        <Path
          d={`M${pointOf(markedNumber)} V${EVEN_Y}`}
          stroke={colors.border}
          strokeDasharray="3 3"
        />
        <Path
          d={circleAt(markedNumber)}
          fill={zoneAt(markedNumber).color}
          stroke={colors.bg0}
          strokeWidth={2}
        />
      </Svg>
      {[1, 0.1, 10, 50].map((level) => (
        <Text
          key={level}
          allowFontScaling={false}
          style={[styles.word, styles.level, level === 1 && styles.even, { top: yFor(level) - 7 }]}
        >
          {level < 10 ? `${level.toFixed(1)}x` : `${level}x`}
        </Text>
      ))}
      {[1, BREAK_EVEN, 14, LAST].map((question) => (
        <ChartLabel key={question} text={`Q${question}`} question={question} top={127} />
      ))}
      {ZONE_LABELS.map(([text, question, color]) => (
        <ChartLabel key={text} text={text} question={question} top={13} color={color} />
      ))}
    </View>
  );
}

interface ChartLabelProps {
  text: string;
  question: number;
  top: number;
  color?: string;
}

/**
 * Centres the text over a question: the box is 50 wide and starts 25 left of the point, so Q1
 * begins at 11. Without a colour the style entry is undefined, and the muted default stays.
 */
function ChartLabel({ text, question, top, color }: ChartLabelProps) {
  const zoneStyle = color && { color, fontWeight: '700' as const };
  return (
    <Text
      allowFontScaling={false}
      style={[styles.word, styles.centred, { left: xFor(question) - 25, top }, zoneStyle]}
    >
      {text}
    </Text>
  );
}

const styles = StyleSheet.create({
  chart: { alignSelf: 'center', width: WIDTH, height: HEIGHT, marginVertical: space.md },
  word: { position: 'absolute', fontSize: 8, lineHeight: 12, color: colors.text3 },
  level: { left: 0, width: 32, textAlign: 'right' },
  even: { fontSize: 9, fontWeight: '600' },
  centred: { width: 50, textAlign: 'center' },
});
