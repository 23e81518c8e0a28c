/*
 * Loads the member's certification, their account and their agent figures, then shows either the
 * profile or an invitation to get certified. The nested Async blocks take the results in turn: the
 * certification decides first, and the other two matter only for a certified agent. V1Agent does
 * the loading and choosing, and Profile draws the loaded values without any state of its own.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Initials } from '@/member-frame/cards/Initials';
import {
  type AgentCertification,
  type AgentProfile,
  agentRepository,
} from '@/member-frame/data/agents';
import { type MemberSummary, memberRepository } from '@/member-frame/data/members';
import { Async, Badge, Button, Card, EmptyState, Screen, Section } from '@/member-frame/kit';
import { useAsync } from '@/member-frame/kit/useAsync';
import { V1_BAZELO_APPS_ENABLED } from '@/theme/flags';
import { c, space, type } from '@/theme/tokens';
import { monthAndYear } from '@/utils/dates';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { Note, TextCard } from './TextCard';

type Props = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * The profile of a certified agent. Members who aren't certified get a link to the certification.
 */
export default function V1Agent({ onNavigate: go, onBack }: Props) {
  // These three hooks stay at the top level, because React needs the same hooks in the same order
  // on each render. They can't move into the certified branch below.
  const certification = useAsync(agentRepository.certification, []);
  const me = useAsync(memberRepository.me, []);
  // Used only inside the certified branch, so for other members neither this result nor a failure
  // to load it reaches the screen.
  const profile = useAsync(agentRepository.profile, []);
  // Each Async hands its loaded value to the function inside it. By the innermost one all three
  // values exist, which is why the props of Profile need not be optional.
  return (
    <Screen title="Agent profile" onBack={onBack}>
      <Async load={certification}>
        {(agent) =>
          agent.state === 'certified' ? (
            <Async load={me}>
              {(member) => (
                <Async load={profile}>
                  {(agentProfile) => (
                    <Profile agent={agent} member={member} agentProfile={agentProfile} go={go} />
                  )}
                </Async>
              )}
            </Async>
          ) : (
            <EmptyState
              icon="ribbon-outline"
              title="You are not certified yet"
              hint="Complete the Agent Certification course, pass the exam and sign your first merchant to unlock your agent profile."
              action={
                <Button
                  title="See certification status"
                  variant="diamond"
                  onPress={() => go('community-certification')}
                />
              }
            />
          )
        }
      </Async>
    </Screen>
  );
}

interface ProfileProps {
  /**
   * Expected to be in the state "certified": Profile doesn't check it again and shows the
   * certified badge regardless.
   */
  agent: AgentCertification;
  member: MemberSummary;
  agentProfile: AgentProfile;
  go: Navigate;
}

/**
 * The wording and colour of the badge for each deployment state. An entry is spread straight into
 * Badge, so its keys must be the names of Badge's props, and "as const" keeps the tones as literal
 * types instead of plain strings. A new deployment state needs an entry here, or its badge gets
 * neither label nor tone.
 */
const STATES = {
  completed: { label: 'Completed', tone: 'green' },
  in_progress: { label: 'In progress', tone: 'orange' },
  follow_up: { label: 'Follow-up', tone: 'orange' },
} as const;

/**
 * The button to the catalogue is built once and placed twice: in the card for an agent without
 * deployments, and at the foot of the page. With the flag off it is false, which React draws as
 * nothing, and the card's text then doesn't mention browsing.
 */
function Profile({ agent, member, agentProfile, go }: ProfileProps) {
  const { rating, retentionPct, deployments } = agentProfile;
  // If this comes back empty, the "Certified …" line is left out instead of standing there without
  // a date.
  const month = monthAndYear(agent.certifiedOn);
  const appsButton = V1_BAZELO_APPS_ENABLED && (
    <Button
      title="Browse Bazelo Apps"
      icon="apps-outline"
      onPress={() => go('community-apps')}
      style={styles.button}
    />
  );
  // Pairs of label and value, drawn in this order; the label is also the React key, so no two may
  // be the same. The checks compare with undefined so that a real zero still counts: a rating of 0
  // shows "0.0" and a retention of 0 shows "0%", while a missing value shows a dash. A rating of 4
  // becomes "4.0".
  const figures = [
    ['Merchants', agent.signedMerchantCount],
    ['Active apps', agentProfile.activeAppCount],
    ['Rating', rating === undefined ? '—' : rating.toFixed(1)],
    ['Retention', retentionPct === undefined ? '—' : `${retentionPct}%`],
  ];
  // Each figure is one accessible element with a label such as "Merchants: 3", so a screen reader
  // doesn't read the number and its name as two separate items. The deployment cards join merchant
  // and app name for their key, because one merchant may have several apps; the same pair must not
  // occur twice.
  return (
    <>
      <Card tone="good">
        <View style={styles.who}>
          <Initials name={member.name} size={56} strong />
          <View style={styles.words}>
            <Text style={type.h2}>{member.name}</Text>
            <Badge label="✓ Certified agent" tone="white" />
            {member.location && <Text style={type.small}>{member.location}</Text>}
            {month !== '' && <Text style={type.small}>{`Certified ${month}`}</Text>}
          </View>
        </View>
      </Card>
      <Section title="Performance">
        <View style={styles.figures}>
          {figures.map(([label, value]) => (
            <View key={label} accessible aria-label={`${label}: ${value}`} style={styles.figure}>
              <Text style={styles.value}>{value}</Text>
              <Text numberOfLines={1} style={type.small}>
                {label}
              </Text>
            </View>
          ))}
        </View>
        {agent.signedMerchantCount === 0 && (
          <Note text="These fill in once you sign your first merchant." />
        )}
      </Section>
      <Section title="Recent merchant work">
        {deployments.length === 0 && (
          <TextCard
            text={
              V1_BAZELO_APPS_ENABLED
                ? 'No deployments yet. Browse the app catalogue to see what you can recommend to a merchant.'
                : 'No deployments yet. Your recommended apps will show here once you set one up with a merchant.'
            }
          >
            {appsButton}
          </TextCard>
        )}
        {deployments.map(({ merchantName, appName, state }) => (
          <Card key={`${merchantName} ${appName}`}>
            <View style={styles.who}>
              <View style={styles.words}>
                <Text style={type.h3}>{merchantName}</Text>
                <Text style={type.small}>{appName}</Text>
              </View>
              <Badge {...STATES[state]} />
            </View>
          </Card>
        ))}
      </Section>
      <TextCard
        tone="good"
        title="How agents earn"
        text="You earn half of whatever a merchant pays for their Bazelo software, every month, for as long as they stay subscribed. The same rate for every agent and every merchant — no tiers, no territories."
      />
      {appsButton}
    </>
  );
}

/**
 * Each figure asks for a width of 120 and grows to fill its row, and those that don't fit wrap
 * onto the next one.
 */
const styles = StyleSheet.create({
  who: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  words: { flex: 1, gap: 4 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
  figure: {
    flexGrow: 1,
    flexBasis: 120,
    alignItems: 'center',
    padding: space.md,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 15,
  },
  value: { fontSize: 22, fontWeight: '800', color: c.text },
  button: { marginTop: space.sm },
});
