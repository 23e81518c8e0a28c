/*
 * Loads one employer by id and shows who they are, their figures and their other open tasks. The
 * raw reply passes through toEmployer once, and the components below work only with the resulting
 * Employer. Failures split in two: an employer that cannot be found gets an empty state, and
 * anything else gets the general error state, both with a way to retry. Pressing a task leads to
 * its detail page.
 */
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { flag, listOf, maybeNumberFrom, numberFrom, recordOf, textFrom } from '@/api/fields';
import { payOn } from '@/member-frame/data/tasks/pay';
import {
  Button,
  Card,
  EmptyState,
  ErrorState,
  Heading,
  LoadingState,
  Row,
} from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Figure } from '@/member-frame/kit/mint/Figure';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { pullToRefresh } from '@/member-frame/kit/useAsync';
import { useCached } from '@/member-frame/kit/useCached';
import { Icon } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import type { HexColor } from '@/theme/palettes';
import { useMoney } from '@/utils/currency';
import { firstFilled, list, number, record, text } from '@/utils/json';
import { lookUp } from '@/utils/lookUp';
import { refusalOf, requireReply } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Maps the server's field names to the ones used here, so a renamed server field needs changing
 * only in this place. The maybe variants keep a missing number undefined, which EmployerFigures
 * shows as a dash, distinct from a real 0. A task without a tier becomes 'starter'.
 */
const toEmployer = recordOf({
  name: textFrom('name'),
  isVerified: flag('verified'),
  since: textFrom('since'),
  // Entries that come out as empty text are dropped, so no blank pill is drawn. Head uses the text
  // as React key, so badges need to be distinct.
  badges: ({ badges }) =>
    list(badges)
      .map((badge) => text(badge))
      .filter(Boolean),
  tasksPosted: numberFrom('tasks_posted'),
  /** In percent. Undefined until the employer has reviewed some work. */
  hireRate: maybeNumberFrom('hire_rate'),
  paidUsd: maybeNumberFrom('total_paid'),
  rating: numberFrom('rating'),
  tasks: listOf(
    'other_tasks',
    recordOf({
      id: numberFrom('id'),
      name: textFrom(['name', 'title']),
      tier: textFrom('tier', 'starter'),
      pay: payOn.profile,
    }),
  ),
});

/**
 * Derived from the mapper, so adding a field there extends the type too.
 */
type Employer = ReturnType<typeof toEmployer>;

/**
 * Both the text on screen and the marker that separates the two kinds of failure. The loader
 * throws it and the page compares load.error with it, so both must use this constant.
 */
const NOT_FOUND = 'Employer not found';

/** Shows an employer's profile to members who work for them. */
export default function EmployerProfileScreen({ params, onNavigate, onBack }: Props) {
  // Callers may pass either the id itself or a whole employer record; a filled employerId wins
  // over the record's id.
  const employerId = number(firstFilled(params.employerId, record(params.employer).id));
  const load = useCached('employer-profile', async () => {
    const query = { employer_id: employerId };
    const reply = await api.read('/api/tasks/employer-profile', query);
    // Checked before requireReply so that a refusal, whatever its reason, ends as "not found". A
    // lost connection rejects in api.read above and keeps its own message.
    if (refusalOf(reply) !== undefined) throw new Error(NOT_FOUND);
    const employer = toEmployer(requireReply(reply));
    // A reply without a name also counts as not found, so Head has a name to show.
    if (!employer.name) throw new Error(NOT_FOUND);
    return employer;
  }, [employerId]);
  // The blocks below exclude one another: loading hides the rest, then either the employer or one
  // of the two failure views appears. Pull-to-refresh is offered only once there is an employer;
  // before that, the retry buttons do the reloading.
  const { data: employer, loading } = load;
  return (
    <MintPage title="Employer" onBack={onBack} refresh={employer && pullToRefresh(load)}>
      {loading && <LoadingState />}
      {!loading && !employer && load.error !== NOT_FOUND && (
        <ErrorState code={load.error} onRetry={load.reload} />
      )}
      {!loading && !employer && load.error === NOT_FOUND && (
        <EmptyState
          icon="business-outline"
          title={NOT_FOUND}
          action={<Button title="Try again" variant="secondary" onPress={load.reload} />}
        />
      )}
      {!loading && employer && (
        <>
          <Head employer={employer} />
          <EmployerFigures employer={employer} />
          <OpenTasks
            tasks={employer.tasks}
            onOpen={(taskId) => onNavigate('task-detail', { taskId })}
          />
        </>
      )}
    </MintPage>
  );
}

/**
 * The verified flag controls both the tick beside the name and the wording of the line below it,
 * so the status is not conveyed by the icon alone.
 */
