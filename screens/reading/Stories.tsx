/*
 * Lists members' success stories, each as a card with the member, a before and now comparison, a
 * quote and four figures. The stories are read once through the cache, turned into typed records
 * and handed to the list as rows. The screen has no state or navigation of its own beyond going
 * back. What a card shows depends on which texts are filled in.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, listOf, media, numberFrom, recordOf, textFrom } from '@/api/fields';
import { mediaSource } from '@/api/media';
import { Card, Row } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useCached } from '@/member-frame/kit/useCached';
import { FitText } from '@/platform/FitText';
import { Picture } from '@/platform/Picture';
import { colors, mintType } from '@/theme/colors';
import { formatWhole, ksh } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import { requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * The amount arrives in Kenyan shillings, as its field name says, and the card formats it with
 * ksh. The three counts and the days go through formatWhole instead.
 */
const toStory = recordOf({
  id: numberFrom('id'),
  isFeatured: flag('is_featured'),
  name: textFrom('user_name'),
  avatar: media('user_avatar'),
  tier: textFrom('current_tier'),
  days: numberFrom('days_on_platform'),
  title: textFrom('title'),
  before: textFrom('before'),
  after: textFrom('after'),
  quote: textFrom('quote'),
  earnings: numberFrom('total_earned_kes'),
  quizCount: numberFrom('quizzes_played'),
  badgeCount: numberFrom('badges_earned'),
  taskCount: numberFrom('tasks_completed'),
});

/**
 * Follows the reader, so the card's props change along with the fields above.
 */
type Story = ReturnType<typeof toStory>;

const toStories = recordOf({ stories: listOf('stories', toStory) });

/**
 * Keys have to match the server's tier text exactly, including capitals: "Pro" is purple, while
 * "pro" finds nothing and gets the grey fallback. The undefined in the type makes callers deal
 * with such a miss.
 */
const TIER_COLORS: Readonly<Record<string, string | undefined>> = {
  Hustler: colors.cyan,
  Pro: colors.purple,
  Boss: colors.orange,
  Legend: colors.green,
};

export default function TransformationStoriesScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // The list is taken out of its wrapper inside the read, so load.data is the array that List
  // expects as rows. The empty dependency list means that no change on this screen starts another
  // read.
  const load = useCached(
    'stories',
    async () => toStories(requireReply(await api.getTransformationStories())).stories,
    [],
  );
  // A story with id 0 uses its position as the key instead, so several stories without an id don't
  // collide.
  return (
    <MintPage
      title="Transformation Stories"
      subtitle="Real journeys from new user to earner"
      onBack={onBack}
      scroll={false}
    >
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }, index) => id || index}
        empty={{
          emoji: '📖',
          title: 'Transformation stories are coming soon.',
          hint: 'Keep playing — your story could be next!',
        }}
      >
        {(story) => <StoryCard story={story} />}
      </List>
    </MintPage>
  );
}

function StoryCard({ story }: { story: Story }) {
  const { isFeatured, name, avatar, tier, days, title, before, after, quote } = story;
  // The order here is the order on screen. The labels also serve as React keys, so they have to
  // stay distinct. The const assertion keeps each pair a tuple, which gives the value and label
  // their own positions when they are unpacked below.
  const figures = [
    [ksh(story.earnings), 'Earned'],
    [formatWhole(story.quizCount), 'Quizzes'],
    [formatWhole(story.badgeCount), 'Badges'],
    [formatWhole(story.taskCount), 'Tasks'],
  ] as const;
  // The before text decides for the whole comparison: when it is empty, the after text isn't shown
  // either, because "Now" means little without its counterpart. Each figure is a single accessible
  // element, so its value and label are read together.
  return (
    <Card style={isFeatured && styles.featured}>
      {isFeatured && <Text style={styles.badge}>FEATURED</Text>}
      <Row style={styles.member}>
        <Picture source={mediaSource(avatar)} style={styles.avatar} />
        <View style={styles.words}>
          <Text style={styles.name}>{name}</Text>
          <Text style={[styles.tier, { color: lookUp(TIER_COLORS, tier) ?? colors.text3 }]}>
            {`${tier} · ${formatWhole(days)} days`}
          </Text>
        </View>
      </Row>
      <Text style={styles.title}>{title}</Text>
      {before !== '' && (
        <>
          <Stage label="Before" text={before} color={colors.red} />
          <View style={styles.road} />
          <Stage label="Now" text={after} color={colors.green} />
        </>
      )}
      {quote !== '' && <Text style={styles.quote}>{`"${quote}"`}</Text>}
      <Row style={styles.figures}>
        {figures.map(([value, label]) => (
          <View key={label} accessible style={styles.figure}>
            <FitText size={16} style={styles.value}>
              {value}
            </FitText>
            <Text maxFontSizeMultiplier={1.2} style={[styles.label, styles.under]}>
              {label}
            </Text>
          </View>
        ))}
      </Row>
    </Card>
  );
}

/**
 * Defined below the card that uses it, which works because StoryCard runs only at render time,
 * when the whole module has been evaluated. As a const it isn't available any earlier.
 */
const Stage = ({ label, text, color }: { label: string; text: string; color: string }) => (
  <Row style={styles.stage}>
    <View style={[styles.dot, { backgroundColor: color }]} />
    <View style={styles.words}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.text}>{text}</Text>
    </View>
  </Row>
);

/**
 * Some sizes depend on each other. The dot is 12 wide, so its centre is at 6, and the road, 2 wide
 * with a left margin of 5, runs from 5 to 7 right beneath it. The badge sits 11 above the card's
 * top edge, and the featured margin of 10 makes room for it. Figures start at 110 with gaps of 8,
 * so four need 464 in one row; at a width of 300 they wrap into two rows of two and grow to fill
 * them.
 */
const styles = StyleSheet.create({
  featured: { marginTop: 10, borderWidth: 2, borderColor: colors.green },
  badge: {
    position: 'absolute',
    top: -11,
    right: 16,
    paddingHorizontal: 10,
    paddingVertical: 3,
    borderRadius: 8,
    overflow: 'hidden',
    fontSize: 11,
    fontWeight: '800',
    color: colors.btnInk,
    backgroundColor: colors.btnBg,
  },
  member: { gap: 12 },
  avatar: { width: 46, height: 46, borderRadius: 23, backgroundColor: colors.bg3 },
  words: { flex: 1 },
  name: mintType.name,
  tier: { fontSize: 13, fontWeight: '600' },
  title: {
    marginVertical: 10,
    fontSize: 17,
    lineHeight: 23,
    fontWeight: '800',
    color: colors.text1,
  },
  stage: { alignItems: 'flex-start', gap: 10 },
  dot: { width: 12, height: 12, marginTop: 3, borderRadius: 6 },
  road: { width: 2, height: 14, marginLeft: 5, backgroundColor: colors.border },
  text: { fontSize: 15, lineHeight: 21, color: colors.text2 },
  quote: {
    marginTop: 12,
    padding: 12,
    borderLeftWidth: 3,
    borderLeftColor: colors.green,
    fontSize: 15,
    lineHeight: 22,
    fontStyle: 'italic',
    color: colors.text1,
    backgroundColor: colors.greenBg,
  },
  figures: { flexWrap: 'wrap', gap: 8, marginTop: 14 },
  figure: {
    flexGrow: 1,
    flexBasis: 110,
    minWidth: 0,
    padding: 8,
    borderRadius: 10,
    backgroundColor: colors.bg3,
  },
  value: { fontWeight: '800', textAlign: 'center', color: colors.greenVal },
  label: { fontSize: 12, color: colors.text3 },
  under: { textAlign: 'center' },
});
