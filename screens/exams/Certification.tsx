/*
 * Shows how far the member has come towards certification and what to do next. The page loads one
 * agent record, and `Pathway` derives the list of steps, the current step, the percentage and the
 * button's target from it, so a pull to refresh updates them together. `NextStep` receives the
 * same steps and words the headline for each situation: certified, a step to take, waiting for
 * unpublished requirements, or under review. The prices and the list of benefits are fixed text
 * and do not come from the record.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { type AgentCertification, agentRepository } from '@/member-frame/data/agents';
import { Async, Badge, Button, Card, Heading, Progress, Screen, Section } from '@/member-frame/kit';
import { ValueRow } from '@/member-frame/kit/ListRow';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { Icon, type IconName } from '@/platform/Icon';
import { c, space, type } from '@/theme/tokens';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { Note, TextCard } from './TextCard';
import { StepRow } from './track/StepRow';
import { currentStepOf, type Step, stateBadgeOf, stepsOf } from './track/steps';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/** The steps to becoming a certified agent, and the member's progress. */
export default function V1Certification({ onNavigate: go, onBack }: Props) {
  // The same `load` feeds the content and the pull to refresh. Its dependency list is empty, so no
  // prop or state change starts it again.
  const load = useAsync(agentRepository.certification, []);
  return (
    <Screen title="Agent Certification" onBack={onBack} refresh={pullToRefresh(load)}>
      <Text style={styles.intro}>
        Get certified to introduce Brivano to merchants and earn from successful implementations.
      </Text>
      <Async load={load}>{(agent) => <Pathway agent={agent} go={go} />}</Async>
    </Screen>
  );
}

function Pathway({ agent, go }: { agent: AgentCertification; go: Navigate }) {
  const { courseAvailable, examsPassed, examsTotal } = agent;
  const steps = stepsOf(agent);
  // May be undefined, for which the "Next:" line is left out. The rows below find the current step
  // with `===`, so this has to be an element of this very `steps` array and not a copy.
  const current = currentStepOf(steps);
  const isCertified = agent.state === 'certified';
  // The course list opens only when a step is left to take and the course is available. In the
  // other cases, such as a certified agent without a current step, the button leads to the agent
  // profile.
  const isCourseNext = current !== undefined && courseAvailable;
  // Shared by the button at the top and the one in the next-step card, so both lead to the same
  // page. Only the lower one changes its title with the target.
  const openNext = () => go(isCourseNext ? 'community-courses' : 'community-agent');
  // The benefit tiles grow with the phone's text size. At scale 1 a tile asks for 90 points, at
  // 1.5 for 135, so with large text fewer fit in a row and the rest wrap instead of squeezing
  // their words.
  const { fontScale } = useWindowDimensions();
  // With a course the percentage comes ready from the record; without one it is the share of exams
  // passed, so 1 of 3 gives 33. `Math.max(1, …)` keeps a total of zero from dividing 0 by 0, which
  // would print "NaN%". The text beside the percentage makes the same choice between lessons and
  // exams, and the two must stay in step.
  const progress = courseAvailable
    ? agent.courseProgressPct
    : Math.round((examsPassed / Math.max(1, examsTotal)) * 100);
  return (
    <>
      <Card tone="good">
        <View style={styles.hero}>
          <View style={styles.words}>
            <Text style={styles.label}>CERTIFIED AGENT PATH</Text>
            <Heading style={type.h2}>Turn learning into merchant income.</Heading>
            <Note text="Complete the learning path, pass the exam and activate your profile." />
          </View>
          <Icon name="ribbon" size={64} color={c.green} />
        </View>
        {!isCertified && (
          <Button
            title="Continue certification"
            variant="diamond"
            onPress={openNext}
            style={styles.button}
          />
        )}
      </Card>
      <Section title="Your certification">
        <Card style={styles.last}>
          <View style={styles.line}>
            <Text style={[type.h3, styles.words]}>Bazelo Agent Certification</Text>
            <Badge {...stateBadgeOf(agent.state)} />
          </View>
          <View style={styles.line}>
            <Text style={[type.small, styles.words]}>
              {courseAvailable
                ? `${agent.lessonsDone} of ${agent.lessonsTotal} lessons complete`
                : `${examsPassed} of ${examsTotal} exams passed`}
            </Text>
            <Text style={styles.pct}>{`${progress}%`}</Text>
          </View>
          <Progress pct={progress} accessibilityLabel="Certification" />
          {current && <Note text={`Next: ${current.title}`} />}
        </Card>
      </Section>
      <Section title="Certification pathway">
        <Card style={styles.last}>
          {steps.map((step, index) => (
            <StepRow key={step.title} step={step} number={index + 1} isCurrent={step === current} />
          ))}
        </Card>
      </Section>
      <Section title="What certification unlocks">
        <View style={styles.tiles}>
          {UNLOCKS.map(([icon, title, note]) => (
            <View key={title} style={[styles.tile, { flexBasis: 90 * fontScale }]}>
              <Icon name={icon} size={24} color={c.green} />
              <Text style={styles.tileTitle}>{title}</Text>
              <Text style={styles.tileNote}>{note}</Text>
            </View>
          ))}
        </View>
      </Section>
      <NextStep agent={agent} steps={steps}>
        <Button
          title={isCourseNext ? 'Continue the course' : 'View agent profile'}
          variant="diamond"
          onPress={openNext}
          style={styles.button}
        />
      </NextStep>
      <TextCard title="What it costs">
        <ValueRow label="Learning" value="Included with your membership" />
        <ValueRow label="Certification" value="$100 — all three exams, first sitting of each" />
        <ValueRow label="Retake" value="$50 per exam · 7 days between attempts" />
        <Note text="Cash only, paid upfront — no instalments. The learning is included, so you can study the whole course before anything is due." />
      </TextCard>
      <Note text="The fee buys your attempt at certification, never the credential itself. Pass rates and the cooling-off period between attempts are published before you pay." />
    </>
  );
}

