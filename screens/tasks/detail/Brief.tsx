/*
 * Lays out a task from top to bottom: its pay, key figures, description, steps, skills, a table of
 * facts, and links to other pages. It keeps no state and requests nothing itself; the task comes
 * in ready to show, and a press only navigates. Description, steps and skills disappear with their
 * headings when they are empty. The small components below share one set of styles, so a change
 * there can reach several sections.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TaskPage } from '@/member-frame/data/tasks/page';
import { Card, Heading } from '@/member-frame/kit';
import { LinkedText } from '@/member-frame/kit/LinkedText';
import { ListRow, ValueRow } from '@/member-frame/kit/ListRow';
import { colors, mintType } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import { formatCount, useMoney } from '@/utils/currency';
import { lookUp } from '@/utils/lookUp';
import type { ScreenProps } from '@/utils/routes';

type Props = { task: TaskPage } & Pick<ScreenProps, 'onNavigate'>;

/**
 * Only the places that need a name of their own. Another value that isn't empty is shown as
 * “Remote”.
 */
const LOCATIONS: Record<string, string> = { onsite: 'Onsite', hybrid: 'Hybrid' };

/** Describes the work and its pay. */
export function Brief({ task, onNavigate }: Props) {
  const { fmtWalletUSD } = useMoney();
  const { location } = task;
  // Rows in the order they appear. The label is also the React key, so it must be unique. A row
  // with an empty value is left out: 'hybrid' gives “Hybrid”, an unlisted value gives “Remote”,
  // and an empty location gives no row. The entry cost stays even when it is free, since “0
  // diamonds” isn't an empty text.
  const facts: [label: string, value: string][] = [
    ['Platform', task.platform],
    ['Turnaround', task.turnaround],
    ['Tier', task.tierLabel],
    ['Skill', task.category],
    ['Format', task.isJob ? 'Job (recurring)' : 'Task (one-off)'],
    ['Location', location && (lookUp(LOCATIONS, location) ?? 'Remote')],
    ['Region', task.region],
    ['Entry cost', `${formatCount(task.fee)} diamonds`],
    ['Payout', fmtWalletUSD(task.pay)],
  ];
  // Spots of 0 or less mean that there is no limit, so the tile shows ∞; 12 spots show their
  // number. The lists are tested with `length > 0`, because React would render a bare 0, and React
  // Native allows text only inside `Text`. Each skill is its own key, so the list must not repeat
  // one.
  return (
    <>
      <Payout task={task} />
      <View style={styles.figures}>
        <Tile value={formatCount(task.applicationCount)} label="Applied" />
        <Tile value={task.spots > 0 ? formatCount(task.spots) : '∞'} label="Spots" />
        <Tile value={task.closes} label="Closes" />
        <Tile value={task.isJob ? 'Job' : 'Task'} label="Format" />
      </View>
      {task.description !== '' && (
        <Part title="Description">
          <LinkedText selectable text={task.description} style={styles.text} />
        </Part>
      )}
      {task.steps.length > 0 && (
        <Part title="How this task works">
          {task.steps.map((step, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: steps stay where they are
            <View key={index} style={styles.step}>
              <Text allowFontScaling={false} style={styles.number}>
                {index + 1}
              </Text>
              <Text style={[styles.text, styles.words]}>{step}</Text>
            </View>
          ))}
        </Part>
      )}
      {task.skills.length > 0 && (
        <Part title="Skills" line="Mandatory skills gate the application.">
          <Card>
            <Text style={styles.small}>Required</Text>
            <View style={styles.chips}>
              {task.skills.map((skill) => (
                <Text key={skill} style={styles.chip}>
                  {skill}
                </Text>
              ))}
            </View>
          </Card>
        </Part>
      )}
      <Part title="Task details">
        <Card>
          {facts.map(
            ([label, value]) => value && <ValueRow key={label} label={label} value={value} />,
          )}
        </Card>
      </Part>
      <Part
        title="While you wait for allocation"
        line="Keep scoring in this domain and bank diamonds for your next application."
      >
        <ListRow
          icon="game-controller-outline"
          title="Solo quiz"
          text="Earn diamonds"
          onPress={() => onNavigate('explore')}
        />
        <ListRow
          icon="trophy-outline"
          title="Cash pool"
          text="Compete for cash"
          onPress={() => onNavigate('compete')}
        />
        <ListRow
          icon="briefcase-outline"
          title="More tasks"
          text="Browse all tasks"
          onPress={() => onNavigate('tasks-marketplace')}
        />
      </Part>
    </>
  );
}

