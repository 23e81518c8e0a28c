/*
 * Loads the member's career tree and shows its stage, health, figures, branches and leaderboard.
 * loadTree fetches the reply, checks it and converts it with toTree, and it throws if there is no
 * tree to show. The screen then picks one of three views: loading, a locked page with a retry, or
 * Growth with the data. Growth and its helpers just format what they are given.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, listOf, nested, numberFrom, recordOf, textFrom } from '@/api/fields';
import { Button, Card, EmptyState, Heading, LoadingState, Progress, Row } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { colors, mintType } from '@/theme/colors';
import { type HexColor, readableInk } from '@/theme/palettes';
import { space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import { requireSuccessOr } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

/**
 * Derived from the converter, so a field added there is typed here as well.
 */
type Tree = ReturnType<typeof toTree>;

/**
 * Maps the server's field names to the names used on this screen. A second argument is the
 * fallback for a field, so a tree without a stage counts as a seed.
 */
const toTree = recordOf({
  stage: textFrom('stage', 'seed'),
  stageLabel: textFrom('stage_label'),
  health: numberFrom('health'),
  points: numberFrom('total_growth_points'),
  daysActive: numberFrom('days_active'),
  flowerCount: numberFrom('flower_count'),
  fruitCount: numberFrom('fruit_count'),
  branches: listOf(
    'branches',
    recordOf({
      name: textFrom('category_name'),
      height: textFrom('height', 'short'),
      challengeCount: numberFrom('challenges'),
      badgeCount: numberFrom('badges'),
      growthPercent: numberFrom('growth_level'),
    }),
  ),
  leaderboard: listOf(
    'leaderboard',
    recordOf({
      rank: numberFrom('rank'),
      name: textFrom('name'),
      stageLabel: textFrom('stage_label'),
      points: numberFrom('growth_points'),
      isMe: flag('is_current_user'),
    }),
  ),
});

const treeIn = nested('tree_data', toTree);

const NOT_ENABLED = 'Career Tree is not enabled yet. Check back soon!';

/**
 * The label and picture for each stage the app knows. The keys must match the server's stage names
 * exactly.
 */
const STAGES = new Map([
  ['seed', ['Seed', '🌱']],
  ['sprout', ['Sprout', '🌿']],
  ['sapling', ['Sapling', '🌲']],
  ['young_tree', ['Young Tree', '🌳']],
  ['mature_tree', ['Mature Tree', '🌴']],
  ['full_tree', ['Full Tree', '🎄']],
]);

/** The member's progress as a tree. The server decides everything, even whether there is one. */
export default function CareerTreeScreen({ onBack }: Pick<ScreenProps, 'onBack'>) {
  // The empty list means that no value on this screen triggers a new load; the retry button and
  // pulling down do.
  const load = useAsync(loadTree, []);
  if (load.loading) {
    return (
      <MintPage backLabel="Career Tree" onBack={onBack}>
        <LoadingState label="Loading Career Tree..." />
      </MintPage>
    );
  }
  // Covers a failed load and a missing tree alike, so the code below can rely on load.data. This
  // view has no back label, which is why it brings its own button to go back.
  if (load.error || !load.data) {
    return (
      <MintPage centred>
        <EmptyState
          emoji="🔒"
          title="Career Tree"
          hint={toMemberText(load.error)}
          action={
            <>
              <Button title="Go Back" onPress={onBack} />
              <Button title="Try again" variant="secondary" onPress={load.reload} />
            </>
          }
        />
      </MintPage>
    );
  }
  return (
    <MintPage backLabel="Career Tree" onBack={onBack} refresh={pullToRefresh(load)}>
      <Growth tree={load.data} />
    </MintPage>
  );
}

async function loadTree(): Promise<Tree> {
  // The reply is checked before it is converted, so a refused request ends up as an error and not
  // as a tree full of fallback values.
  const tree = treeIn(requireSuccessOr(await api.getCareerTree(), NOT_ENABLED));
  // A reply can succeed and still hold no tree. Throwing sends that case to the locked page, with
  // the same text as the success check gets.
  if (!tree) throw new Error(NOT_ENABLED);
  return tree;
}