interface NextStepProps {
  /**
   * The button comes in as `children` and is drawn in every state, so the card never lacks a way
   * onward. `steps` is handed down so that the card and the pathway list work from the same array.
   */
  agent: AgentCertification;
  steps: Step[];
  children: React.ReactNode;
}

function NextStep({ agent, steps, children }: NextStepProps) {
  const isCertified = agent.state === 'certified';
  const current = currentStepOf(steps);
  // Counts every unavailable step, wherever it stands in the list. The number matters only when
  // there is no current step, because a step the member can take comes first in the headline.
  const unpublishedCount = steps.filter(({ isAvailable }) => !isAvailable).length;
  // All three conditions are needed. While a current step exists there is still something for the
  // member to do, and the note below would wrongly say that nothing more is needed.
  const isWaitingForUs = !isCertified && !current && unpublishedCount > 0;
  // The order sets the priority. A certified agent sees that even if a step is still open; then
  // comes the current step's title; without one, any unpublished step means waiting, and none
  // means the review team has it. For example, no current step and two unpublished ones give
  // "Waiting on us, not on you" and "2 requirements are not published yet".
  const headline = isCertified
    ? 'You are a certified Bazelo agent'
    : (current?.title ??
      (unpublishedCount
        ? 'Waiting on us, not on you'
        : 'Your certification is with the review team'));
  // `certifiedOn` is cut to its first ten characters, which in an ISO timestamp is the day without
  // the time.
  return (
    <Card>
      <Text style={styles.label}>NEXT STEP</Text>
      <Heading style={type.h2}>{headline}</Heading>
      {isCertified && agent.certifiedOn && (
        <Note text={`Certified on ${agent.certifiedOn.slice(0, 10)}.`} />
      )}
      {isWaitingForUs && (
        <Note
          text={`${unpublishedCount === 1 ? 'One requirement is' : `${unpublishedCount} requirements are`} not published yet. Nothing more is needed from you until then.`}
        />
      )}
      {children}
    </Card>
  );
}

/**
 * `Pathway` unpacks each entry by position, so icon, title and note must keep this order. The
 * title is also the React key and therefore has to be unique.
 */
const UNLOCKS: [icon: IconName, title: string, note: string][] = [
  ['shield-checkmark-outline', 'Verified badge', 'Build trust with local merchants'],
  ['storefront-outline', 'Merchant leads', 'Access matched implementation work'],
  ['cash-outline', 'Agent earnings', 'Earn from successful merchant adoption'],
];

/**
 * `words` takes the width left in a row, which keeps the icon, badge or percentage at the right
 * edge and lets long text wrap. `last` removes the bottom margin of a card that ends a section.
 * Tiles start from the width set in `Pathway` and grow to fill their row.
 */
const styles = StyleSheet.create({
  intro: { marginBottom: space.md, fontSize: 15, lineHeight: 22, color: c.textSoft },
  hero: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1 },
  label: {
    marginBottom: 4,
    fontSize: 11,
    fontWeight: '800',
    letterSpacing: 0.6,
    color: c.greenDark,
  },
  button: { marginTop: space.md },
  last: { marginBottom: 0 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm, marginBottom: space.sm },
  pct: { fontSize: 14, fontWeight: '700', color: c.greenDark },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  tile: {
    flexGrow: 1,
    gap: 4,
    paddingVertical: 10,
    // Narrow enough for the longest word on a phone 360 points wide.
    paddingHorizontal: 7,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 15,
  },
  tileTitle: { fontSize: 13, fontWeight: '700', color: c.text },
  tileNote: { fontSize: 12, lineHeight: 16, color: c.muted },
});
