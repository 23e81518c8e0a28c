/*
 * Loads the quiz categories and lets the member choose one, which is what opens the way to the
 * recorder. The choice is one piece of kept state: it marks a card in the rail, brings up the
 * panel with the browse button, enables the record button and words the hint below it. Pressing a
 * card replaces that state, and the rest of the page follows from it. The body is drawn inside
 * `Async`, so the fixed steps and rules appear together with the loaded categories.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import { type QuizCategory, readQuizCategories } from '@/member-frame/data/quizEconomy';
import { Async, Button, Card, Heading, Rail, Section } from '@/member-frame/kit';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { TIKTOK_HANDLE } from '@/platform/settings';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { categoryIcon } from './categoryIcon';

/**
 * The page adds the numbers from the index, so the third row reads "3. Post on TikTok" and moving
 * a row renumbers the list. `as const` keeps the rows tuples of three, which lets the page take
 * them apart by position. The titles are also the React keys, so no two may be equal.
 */
const STEPS = [
  ['🎯', 'Pick a Category', 'Choose from available quiz categories'],
  ['🎥', 'Create a TikTok Video', 'Record yourself playing a Brivano quiz'],
  ['📱', 'Post on TikTok', `Share with #BrivanoChallenge and tag ${TIKTOK_HANDLE}`],
  ['📤', 'Submit Your Proof', 'Upload TikTok link + WhatsApp screenshot'],
  ['🏆', 'Get paid', 'KSh 50 once approved, KSh 100 past 1,000 views (review up to 72 hours)'],
] as const;

/**
 * The text of a rule is also its React key, so a rule may not appear twice. The page puts the tick
 * in front.
 */
const RULES = [
  'At least 15 seconds long',
  'Include #BrivanoChallenge',
  "Tag Brivano's account",
  'Show the Brivano app in the video',
  'KSh 50 once approved, KSh 100 when it passes 1,000 views. Paid in cash into your Creator Wallet. You can withdraw once it reaches $100',
];

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * Explains how members are paid for videos of themselves playing a quiz, and opens the recorder.
 */
export default function CreatorChallengeScreen({ onNavigate: go, onBack }: Props) {
  // This one `load` serves the pull to refresh, the loading and failure states of `Async`, and the
  // rail.
  const load = useCached('challenge categories', readQuizCategories, []);
  // Stored, because the member leaves this page for a moment when the recorder opens.
  const [chosenCategory, setChosenCategory] = useKeptState<QuizCategory | undefined>(
    'category',
    undefined,
  );
  // Cards are matched to the choice by `id`, because a kept category needn't be the same object as
  // the one in a newly loaded list. The panel and the record button follow the kept choice and not
  // the list, so they work even when no card is marked. Without categories the whole choosing
  // section is left out. The recorder gets the category's code as `category`, and its name both as
  // `categoryName` and inside `topic`. The check of `chosenCategory` in `onPress` is what lets
  // TypeScript read its fields there.
  return (
    <MintPage onBack={onBack} backLabel="‹ Back" refresh={pullToRefresh(load)}>
      <Async
        load={load}
        loadingText="Loading Creator Challenge..."
        failure={{ retryTitle: 'Try Again' }}
      >
        {(categories) => (
          <>
            <Headline
              symbol="🎥"
              title="Creator Challenge"
              text="Create TikTok content about Brivano quizzes and earn Gold! Share your quiz experience with the world."
            />
            <Figures
              figures={[
                { value: 'FREE', label: 'To Join', color: colors.greenVal },
                { value: 'KSh 50–100', label: 'Per video', color: colors.goldVal },
                { value: '72h', label: 'Review', color: colors.purple },
              ]}
            />
            <Section cards title="How It Works">
              <Card>
                {STEPS.map(([icon, title, line], index) => (
                  <ListRow
                    key={title}
                    emoji={icon}
                    title={`${index + 1}. ${title}`}
                    text={line}
                    last={index === STEPS.length - 1}
                  />
                ))}
              </Card>
            </Section>
            {categories.length > 0 && (
              <Section title="Choose a Category">
                <Rail
                  load={load}
                  list={categories}
                  height={{ fixed: 60, text: 60 }}
                  spaces={{ gutter: space.lg, gap: 10 }}
                >
                  {(category) => (
                    <CategoryCard
                      key={category.id}
                      category={category}
                      isChosen={category.id === chosenCategory?.id}
                      onPress={() => setChosenCategory(category)}
                    />
                  )}
                </Rail>
              </Section>
            )}
            {chosenCategory && (
              <ChosenCategory
                category={chosenCategory}
                onBrowse={() => go('quiz', { category: chosenCategory.code })}
              />
            )}
            <Button
              title="🔴 Start Recording"
              disabled={!chosenCategory}
              onPress={() =>
                chosenCategory &&
                go('studio-record', {
                  category: chosenCategory.code,
                  categoryName: chosenCategory.name,
                  topic: { name: chosenCategory.name },
                })
              }
            />
            <Text style={styles.hint}>
              {chosenCategory
                ? `Recording ${chosenCategory.name}. Post it to TikTok, then submit the link as proof.`
                : 'Pick a category above to start.'}
            </Text>
            <Button
              title="Submit a posted video"
              accessibilityLabel="Submit a video you have posted"
              variant="secondary"
              onPress={() => go('community-creator-submit')}
              style={styles.posted}
            />
            <Card>
              <Heading style={styles.title}>Rules</Heading>
              {RULES.map((rule) => (
                <Text key={rule} style={styles.rule}>
                  {`✓ ${rule}`}
                </Text>
              ))}
            </Card>
          </>
        )}
      </Async>
    </MintPage>
  );
}