function Head({ employer }: { employer: Employer }) {
  const { name, isVerified, since, badges } = employer;
  return (
    <View style={styles.head}>
      <Text aria-hidden allowFontScaling={false} style={styles.sign}>
        🏢
      </Text>
      <Row style={styles.title}>
        <Heading style={styles.name}>{name}</Heading>
        {isVerified && <Icon name="checkmark-circle" size={20} color={colors.greenVal} />}
      </Row>
      <Text style={styles.since}>
        {`${isVerified ? 'Verified employer' : 'Employer'} · on Brivano since ${since}`}
      </Text>
      <Row style={styles.badges}>
        {badges.map((badge) => (
          <StatusPill key={badge} tone="good" label={`✓ ${badge}`} dot={false} />
        ))}
      </Row>
    </View>
  );
}

/**
 * Missing values show as a dash. Rating tests for more than 0 instead of undefined, so an unrated
 * employer does not appear to have scored zero stars.
 */
function EmployerFigures({ employer }: { employer: Employer }) {
  const { fmtWalletUSD } = useMoney();
  const { tasksPosted, hireRate, paidUsd, rating } = employer;
  // Amounts from 1,000 up are rounded to whole thousands to fit the small figure: 1,499 gives
  // "$1k", 1,500 gives "$2k" and 12,400 gives "$12k". Smaller ones, such as 999, use the wallet
  // format.
  const shortAmount = (usd: number) =>
    usd >= 1000 ? `$${Math.round(usd / 1000)}k` : fmtWalletUSD(usd);
  return (
    <Row style={styles.figures}>
      <Figure label="Tasks posted" value={tasksPosted} />
      <Figure label="Hire rate" value={hireRate === undefined ? '—' : `${Math.round(hireRate)}%`} />
      <Figure label="Total paid" value={paidUsd === undefined ? '—' : shortAmount(paidUsd)} />
      <Figure label="Rating" value={rating > 0 ? `★ ${rating}` : '—'} color={colors.goldVal} />
    </Row>
  );
}

/**
 * Tiers not listed here, including the default 'starter', fall back to the 'good' tone in
 * OpenTasks. The undefined in the value type makes that fallback necessary. Keys match the tier as
 * received, before it is capitalised for the label.
 */
const TIER_COLORS: Readonly<Record<string, HexColor | undefined>> = {
  microtask: colors.text3,
  skilled: colors.purpleSub,
  elite: colors.goldVal,
};

/**
 * The task type is taken from Employer, and only the id is handed back, leaving navigation to the
 * screen.
 */
interface OpenTasksProps {
  tasks: Employer['tasks'];
  onOpen: (taskId: number) => void;
}

function OpenTasks({ tasks, onOpen }: OpenTasksProps) {
  // Called ahead of the early return because React hooks must run in the same order on every
  // render, whether or not there are tasks.
  const { fmtWalletUSD } = useMoney();
  if (tasks.length === 0) return <Text style={styles.none}>No other open tasks right now</Text>;
  return (
    <>
      <Heading style={styles.label}>OTHER OPEN TASKS</Heading>
      {tasks.map(({ id, name, tier, pay }) => (
        <Card key={id} onPress={() => onOpen(id)} style={styles.task}>
          <Disc size={40} radius={12} background={colors.goldBg}>
            <Icon name="briefcase-outline" size={20} color={colors.goldVal} />
          </Disc>
          <View style={styles.words}>
            <StatusPill
              tone={lookUp(TIER_COLORS, tier) ?? 'good'}
              label={tier.toUpperCase()}
              dot={false}
            />
            <Text style={styles.taskName}>{name}</Text>
          </View>
          <Text style={styles.pay}>{fmtWalletUSD(pay)}</Text>
        </Card>
      ))}
    </>
  );
}

/**
 * Setting minWidth: 0 with flex: 1 on words lets long task names wrap instead of squeezing out the
 * pay. The sign's line height equals its height of 72, which centres the emoji.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: 8, marginBottom: 18 },
  sign: {
    width: 72,
    height: 72,
    borderRadius: 20,
    overflow: 'hidden',
    fontSize: 36,
    lineHeight: 72,
    textAlign: 'center',
    backgroundColor: colors.greenBg,
  },
  title: { maxWidth: '100%', gap: 6 },
  name: { ...mintType.h1, flexShrink: 1, textAlign: 'center' },
  since: { ...mintType.body, textAlign: 'center' },
  badges: { flexWrap: 'wrap', justifyContent: 'center', gap: 8 },
  figures: { flexWrap: 'wrap', alignItems: 'stretch', gap: 10, marginBottom: 18 },
  label: { marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.text3 },
  none: { marginTop: 8, fontSize: 14, textAlign: 'center', color: colors.text2 },
  task: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, minWidth: 0, gap: 4 },
  taskName: { fontSize: 15, lineHeight: 20, fontWeight: '600', color: colors.text1 },
  pay: { fontSize: 15, fontWeight: '800', color: colors.greenVal },
});