/**
 * Each limit belongs to the better colour: 80 is green, 79 and 60 are gold, 59 and 30 are orange,
 * and 29 is red. The checks must stay in falling order, or a lower limit would catch the higher
 * values first.
 */
function healthColor(health: number): HexColor {
  if (health >= 80) return colors.green;
  if (health >= 60) return colors.gold;
  return health >= 30 ? colors.orange : colors.red;
}

function Growth({ tree }: { tree: Tree }) {
  const { stage, health, branches, leaderboard } = tree;
  // A stage that isn't in the map still shows: its own name becomes the label, next to a general
  // tree. The server's stage label, if it isn't empty, replaces the label in either case.
  const [label = stage, emoji = '🌳'] = STAGES.get(stage) ?? [];
  // The bar uses this colour as it is, while the percentage passes it through readableInk because
  // it is text.
  const color = healthColor(health);
  return (
    <>
      <Card>
        <Text aria-hidden allowFontScaling={false} style={styles.picture}>
          {emoji}
        </Text>
        <Heading style={styles.stage}>{tree.stageLabel || label}</Heading>
        <Row style={styles.line}>
          <Text style={[styles.small, styles.grow]}>Health</Text>
          <Text style={[styles.strong, { color: readableInk(color) }]}>{`${health}%`}</Text>
        </Row>
        <Progress pct={health} color={color} accessibilityLabel="Health" />
      </Card>
      <Row style={styles.figures}>
        <Figure label="Growth Points" value={tree.points} />
        <Figure label="Days Active" value={tree.daysActive} />
        <Figure label="Flowers (Badges)" value={tree.flowerCount} />
        <Figure label="Fruit" value={tree.fruitCount} />
      </Row>
      {branches.length > 0 && <Title text="Skill Branches" />}
      {branches.map((branch, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two can have the same name
        <Card key={index}>
          <Row style={styles.line}>
            <Text style={[styles.strong, styles.grow]}>{branch.name}</Text>
            <Text style={styles.small}>{branch.height}</Text>
          </Row>
          <Text style={[styles.small, styles.counts]}>
            {`${pluralize(branch.challengeCount, 'challenge')} · ${pluralize(branch.badgeCount, 'badge')}`}
          </Text>
          <Progress pct={branch.growthPercent} accessibilityLabel="Growth" />
        </Card>
      ))}
      {leaderboard.length > 0 && <Title text="Growth Leaderboard" />}
      {leaderboard.map(({ rank, name, stageLabel, points, isMe }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: members can share a rank
        <Row key={index} style={[styles.rank, isMe && styles.me]}>
          <Text style={styles.small}>{`#${rank}`}</Text>
          <View style={styles.grow}>
            <Text style={[styles.strong, isMe && styles.mine]}>{name}</Text>
            <Text style={styles.small}>{stageLabel}</Text>
          </View>
          <Text style={styles.strong}>{points}</Text>
        </Row>
      ))}
    </>
  );
}

/**
 * The prop is renamed to title inside the function; callers pass it as text.
 */
function Title({ text: title }: { text: string }) {
  return <Heading style={styles.title}>{title}</Heading>;
}

const styles = StyleSheet.create({
  picture: { fontSize: 84, textAlign: 'center' },
  stage: { ...mintType.h1, marginVertical: space.sm, textAlign: 'center' },
  line: { gap: space.sm, marginBottom: 6 },
  grow: { flex: 1 },
  small: mintType.small,
  strong: mintType.label,
  counts: { marginBottom: 6 },
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: space.sm, marginBottom: space.lg },
  title: {
    marginTop: space.sm,
    marginBottom: space.sm,
    fontSize: 18,
    fontWeight: '700',
    color: colors.text1,
  },
  rank: { gap: 12, paddingVertical: 10, paddingHorizontal: space.sm, borderRadius: 12 },
  me: { backgroundColor: colors.greenBg },
  mine: { color: colors.greenVal },
});
