/*
 * Draws a fixed welcome page from two constant tables: a coin that springs in above a headline, a
 * card of facts, and a card of numbered steps. It reads no balance and credits nothing, so the
 * amounts in its texts are plain words that must be kept true by hand. Control leaves only through
 * the footer button, which calls onNext.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Eased } from '@/platform/Eased';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';

/**
 * Kept outside the component, so Eased gets the same object on each render.
 */
const POP = { tension: 50, friction: 6 };

/**
 * "as const" keeps each entry a pair of emoji and text. The text is also the React key, so no two
 * lines may be equal.
 */
const LINES = [
  ['🎮', 'Play 3 practice quizzes to learn the format'],
  ['💰', 'No real money — Silver is practice-only currency'],
  ['🚀', 'After practice, stake cash to earn Diamonds'],
] as const;

/**
 * The order is the numbering: index 0, "Practice", shows as 1. Each step is its own key as well.
 */
const PATH = ['Practice', 'Top up', 'Play Solo', 'Earn'];

/** Tells new members about the Silver that they got with their account. */
export default function SilverBonusScreen({ onNext }: { onNext: () => void }) {
  const coin = (
    <Eased from={{ scale: 0 }} to={{}} ms={500} spring={POP}>
      <Disc size={108} background={colors.goldBg} style={styles.coin}>
        <Text aria-hidden allowFontScaling={false} style={styles.emoji}>
          🪙
        </Text>
      </Disc>
    </Eased>
  );
  return (
    <MintPage centred footer={<Button title="Start Practicing" onPress={onNext} />}>
      <Headline symbol={coin} title="3,000 Silver!" text="You just got 3 free practice plays" />
      <Card>
        {LINES.map(([emoji, line], index) => (
          <ListRow key={line} emoji={emoji} title={line} last={index === LINES.length - 1} />
        ))}
      </Card>
      <Card>
        <Heading style={styles.heading}>Your path</Heading>
        <Row style={styles.path}>
          {PATH.map((step, index) => (
            <View key={step} style={styles.step}>
              <Text allowFontScaling={false} style={styles.number}>
                {index + 1}
              </Text>
              <Text style={styles.name}>{step}</Text>
            </View>
          ))}
        </Row>
      </Card>
    </MintPage>
  );
}

/**
 * A number's line height equals its box height, 32, which centres the digit, and the radius of 16
 * makes the box a circle. The size is fixed, so the digits are drawn with font scaling off.
 */
const styles = StyleSheet.create({
  coin: { borderWidth: 2, borderColor: colors.goldBorder },
  emoji: { fontSize: 52 },
  heading: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  path: { alignItems: 'flex-start', marginTop: space.md },
  step: { flex: 1, alignItems: 'center', gap: 4 },
  number: {
    width: 32,
    height: 32,
    borderRadius: 16,
    overflow: 'hidden',
    lineHeight: 32,
    fontSize: 15,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  name: { fontSize: 13, fontWeight: '600', textAlign: 'center', color: colors.text2 },
});
