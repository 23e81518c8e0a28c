/*
 * Explains one topic to a member who may make a clip about it: the reward, what to show, the page
 * to record and how the pay works. It holds no state and loads nothing. The texts come from the
 * topic and its helpers, and the one action goes back to the parent through a callback.
 */
import { StyleSheet, Text } from 'react-native';
import { type ClipTopic, getReward } from '@/member-frame/data/clipTopics';
import { Card, Heading } from '@/member-frame/kit';
import { ListRow, ValueRow } from '@/member-frame/kit/ListRow';
import { Steps } from '@/member-frame/kit/mint/Steps';
import { POST_LINK_HINT } from '@/screens/studio/ownCode';
import { colors, mintType } from '@/theme/colors';
import { sourceLabel, typeLine } from './source';

/**
 * The same for each topic. The second step is imported, so its wording is changed in its own
 * module and not here.
 */
const STEPS = [
  'Record your clip — screen + face bubble, under 90s.',
  POST_LINK_HINT,
  'Share anywhere — TikTok, WhatsApp, or the Creator Feed.',
  'You earn — Gold per player, cash as they become taskers. Tracked automatically through your code.',
];

interface IntroductionProps {
  topic: ClipTopic;
  /**
   * Passed beside the topic because the parent has already filled an empty description with the
   * hook or a default sentence.
   */
  description: string;
  /**
   * The parent gives the same function to its footer button, so this row also readies the recorder
   * and doesn't just change the page.
   */
  onOpenSource: () => void;
}

export function Introduction({ topic, description, onOpenSource }: IntroductionProps) {
  // Read once for both places that show it, so the two amounts can't differ.
  const reward = getReward(topic);
  // Undefined unless source_ref starts with "/", and then the card with the row is left out. A
  // "quiz_play" topic with "/quiz/17" gives "Quiz", so the row reads "Open the quiz".
  const source = sourceLabel(topic);
  return (
    <>
      <Card>
        <ValueRow label="🥇 Reward" value={reward} strong />
        <ValueRow label="🎯 Type" value={typeLine(topic)} />
      </Card>
      <Card>
        <Title text="What to show" />
        <Text style={styles.text}>{description}</Text>
        {topic.hook !== '' && <Text style={styles.hook}>{`Hook: "${topic.hook}"`}</Text>}
      </Card>
      {source && (
        <Card>
          <ListRow
            last
            emoji="🎯"
            title={`Open the ${source.toLowerCase()}`}
            text="Navigate to it, then tap Record"
            onPress={onOpenSource}
          />
        </Card>
      )}
      <Card>
        <Title text="🥇 Rewards" />
        <Text style={styles.text}>
          <Text style={styles.gold}>{`Gold reward — ${reward}.`}</Text>
          {' Earned when you post a coded clip.'}
        </Text>
        <Text style={styles.text}>
          <Text style={styles.strong}>Cash via conversions.</Text>
          {' $1 per 10 taskers your clips bring in (monthly payout).'}
        </Text>
        <Text style={styles.text}>
          <Text style={styles.strong}>Rake share</Text>
          {' unlocks at Boss+ tier.'}
        </Text>
      </Card>
      <Steps title="🔥 How to join" steps={STEPS} endsWithReward />
    </>
  );
}

function Title({ text }: { text: string }) {
  return <Heading style={styles.title}>{text}</Heading>;
}

const styles = StyleSheet.create({
  title: { ...mintType.h3, marginBottom: 4 },
  text: { marginTop: 4, fontSize: 15, lineHeight: 22, color: colors.text2 },
  hook: {
    marginTop: 10,
    paddingLeft: 12,
    borderLeftWidth: 3,
    borderLeftColor: colors.greenBorder,
    fontSize: 15,
    fontStyle: 'italic',
    lineHeight: 22,
    color: colors.text1,
  },
  strong: { fontWeight: '800', color: colors.text1 },
  gold: { fontWeight: '800', color: colors.goldVal },
});
