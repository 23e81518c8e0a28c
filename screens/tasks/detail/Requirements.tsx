/*
 * Draws the card that lists what applying for a task takes and holds the button that starts it.
 * The fee, the badge and the quiz become Requirement rows, which only inform: canApply decides
 * whether the button is there. When it is false, the card shows gateReason, and pageFor may turn
 * that text into a button to another page. The main button runs apply from useApplying, whose
 * nextStep also sets its title and marks the fee as paid.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { TaskDetail } from '@/member-frame/data/tasks/page';
import { MAY_BE_PAID } from '@/member-frame/data/tasks/quiz';
import { useV1Diamonds } from '@/member-frame/data/useV1Diamonds';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Disc } from '@/member-frame/kit/Disc';
import { Gem } from '@/member-frame/kit/Gem';
import { Icon, type IconName } from '@/platform/Icon';
import { colors, mintType } from '@/theme/colors';
import { formatCount } from '@/utils/currency';
import type { Navigate } from '@/utils/routes';
import type { Applying } from './useApplying';

interface RequirementsProps {
  detail: TaskDetail;
  /** Undefined until they are loaded. */
  diamonds: number | undefined;
  applying: Applying;
  onNavigate: Navigate;
}

/** Returns the page where the member can meet the missing requirement. */
function pageFor(reason: string): { title: string; to: 'l0-gate' | 'badges' } | undefined {
  // The reason is matched as free text, in upper or lower case, so new wording from the server can
  // remove the button. "microtask" is tested first and wins if both words occur. Any other reason,
  // or an empty one, gives no page.
  if (/microtask/i.test(reason)) return { title: 'Open microtasks', to: 'l0-gate' };
  return /badge/i.test(reason) ? { title: 'See the badges', to: 'badges' } : undefined;
}

/**
 * The keys are the values of nextStep, so a new step there needs a title here.
 */
const TITLES = { apply: 'Apply now', quiz: 'Start the quiz' };

/** Shows the requirements for applying. Only the server decides whether the member may apply. */
export function Requirements({ detail, diamonds, applying, onNavigate }: RequirementsProps) {
  // canApply outranks gateReason: the reason and the button to its page are drawn only while
  // canApply is false.
  const { task, canApply, gateReason } = detail;
  const { fee } = task;
  const { busy, nextStep, mayBePaid, apply } = applying;
  // A free task counts as paid, and so does a quiz that is ready to start, because its fee was
  // spent on applying. The row then says "Paid" and ignores the balance, which may be below the
  // fee by now.
  const isPaid = fee === 0 || nextStep === 'quiz';
  // Rounded down, so that 49.9 diamonds do not pass for a fee of 50. Undefined passes through and
  // still means "not loaded", while 0 stays 0 and is a real balance.
  const balance = diamonds && Math.floor(diamonds);
  // When the two differ, part of the total was not earned, and an unpaid fee row adds the hint
  // "Earned diamonds only".
  const { total, earned } = useV1Diamonds();
  const requirementPage = pageFor(gateReason);
  // Read from the wording of the reason: the row says "Not earned" only if the reason mentions a
  // badge.
  const hasBadge = !gateReason.toLowerCase().includes('badge');
  return (
    <Card style={styles.card}>
      <Heading style={styles.head}>Application requirements</Heading>
      <Text style={styles.line}>All must be met before you can apply</Text>
      <Requirement
        icon="diamond-outline"
        title={fee > 0 ? `${formatCount(fee)} Diamonds` : 'Diamonds'}
        line="Non-refundable application fee"
        isMet={isPaid || (balance ?? 0) >= fee}
        status={isPaid ? 'Paid' : statusOf(balance, fee)}
        hint={!isPaid && total !== earned ? 'Earned diamonds only' : undefined}
      />
      {task.badge !== '' && (
        <Requirement
          icon="ribbon-outline"
          title={task.badge}
          line="Required skill badge"
          isMet={hasBadge}
          status={hasBadge ? 'Earned' : 'Not earned'}
        />
      )}
      {task.hasQuiz && (
        <Requirement
          icon="document-text-outline"
          title="Pass qualification quiz"
          line="10 questions · 8s each · 60% to qualify"
          isMet={false}
          status="Not started"
        />
      )}
      <View style={styles.cost}>
        <Text style={styles.label}>Entry cost</Text>
        <Text style={styles.fee}>{formatCount(fee)}</Text>
        <Gem size={16} color={colors.blueVal} />
      </View>
      {canApply ? (
        <Button title={busy ? 'Applying...' : TITLES[nextStep]} busy={busy} onPress={apply} />
      ) : (
        gateReason !== '' && <Text style={styles.reason}>{gateReason}</Text>
      )}
      {!canApply && requirementPage && (
        <Button
          title={requirementPage.title}
          variant="secondary"
          onPress={() => onNavigate(requirementPage.to)}
          style={styles.way}
        />
      )}
      {fee > 0 && (
        <Text style={styles.note}>
          {mayBePaid
            ? MAY_BE_PAID
            : 'The entry cost is spent when you apply, whether or not you are allocated.'}
        </Text>
      )}
    </Card>
  );
}

function statusOf(balance: number | undefined, fee: number): string {
  // A dash, because "Need 50 more" would be a false alarm while the balance is loading. After
  // that, with a fee of 50, a balance of 120 gives "You have 120" and a balance of 30 gives "Need
  // 20 more". An exact match counts as enough.
  if (balance === undefined) return '—';
  return balance >= fee
    ? `You have ${formatCount(balance)}`
    : `Need ${formatCount(fee - balance)} more`;
}

interface RequirementProps {
  icon: IconName;
  title: string;
  line: string;
  isMet: boolean;
  status: string;
  hint?: string;
}

function Requirement({ icon, title, line, isMet, status, hint }: RequirementProps) {
  // The row is one accessible element, so this label must carry all of its text, hint included.
  // The filter drops a missing hint, which would otherwise leave a stray ". " at the end. A paid
  // fee of 0 reads "Diamonds, Non-refundable application fee: Paid".
  const label = [`${title}, ${line}: ${status}`, hint].filter(Boolean).join('. ');
  return (
    <View accessible aria-label={label} style={styles.row}>
      <Disc size={34} background={isMet ? colors.greenVal : colors.bg3}>
        <Icon
          name={isMet ? 'checkmark' : icon}
          size={18}
          color={isMet ? colors.btnInk : colors.text2}
        />
      </Disc>
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.small}>{line}</Text>
        <Text style={[styles.status, { color: isMet ? colors.greenVal : colors.goldVal }]}>
          {status}
        </Text>
        {hint && <Text style={styles.small}>{hint}</Text>}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { marginTop: 22 },
  head: mintType.h3,
  line: { marginTop: 2, marginBottom: 8, fontSize: 13, color: colors.text2 },
  row: { flexDirection: 'row', gap: 12, paddingVertical: 9 },
  words: { flex: 1 },
  title: mintType.label,
  small: { marginTop: 1, fontSize: 13, lineHeight: 18, color: colors.text3 },
  status: { marginTop: 2, fontSize: 13, fontWeight: '700' },
  cost: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    marginVertical: 10,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: colors.borderLight,
  },
  label: { flex: 1, fontSize: 15, color: colors.text2 },
  fee: { fontSize: 24, fontWeight: '800', color: colors.text1 },
  reason: { fontSize: 14, lineHeight: 20, fontWeight: '600', color: colors.goldVal },
  way: { marginTop: 10 },
  note: { marginTop: 10, fontSize: 12, lineHeight: 17, color: colors.text3 },
});