/**
 * The amount is for one completion. The time shown here is `timeAllowed`, while the table of facts
 * uses `turnaround`, so a change to one doesn't reach the other. A task that isn't funded is
 * described as auto-verified.
 */
function Payout({ task }: { task: TaskPage }) {
  const { fmtWalletUSD } = useMoney();
  return (
    <Card tone="good">
      <Text style={styles.pay}>{fmtWalletUSD(task.pay)}</Text>
      <Text style={styles.small}>Paid per completion, on approval</Text>
      <View style={styles.terms}>
        <Term label="TURNAROUND" value={task.timeAllowed} />
        <Term label="FUNDS" value={task.isFunded ? 'Escrow funded' : 'Auto-verified'} />
      </View>
    </Card>
  );
}

/**
 * The two terms share the row's width equally, whatever the length of their texts.
 */
function Term({ label, value }: { label: string; value: string }) {
  return (
    <View style={styles.term}>
      <Text style={styles.tiny}>{label}</Text>
      <Text style={styles.strong}>{value}</Text>
    </View>
  );
}

/**
 * `accessible` joins both texts into one element, so a screen reader says “Spots: 12” instead of a
 * number and a word apart.
 */
function Tile({ value, label }: { value: string; label: string }) {
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.tile}>
      <Text style={styles.strong}>{value}</Text>
      <Text style={styles.tiny}>{label}</Text>
    </View>
  );
}

interface PartProps {
  title: string;
  /**
   * A sentence under the heading. Without it the content follows the heading directly.
   */
  line?: string;
  children: React.ReactNode;
}

/**
 * Draws the heading even if there are no children, so the caller has to leave out the whole part
 * when it is empty.
 */
function Part({ title, line, children }: PartProps) {
  return (
    <View style={styles.part}>
      <Heading style={styles.head}>{title}</Heading>
      {line && <Text style={styles.line}>{line}</Text>}
      {children}
    </View>
  );
}

/**
 * Some sizes depend on each other. A step's number sits in a circle because its radius, 12, is
 * half of its width and height, and its line height of 24 centers the digit; scaled text would
 * outgrow it, so scaling is off there. Four tiles need 4 × 70 plus three gaps of 8, which is 304,
 * to fit in one row; on a narrower page they wrap and grow to fill the rows.
 */
const styles = StyleSheet.create({
  pay: { fontSize: 32, fontWeight: '800', color: colors.greenVal },
  terms: { flexDirection: 'row', gap: 16, marginTop: 14 },
  term: { flex: 1, gap: 2 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
  tile: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 70,
    alignItems: 'center',
    paddingVertical: 12,
    paddingHorizontal: 4,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  part: { marginTop: 22 },
  head: { ...mintType.h2, marginBottom: 8 },
  line: { ...mintType.body, marginBottom: 8 },
  text: { fontSize: 15, lineHeight: 22, color: colors.text1 },
  step: { flexDirection: 'row', gap: 12, marginBottom: 10 },
  number: {
    width: 24,
    height: 24,
    borderRadius: 12,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 24,
    fontWeight: '800',
    textAlign: 'center',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  words: { flex: 1 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 8 },
  chip: {
    paddingHorizontal: 12,
    paddingVertical: 5,
    borderRadius: 14,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '600',
    color: colors.greenVal,
    backgroundColor: colors.greenBg,
  },
  strong: { ...mintType.label, textAlign: 'left' },
  small: { fontSize: 13, color: colors.text2 },
  tiny: { fontSize: 12, color: colors.text3 },
});
