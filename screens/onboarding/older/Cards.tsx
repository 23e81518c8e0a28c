/*
 * Draws the opening screens of onboarding: a welcome page and three cards that present the
 * product. The three cards differ only in picture, wording and position, and hand all of that to
 * one shared layout. No screen navigates by itself. Each press goes to a handler from the parent,
 * and the handlers are optional, so the links fall back to another handler or to one that does
 * nothing.
 */
import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import icon from '@/assets/icon.png';
import { Button, Heading, Screen } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { Mint } from '@/member-frame/kit/palette';
import { colors, mintType } from '@/theme/colors';
import { Quiz, QuizTile, Versus, WonCoin } from './pictures';

type Handler = () => void;

interface WelcomeProps {
  onNext?: Handler;
  onSignIn?: Handler;
  onLogin?: Handler;
  onSkip?: Handler;
}

/**
 * Ends the fallback chains, so a link has a function to call even if the parent gave no handler.
 */
const doNothing = () => {};

export function WelcomeScreen({ onNext, onSignIn, onLogin, onSkip }: WelcomeProps) {
  // The parent may name its sign-in handler either way, and `onSignIn` wins if both are given.
  // "Skip to login" uses this result too when there is no `onSkip`.
  const signIn = onSignIn ?? onLogin ?? doNothing;
  return (
    <Mint>
      <Screen
        bodyStyle={styles.body}
        footer={<Button title="Get Started" onPress={onNext} style={styles.main} />}
      >
        <View style={styles.head}>
          <Image source={icon} style={styles.icon} aria-hidden />
          <Text style={styles.wordmark}>
            Briva<Text style={styles.gold}>no</Text>
          </Text>
        </View>
        <View style={styles.picture}>
          <QuizTile />
        </View>
        <TitleAndText
          title="Play, share & earn what you know"
          text="Build quizzes, challenge others, and earn rewards."
        />
        <Pressable role="button" style={styles.other} onPress={signIn}>
          <Text style={styles.otherText}>
            Already have an account? <Text style={styles.link}>Sign in</Text>
          </Text>
        </Pressable>
        <TextLink title="Skip to login" muted onPress={onSkip ?? signIn} />
      </Screen>
    </Mint>
  );
}

interface ValueProps {
  onNext?: Handler;
  onBack?: Handler;
  onSkip?: Handler;
}

/**
 * The props are spread first, so the fixed values after them win over anything with the same name.
 */
export const ValuePlayScreen = (props: ValueProps) => (
  <ValueCard
    {...props}
    index={0}
    picture={<Quiz />}
    title="Quizzes for every interest"
    text="General knowledge, food, fashion, cars and more — there's always a new round to play."
  />
);

export const ValueChallengeScreen = (props: ValueProps) => (
  <ValueCard
    {...props}
    index={1}
    picture={<Versus />}
    title="Challenge & compete"
    text="Go head-to-head in live quiz battles, join teams and climb the leaderboard."
  />
);

/**
 * This is the last of the three, so its button names the step that follows instead of using the
 * default "Next".
 */
export const ValueEarnScreen = (props: ValueProps) => (
  <ValueCard
    {...props}
    index={2}
    picture={<WonCoin />}
    title="Earn rewards"
    text="Turn points into cash and withdraw straight to your wallet. Verified payouts in seconds."
    buttonText="Create my account"
  />
);

/**
 * The handlers are inherited from `ValueProps`, so a screen can pass its own props straight
 * through.
 */
interface CardProps extends ValueProps {
  /** The card's position among the three. */
  index: number;
  /**
   * A ready element, not a component, which the card centres in the space left between the skip
   * link and the title.
   */
  picture: ReactNode;
  title: string;
  text: string;
  buttonText?: string;
}

/**
 * `index` counts from 0 and has two uses: it picks the highlighted dot and is passed to `Screen`
 * as the step. With index 1 the middle dot is widened. The dots are hidden from screen readers
 * because they are only decoration. A fourth card would need a fourth entry in the dot list as
 * well.
 */
function ValueCard({ onNext, onBack, onSkip, index, picture, title, text, buttonText }: CardProps) {
  const footer = (
    <>
      <View style={styles.dots} aria-hidden>
        {[0, 1, 2].map((dot) => (
          <View key={dot} style={[styles.dot, dot === index && styles.current]} />
        ))}
      </View>
      <Button title={buttonText ?? 'Next'} onPress={onNext} style={styles.main} />
    </>
  );
  // Skip prefers `onSkip` and uses `onBack` if that is missing, so a parent that passes only
  // `onBack` gets a step back from this link.
  return (
    <Mint>
      <Screen step={index} bodyStyle={styles.body} footer={footer}>
        <View style={styles.skip}>
          <TextLink title="Skip" muted onPress={onSkip ?? onBack ?? doNothing} />
        </View>
        <View style={styles.picture}>{picture}</View>
        <TitleAndText title={title} text={text} />
      </Screen>
    </Mint>
  );
}

/**
 * Shared by the welcome page and the cards, so their headings keep the same size and level.
 */
function TitleAndText({ title, text }: { title: string; text: string }) {
  return (
    <>
      <Heading level={1} style={styles.title}>
        {title}
      </Heading>
      <Text style={styles.text}>{text}</Text>
    </>
  );
}

/**
 * `picture` grows into the free height but keeps at least 300, so the text below stays in a
 * similar place whichever picture is shown. `current` comes after `dot` in the style list and so
 * replaces its width of 8 with 22.
 */
const styles = StyleSheet.create({
  body: { flexGrow: 1 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  icon: { width: 38, height: 38, borderRadius: 11 },
  wordmark: mintType.h1,
  gold: { color: colors.gold },
  skip: { alignItems: 'flex-end' },
  picture: { flexGrow: 1, minHeight: 300, alignItems: 'center', justifyContent: 'center' },
  title: {
    fontSize: 26,
    lineHeight: 33,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.text1,
  },
  text: { marginTop: 8, fontSize: 15, lineHeight: 23, textAlign: 'center', color: colors.text2 },
  other: { minHeight: 44, marginTop: 10, alignItems: 'center', justifyContent: 'center' },
  otherText: { fontSize: 14, textAlign: 'center', color: colors.text2 },
  link: { fontWeight: '700', color: colors.greenVal },
  dots: { flexDirection: 'row', justifyContent: 'center', gap: 6, marginBottom: 16 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#C9E4D5' },
  current: { width: 22, backgroundColor: colors.green },
  main: { minHeight: 54 },
});
