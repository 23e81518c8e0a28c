/*
 * Offers two ways to make a clip and explains in four steps how it earns. Both cards lead to the
 * same 'studio-record' screen; the upload card adds a mode parameter to tell them apart. The
 * member's code from the hub goes into the note at the top and into the first step.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card, Heading, Row } from '@/member-frame/kit';
import { CodeNote } from '@/screens/studio/cards/CodeNote';
import { burnsCode } from '@/screens/studio/ownCode';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import type { ViewProps } from './views';

/**
 * A function, because the first step names the member's code. An empty code reads "Every clip
 * carries your code under it". The titles double as React keys and must differ from one another.
 * The numbers come from the position, so index 0 shows "01" and reordering renumbers the steps;
 * the fixed leading zero suits up to nine steps.
 */
const stepsFor = (code: string) => [
  {
    title: 'Publish with your link',
    text: `Every clip carries ${code || 'your code'} under it in the feed. If you post it elsewhere, add your link.`,
  },
  {
    title: 'A viewer installs and signs up',
    text: 'The code travels with the install. They do not need to enter it -- but nothing is credited yet.',
  },
  {
    title: 'They finish their first paid task',
    text: 'That is the moment you get counted. It protects against bot signups and it is why the number moves slowly.',
  },
  {
    title: 'Challenge pay and tier credit land',
    text: 'Cash goes into your Creator Wallet. You can withdraw once it reaches $100. Gold goes into your Gold balance. Tier progress counts the same tasker once.',
  },
];

/** The two ways to make a clip, and how a clip earns money. */
export default function RecordView({ hub, onNavigate }: ViewProps) {
  // The sentence about the burned-in code is added to the upload text when burnsCode is set. It
  // brings its own leading space, so that the text ends cleanly without it.
  return (
    <>
      <CodeNote code={hub.code} />
      <Row style={styles.ways}>
        <RecordOption
          strong
          title="Record your screen"
          text="Screen capture with an optional face bubble. Audio from the mic, game sound included."
          button="Start recording"
          onPress={() => onNavigate('studio-record')}
        />
        <RecordOption
          title="Upload a file"
          text={`Already shot it elsewhere? Upload vertical video up to 3 minutes.${burnsCode ? ' The code still gets burned in.' : ''}`}
          button="Choose a file"
          onPress={() => onNavigate('studio-record', { mode: 'upload' })}
        />
      </Row>
      <Card>
        <Heading style={styles.title}>How a clip earns</Heading>
        {stepsFor(hub.code).map(({ title, text }, index) => (
          <View key={title} style={styles.step}>
            <Text aria-hidden maxFontSizeMultiplier={1.2} style={styles.number}>
              {`0${index + 1}`}
            </Text>
            <View style={styles.words}>
              <Text style={styles.stepTitle}>{title}</Text>
              <Text style={styles.text}>{text}</Text>
            </View>
          </View>
        ))}
      </Card>
    </>
  );
}

interface RecordOptionProps {
  title: string;
  text: string;
  /**
   * Text drawn to look like a button. It takes no presses itself, but it is part of the card's
   * spoken label.
   */
  button: string;
  /**
   * Marks the recommended option with a thicker green border and a filled button; it does not
   * change what a press does.
   */
  strong?: boolean;
  onPress: () => void;
}

/** The whole card is one button. What looks like a button in it is only text. */
function RecordOption({ title, text, button, strong, onPress }: RecordOptionProps) {
  // The label joins title and button text, for example "Upload a file. Choose a file", so a screen
  // reader announces one control with its action.
  return (
    <Card
      accessibilityLabel={`${title}. ${button}`}
      onPress={onPress}
      style={[styles.way, strong && styles.strongWay]}
    >
      <Text style={styles.title}>{title}</Text>
      <Text style={[styles.text, styles.grow]}>{text}</Text>
      <Text style={[styles.button, strong && styles.strongButton]}>{button}</Text>
    </Card>
  );
}

/**
 * The two cards have a basis of 240 and a gap of 12, so they share a row from a width of 492;
 * below that they wrap and grow to the full width. Stretched cards are equally tall, and `grow` on
 * the text pushes both button texts to the bottom edge, where they line up. `marginBottom: 0` on
 * the card leaves the spacing to the row.
 */
const styles = StyleSheet.create({
  ways: { flexWrap: 'wrap', alignItems: 'stretch', gap: 12, marginBottom: 14 },
  way: { flexGrow: 1, flexBasis: 240, marginBottom: 0 },
  strongWay: { borderWidth: 1.5, borderColor: colors.green },
  title: { ...mintType.h3, marginBottom: 6 },
  text: mintType.body,
  grow: { flexGrow: 1 },
  button: {
    marginTop: 14,
    overflow: 'hidden',
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: colors.btnBg,
    borderRadius: radius.sm,
    fontSize: 15,
    fontWeight: '700',
    textAlign: 'center',
    color: colors.btnBg,
  },
  strongButton: { color: colors.btnInk, backgroundColor: colors.btnBg },
  step: { flexDirection: 'row', gap: 12, marginTop: 12 },
  number: {
    alignSelf: 'flex-start',
    overflow: 'hidden',
    paddingHorizontal: 8,
    paddingVertical: 5,
    borderRadius: 8,
    fontSize: 13,
    fontWeight: '800',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  words: { flex: 1, minWidth: 0 },
  stepTitle: { ...mintType.label, marginBottom: 2 },
});
