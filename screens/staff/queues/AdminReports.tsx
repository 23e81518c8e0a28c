/*
 * Shows staff the reports by members that wait for a decision, urgent ones first, each in a card
 * with its own decision form. A single load supplies the rows and the number of open disputes, and
 * the forms refresh that same load after a decision so that the decided report leaves the list.
 * Disputes can't be decided here: their card only leads to the back office in the browser.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { TextLink } from '@/member-frame/kit/forms/TextLink';
import { openOutside } from '@/member-frame/kit/openOutside';
import { AdminHead, dayAndTime } from '@/member-frame/kit/portal';
import { useAsync } from '@/member-frame/kit/useAsync';
import { Icon } from '@/platform/Icon';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { adminApi, type ContentReport } from '@/screens/staff/calls';
import { c, radius, space, type } from '@/theme/tokens';
import { withoutGaps } from '@/utils/gaps';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { DecisionForm } from './DecisionForm';
import { QueuePage } from './QueuePage';

/**
 * The origin is joined directly to "/web", so a trailing slash in it would give a double one.
 */
const DISPUTES_URL = `${PUBLIC_WEB_ORIGIN}/web#action=challenge_community.action_community_report`;

/**
 * `as const` keeps this a pair rather than an array of any length, because `DecisionForm` spreads
 * it into the title and text of an alert. Both choices carry it, so no report can be decided
 * without a note.
 */
const NOTE = [
  'Add a note',
  'Say what you did or why it needs nothing. It stays on the record.',
] as const;

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

export default function AdminReports({ onNavigate, onBack }: Props) {
  const load = useAsync(adminApi.contentReports, []);
  // Before the first load there is no data: the count falls back to 0, which hides the disputes,
  // and `reports` stays undefined.
  const { reports, openDisputes = 0 } = load.data ?? {};
  // `rows` stays undefined until reports exist, which differs from an empty list that has loaded.
  // The disputes are also hidden during a load and after an error, so that a count which may be
  // out of date isn't shown. `loadQueue` unwraps the list because `DecisionForm` looks for the id
  // in it after a lost reply: a report that is gone counts as decided.
  return (
    <QueuePage
      load={load}
      rows={reports && urgentFirst(reports)}
      onBack={onBack}
      head={
        <>
          <AdminHead title="Reports" sub="What members reported, waiting for a decision." />
          {openDisputes > 0 && !load.loading && !load.error && <Disputes count={openDisputes} />}
        </>
      }
      empty="No reports waiting"
    >
      {(report) => (
        <Card style={[styles.card, report.urgent && styles.urgent]}>
          <Report
            report={report}
            onMember={() => onNavigate('admin-users', { userId: report.targetUserId })}
          />
          <DecisionForm
            id={report.id}
            subject={`the report by ${report.reporter}`}
            load={load}
            decide={adminApi.decideReport}
            loadQueue={async () => (await adminApi.contentReports()).reports}
            alert="Not saved"
            hint="What you did, or why nothing is needed"
            multiline
            choices={[
              { title: 'Dismiss', variant: 'secondary', action: 'dismissed', noteAlert: NOTE },
              { title: 'Action taken', variant: 'primary', action: 'actioned', noteAlert: NOTE },
            ]}
            busyTitle="Saving…"
          />
        </Card>
      )}
    </QueuePage>
  );
}

/**
 * Sorts a copy, because `sort` would otherwise reorder the loaded data itself. True counts as 1
 * and false as 0, and the sort is stable, so each group keeps the server's order: with B and D
 * urgent, A B C D becomes B D A C.
 */
const urgentFirst = (reports: readonly ContentReport[]): ContentReport[] =>
  [...reports].sort((a, b) => Number(b.urgent) - Number(a.urgent));

/** Disputes about redemptions, which staff decide in the back office. */
function Disputes({ count }: { count: number }) {
  const title = pluralize(count, 'redemption dispute');
  const text = 'A shop did not honour an offer. Opens in the back office.';
  // The whole card is one button, so its label joins both texts for screen readers.
  return (
    <Card
      tone="warn"
      accessibilityLabel={`${title}. ${text}`}
      onPress={() => void openOutside(DISPUTES_URL)}
      style={styles.disputes}
    >
      <Icon name="receipt-outline" size={22} color={c.goldDark} />
      <View style={styles.words}>
        <Text style={styles.strong}>{title}</Text>
        <Text style={type.small}>{text}</Text>
      </View>
      <Icon name="open-outline" size={18} color={c.goldDark} />
    </Card>
  );
}

/**
 * An empty `details` and a `targetUserId` of 0 mean that there is nothing to show. What members
 * wrote gets the `theirs` style, to set it apart from the app's own words.
 */
function Report({ report, onMember }: { report: ContentReport; onMember: () => void }) {
  const { urgent, reason, at, targetKind, target, reporter, details, targetUserId } = report;
  // The explicit comparison with 0 matters: `targetUserId && …` would yield the number 0, and
  // React Native throws when a bare number is rendered outside a `Text`.
  return (
    <>
      <View style={styles.head}>
        {urgent && <Text style={styles.pill}>Urgent</Text>}
        <Text style={[type.h3, styles.reason]}>{reason}</Text>
        <Text style={[type.small, styles.time]}>{dayAndTime(at)}</Text>
      </View>
      <Text style={type.body}>
        {`${targetKind}: `}
        <Text style={styles.theirs}>{withoutGaps(target)}</Text>
        {' · reported by '}
        <Text style={styles.theirs}>{reporter}</Text>
      </Text>
      {details !== '' && (
        <Text style={type.body}>
          <Text style={styles.theirs}>{withoutGaps(`"${details}"`)}</Text>
        </Text>
      )}
      {targetUserId !== 0 && (
        <View style={styles.link}>
          <TextLink title="Open member ›" onPress={onMember} />
        </View>
      )}
    </>
  );
}

/**
 * `reason` takes the spare width and so pushes the time to the right edge. The pill needs
 * `overflow: 'hidden'` because iOS doesn't otherwise clip the background of a `Text` to its
 * rounded corners. The negative margins of `link` offset part of the card's gap around it.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm },
  urgent: { borderWidth: 1.5, borderColor: c.red },
  disputes: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 2 },
  strong: { ...type.body, fontWeight: '700' },
  // In large text, the time moves to the next line.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  reason: { flexGrow: 1, flexShrink: 1 },
  time: { flexShrink: 1 },
  pill: {
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: radius.sm,
    overflow: 'hidden',
    fontSize: 12,
    fontWeight: '800',
    color: c.white,
    backgroundColor: c.red,
  },
  /** Words by members, which could otherwise pass for ours. */
  theirs: { fontStyle: 'italic', color: c.textSoft, backgroundColor: c.tintGrey },
  link: { alignSelf: 'flex-start', marginLeft: -space.sm, marginVertical: -space.sm },
});
