/*
 * Confirms a bid with a tick, a short message and a list of what follows. The page sends nothing
 * itself: its content is fixed, and its two footer buttons only navigate, one to the task
 * marketplace and the other to the member's bids.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';

const TEXT = "Your bid has been sent to the task owner. You'll be notified when they respond.";

/**
 * The numbers are part of the text, so inserting or moving a step means renumbering the rest by
 * hand. Each sentence is also its own React key and must differ from the others.
 */
const NEXT_STEPS = [
  '1. Task owner reviews your bid',
  "2. If accepted, you'll get a notification",
  '3. Complete the work and submit for review',
  '4. Get paid once approved!',
];

export default function BidSubmittedScreen({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  return (
    <MintPage
      centred
      footer={
        <>
          <Button title="Back to Tasks" onPress={() => onNavigate('tasks-marketplace')} />
          <Button
            title="View My Bids"
            variant="secondary"
            onPress={() => onNavigate('my-bids')}
            style={styles.second}
          />
        </>
      }
    >
      <Text style={styles.sample}>Sample data preview</Text>
      <Headline
        symbol={
          <Text aria-hidden allowFontScaling={false} style={styles.sign}>
            ✓
          </Text>
        }
        title="Bid Submitted!"
        text={TEXT}
      />
      <Card>
        <Heading style={styles.title}>What happens next?</Heading>
        {NEXT_STEPS.map((step) => (
          <Text key={step} style={styles.line}>
            {step}
          </Text>
        ))}
      </Card>
    </MintPage>
  );
}

/**
 * The tick's circle comes from a radius of half its size (76 / 2 = 38), and a line height equal to
 * the box height centres the character. Font scaling is off for the tick because larger text would
 * outgrow the fixed box.
 */
const styles = StyleSheet.create({
  second: { marginTop: 10 },
  sample: { marginBottom: 14, fontSize: 13, textAlign: 'center', color: colors.text2 },
  sign: {
    width: 76,
    height: 76,
    borderRadius: 38,
    overflow: 'hidden',
    fontSize: 38,
    lineHeight: 76,
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  title: { ...mintType.name, marginBottom: 6 },
  line: { fontSize: 14, lineHeight: 25, color: colors.text2 },
});
