/*
 * Previews the page that clients see, drawn from the same Me object as the member's own view. The
 * selected tab belongs to the caller: PublicView looks up its component in TABS and reports a
 * change through showTab, so nothing is remembered here. The four tab components take only me and
 * fill TitledCards, which can show a text in place of an empty list. Header, statistics and
 * achievements stay in place whichever tab is chosen.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Progress, Row } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { Tabs } from '@/member-frame/kit/Tabs';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { faToEmoji } from '@/utils/faToEmoji';
import { Member } from './Member';
import { achievementsOf, type Me, winRateOf } from './me';
import { Stats } from './Stats';
import type { PublicTab, ViewProps } from './views';

/**
 * Ties each tab to its label and component. With satisfies, the compiler demands an entry for each
 * PublicTab but keeps the exact type of Content, which an annotation with object would lose. The
 * components can be used above their definitions because function declarations are hoisted; const
 * arrows would not work here.
 */
const TABS = {
  overview: { label: 'Overview', Content: Overview },
  quizzes: { label: 'Quizzes', Content: Quizzes },
  badges: { label: 'Badges', Content: Badges },
  activity: { label: 'Activity', Content: Activity },
} satisfies Record<PublicTab, object>;

/**
 * Object.keys is typed as plain strings, hence the cast. The tabs appear in the order of TABS.
 */
const OPTIONS = (Object.keys(TABS) as PublicTab[]).map((key) => ({ key, label: TABS[key].label }));

/** The member's page as clients see it. */
export function PublicView({ me, showView, tab, showTab }: ViewProps) {
  // The capital letter matters, because JSX reads a lower-case tag as a built-in element. Each tab
  // is a different component type, so React mounts it afresh on a change of tab.
  const { Content } = TABS[tab];
  return (
    <>
      <Card tone="good" style={styles.card}>
        <Text style={styles.title}>This is what a client sees</Text>
        <Text style={styles.text}>
          Clients don’t see what you have hidden in your privacy settings.
        </Text>
        <Button title="Back to settings" variant="secondary" onPress={() => showView('profile')} />
      </Card>
      <Card style={styles.card}>
        <View style={styles.band} />
        <Member me={me} hasTierBadge />
        <Text style={styles.text}>{me.bio || 'Quiz enthusiast ready to challenge the world!'}</Text>
      </Card>
      <Stats me={me} streakLabel="Streak" />
      <Tabs value={tab} options={OPTIONS} onChange={showTab} />
      <Content me={me} />
      <TitledCard title="Achievements">
        <Row style={styles.wrapped}>
          {achievementsOf(me).map(({ name, condition, mark, isEarned }) => (
            <View
              key={name}
              accessible
              aria-label={`${name}: ${condition}, ${isEarned ? 'earned' : 'not earned yet'}`}
              style={[styles.tile, !isEarned && styles.faded]}
            >
              <Text allowFontScaling={false} style={[styles.mark, isEarned && styles.good]}>
                {mark}
              </Text>
              <Text style={styles.name}>{name}</Text>
              <Text style={styles.small}>{condition}</Text>
            </View>
          ))}
        </Row>
      </TitledCard>
    </>
  );
}

interface TitledCardProps {
  title: string;
  /** Shown instead of the children. */
  emptyText?: string | false;
  children?: ReactNode;
}

/**
 * Tests emptyText for truthiness, so that callers can pass `list.length === 0 && 'text'`. A filled
 * list gives false and the children are drawn; an empty one gives the text instead.
 */
const TitledCard = ({ title, emptyText, children }: TitledCardProps) => (
  <Card style={styles.card}>
    <Heading style={styles.title}>{title}</Heading>
    {emptyText ? <Text style={styles.text}>{emptyText}</Text> : children}
  </Card>
);

/**
 * Shows the first five categories and what is equipped. A category with total 8 and wonCount 6
 * reads "8 tested", and its bar gets 75 from winRateOf. The cosmetics may be absent, so each row
 * reads them through ?. and falls back to None or Default.
 */