/**
 * The card keeps no state of its own. The page decides which one is chosen, so choosing another
 * card unmarks the last one.
 */
interface CategoryCardProps {
  /**
   * Its `code` isn't used here. The page needs that one when it navigates.
   */
  category: QuizCategory;
  /**
   * Drives both the checked state that a screen reader announces and the green look, so the two
   * agree.
   */
  isChosen: boolean;
  /**
   * Makes this card the choice. Pressing the chosen card again keeps it chosen, because nothing on
   * this page sets the choice back to none.
   */
  onPress: () => void;
}

/**
 * One choice in the rail, announced as a radio button. Its label joins the name and the quiz count
 * into one phrase, and the emoji is hidden from screen readers because it would only add noise.
 * The emoji also ignores the member's font scaling, while the name and the count grow with it.
 */
function CategoryCard({ category, isChosen, onPress }: CategoryCardProps) {
  // Worded once for both the spoken label and the visible line, so that they can't differ.
  const quizCountText = pluralize(category.quizCount, 'quiz', 'quizzes');
  return (
    <Pressable
      role="radio"
      aria-checked={isChosen}
      aria-label={`${category.name}, ${quizCountText}`}
      onPress={onPress}
      style={[styles.category, isChosen && styles.chosen]}
    >
      <Text aria-hidden allowFontScaling={false} style={styles.icon}>
        {categoryIcon(category.name)}
      </Text>
      <Text numberOfLines={2} style={styles.name}>
        {category.name}
      </Text>
      <Text style={styles.count}>{quizCountText}</Text>
    </Pressable>
  );
}

/**
 * The panel under the rail for the category that has been chosen. A category without quizzes can
 * be chosen too: the text then says so and the browse button is disabled, as there would be
 * nothing to list. The record button of the page depends on there being a choice, not on this
 * count.
 */
function ChosenCategory({ category, onBrowse }: { category: QuizCategory; onBrowse: () => void }) {
  const { name, quizCount } = category;
  return (
    <Card tone="good">
      <Text style={styles.title}>{`Selected: ${name}`}</Text>
      <Text style={styles.rule}>
        {quizCount > 0
          ? `Pick one of its ${quizCount} quizzes, then record yourself playing it.`
          : 'This category has no quizzes yet. Choose another one.'}
      </Text>
      <Button
        title="Browse quizzes"
        variant="secondary"
        disabled={quizCount === 0}
        onPress={onBrowse}
        style={styles.browse}
      />
    </Card>
  );
}

/**
 * `chosen` comes after `category` in the card's style array and replaces its two colours alone, so
 * a card keeps its size when it is picked. `name` takes up the spare height of a card, which keeps
 * the count at the bottom whether the name has one line or two.
 */
const styles = StyleSheet.create({
  category: {
    width: 132,
    gap: 4,
    padding: 12,
    borderWidth: 1.5,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  chosen: { borderColor: colors.greenVal, backgroundColor: colors.greenBg },
  icon: { fontSize: 26 },
  name: { flexGrow: 1, fontSize: 14, lineHeight: 19, fontWeight: '700', color: colors.text1 },
  count: { fontSize: 12, color: colors.text2 },
  title: mintType.h3,
  rule: { ...mintType.body, marginTop: space.sm },
  browse: { marginTop: space.md },
  hint: {
    marginTop: space.sm,
    fontSize: 13,
    lineHeight: 19,
    textAlign: 'center',
    color: colors.text2,
  },
  posted: { marginVertical: space.lg },
});