function Overview({ me: { categories, cosmetics } }: { me: Me }) {
  return (
    <>
      <TitledCard
        title="Favourite categories"
        emptyText={categories.length === 0 && 'No quiz has been played yet.'}
      >
        {categories.slice(0, 5).map((category) => (
          <View key={category.name} style={styles.category}>
            <Row style={styles.line}>
              <Text style={styles.name}>{category.name}</Text>
              <Text style={styles.small}>{`${category.total} tested`}</Text>
            </Row>
            <Progress pct={winRateOf(category)} accessibilityLabel={`${category.name}, won`} />
          </View>
        ))}
      </TitledCard>
      <TitledCard title="Cosmetics">
        <Text style={styles.text}>
          Earned or bought with coins. They change how you appear, never what you earn.
        </Text>
        <ValueRow label="Border" value={cosmetics?.border ? 'Equipped' : 'None'} />
        <ValueRow label="Flair" value={faToEmoji(cosmetics?.flair, '') || 'None'} />
        <ValueRow label="Name style" value={cosmetics?.nameStyle ? 'Custom' : 'Default'} />
        <ValueRow label="Theme" value={cosmetics?.theme ? 'Custom' : 'Default'} />
      </TitledCard>
    </>
  );
}

/**
 * Lists the first ten attempts in the order given. An attempt that wasn't passed shows a dash,
 * even if its score is above zero. The index works as a key because the rows hold no state that a
 * changed list could mix up.
 */
function Quizzes({ me: { attempts } }: { me: Me }) {
  return (
    <TitledCard title="Quizzes" emptyText={attempts.length === 0 && 'No quiz has been played yet.'}>
      {attempts.slice(0, 10).map(({ name, date, score, hasPassed }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a quiz can be played twice
        <Row key={index} style={styles.line}>
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.name}>
              {name || 'Quiz'}
            </Text>
            <Text style={styles.small}>{date}</Text>
          </View>
          <Text style={[styles.name, hasPassed && styles.good]}>
            {hasPassed ? `${score} points` : '—'}
          </Text>
        </Row>
      ))}
    </TitledCard>
  );
}

/**
 * Lists the badges without a cap. The name is the React key, so names have to differ within the
 * list. An empty description leaves its line out.
 */
function Badges({ me: { badges } }: { me: Me }) {
  return (
    <TitledCard title="Badges" emptyText={badges.length === 0 && 'No badge has been earned yet.'}>
      {badges.map(({ name, icon, description }) => (
        <Row key={name} style={styles.badge}>
          <Text allowFontScaling={false} style={styles.mark}>
            {faToEmoji(icon, '?')}
          </Text>
          <View style={styles.words}>
            <Text style={styles.name}>{name}</Text>
            {description !== '' && <Text style={styles.small}>{description}</Text>}
          </View>
        </Row>
      ))}
    </TitledCard>
  );
}

/**
 * Draws on the same attempts as Quizzes, but stops after five and leaves out the points. The
 * colour of a dot follows the position, not the result: index 0 is green, 1 is gold, 2 is green
 * again.
 */
function Activity({ me: { attempts } }: { me: Me }) {
  return (
    <TitledCard title="Activity" emptyText={attempts.length === 0 && 'No activity yet.'}>
      {attempts.slice(0, 5).map(({ name, date, hasPassed }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a quiz can be played twice
        <Row key={index} style={styles.badge}>
          <View style={[styles.dot, index % 2 === 1 && styles.gold]} />
          <Text style={[styles.text, styles.words]}>
            {`${hasPassed ? 'Won' : 'Played'} ${name || 'quiz'}`}
          </Text>
          <Text style={styles.small}>{date}</Text>
        </Row>
      ))}
    </TitledCard>
  );
}

/**
 * The negative margin pulls the band outwards by space.md at the top and sides, which cancels a
 * card padding of that size. Its marginBottom of 0 overrides this below, so that the member's name
 * isn't drawn up into the band.
 */
const styles = StyleSheet.create({
  card: { gap: 10 },
  band: {
    height: 48,
    margin: -space.md,
    marginBottom: 0,
    borderTopLeftRadius: radius.md,
    borderTopRightRadius: radius.md,
    backgroundColor: colors.greenBg,
  },
  title: mintType.h3,
  text: mintType.body,
  small: mintType.small,
  name: { ...mintType.label, flexShrink: 1 },
  good: { color: colors.greenVal },
  words: { flex: 1, minWidth: 0 },
  category: { gap: 6 },
  line: { justifyContent: 'space-between', gap: 12 },
  badge: { gap: 12 },
  wrapped: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10 },
  tile: {
    flexGrow: 1,
    flexBasis: 120,
    padding: 12,
    borderRadius: 12,
    backgroundColor: colors.bg3,
  },
  faded: { opacity: 0.55 },
  mark: { minWidth: 24, fontSize: 20, color: colors.text3 },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: colors.green },
  gold: { backgroundColor: colors.gold },
});
