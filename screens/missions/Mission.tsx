/*
 * Shows one mission as a single scrolling list: the contributors are the rows, and everything
 * about the mission is the header above them. `useMission` loads it and `MissionFrame` deals with
 * loading and errors, so the parts below can rely on a loaded mission. The state decides what is
 * offered: “open” brings the contribute button and, for an organiser, the payout buttons, while
 * “paid” brings the receipt. No money moves from here, because the buttons only open the pages
 * that do that.
 */
import { StyleSheet, Text, View } from 'react-native';
import { mediaSource } from '@/api/media';
import { PersonAvatar } from '@/member-frame/cards/PersonAvatar';
import type { Mission } from '@/member-frame/data/missions';
import { Button, Card, Heading, Progress } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { Picture } from '@/platform/Picture';
import { c, radius, space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { daysLeft } from '@/utils/dates';
import { withoutGaps } from '@/utils/gaps';
import { pluralize } from '@/utils/pluralize';
import type { ScreenProps } from '@/utils/routes';
import { AmountLine } from './AmountLine';
import { MissionFrame } from './MissionFrame';
import { useMission } from './useMission';

/**
 * No `onForward`, because this page only opens other pages and never finishes a task of its own.
 */
type MissionProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/**
 * Labels for the states that the server sends. A state without an entry is shown as it came, so a
 * new one doesn't leave the pill empty.
 */
const STATES = new Map([
  ['open', 'Collecting'],
  ['releasing', 'Paying out'],
  ['paid', 'Paid out'],
  ['closed', 'Closed'],
  ['failed', 'Payout failed'],
]);

/** Shows a mission, in which members raise money for somebody: its progress, and its payout. */
export default function CommunityMission({ params, onNavigate: go, onBack }: MissionProps) {
  // A link may carry the mission under either name. If neither holds a usable id, as with “x”, no
  // request is made and the page says that no mission was given.
  const load = useMission(params.id, params.missionId);
  // The frame must not scroll, since the list does so itself and a virtualized list needs to own
  // its scrolling. The rows are keyed by index because contributors carry no id, and the same
  // person may give the same amount twice, so name and amount would not be unique. The organiser's
  // buttons pass `isEarly` on as `cancel`, which is the parameter that the payout page reads.
  return (
    <MissionFrame
      title="Mission"
      load={load}
      onBack={onBack}
      scroll={false}
      footer={({ id, state }) =>
        state === 'open' && (
          <Button
            title="Contribute"
            icon="heart"
            onPress={() => go('community-mission-contribute', { missionId: id })}
          />
        )
      }
    >
      {(mission) => (
        <List
          load={load}
          rows={mission.contributors}
          keyOf={(_, index) => index}
          header={<About mission={mission} />}
          footer={
            mission.isOrganiser &&
            mission.state === 'open' && (
              <OrganiserActions
                mission={mission}
                onRelease={(isEarly) =>
                  go('community-mission-release', { missionId: mission.id, cancel: isEarly })
                }
              />
            )
          }
        >
          {({ name, amountKes }) => (
            <View style={styles.contributor}>
              <PersonAvatar name={name} size={38} />
              <Text numberOfLines={1} style={[type.body, styles.grow]}>
                {name}
              </Text>
              <Text style={styles.given}>{kes(amountKes)}</Text>
            </View>
          )}
        </List>
      )}
    </MissionFrame>
  );
}

/**
 * The header of the list. It has to be part of the list rather than stand above it, so that it
 * scrolls away with the rows.
 */
function About({ mission }: { mission: Mission }) {
  // Picture and story are optional, and their parts are left out when empty. The heading
  // “Contributors” is also left out when there are none, so it never stands over an empty list.
  const { title, story, image, organiserName, state, beneficiaryName } = mission;
  return (
    <>
      {image ? <Picture source={mediaSource(image)} style={styles.picture} /> : null}
      <Heading style={type.h1}>{title}</Heading>
      <View style={styles.by}>
        <Text style={[type.small, styles.organiser]}>{`by ${organiserName}`}</Text>
        <StatusPill
          tone={state === 'open' ? 'good' : 'quiet'}
          label={STATES.get(state) ?? state}
          dot={false}
        />
      </View>
      <RaisedMoney mission={mission} />
      {story ? (
        <Card>
          <Head title="Why" />
          <Text style={styles.text}>{withoutGaps(story)}</Text>
        </Card>
      ) : null}
      <Card>
        <Head title="Who receives this" />
        <Text style={[type.body, styles.bold]}>{beneficiaryName}</Text>
        <Text style={[type.small, styles.note]}>
          Brivano does not verify missions. Only give to people you know and trust.
        </Text>
      </Card>
      {state === 'paid' && <Receipt mission={mission} />}
      {mission.contributors.length ? <Head title="Contributors" /> : null}
    </>
  );
}

/**
 * Shows the money raised against the goal, together with the number of people who gave and the
 * time that is left.
 */
function RaisedMoney({ mission }: { mission: Mission }) {
  // The deadline only counts while the mission is open. One that was paid out nine days early
  // still has a future deadline, so going by the date alone would show days left; the state makes
  // it “Ended”. The promise about the deadline disappears for the same reason.
  const { raisedKes, goalKes, progressPct, contributorCount, deadline } = mission;
  return (
    <Card>
      <Text style={styles.raised}>{kes(raisedKes)}</Text>
      <Text style={[type.small, styles.goal]}>{`of ${kes(goalKes)}`}</Text>
      <Progress pct={progressPct} accessibilityLabel="Progress towards the goal" />
      <View style={styles.counts}>
        <Text style={type.small}>{pluralize(contributorCount, 'person', 'people')}</Text>
        <Text style={type.small}>{mission.state === 'open' ? daysLeft(deadline) : 'Ended'}</Text>
      </View>
      {mission.state === 'open' && (
        <Text style={[type.small, styles.note]}>
          {`Whatever is raised by the deadline goes to ${mission.beneficiaryName}, even if the goal is not reached.`}
        </Text>
      )}
    </Card>
  );
}

/**
 * Shown only in the state “paid”. Fee and payout are the figures recorded with the mission, not
 * worked out here, so the receipt states what the server reports. The M-Pesa code is left out if
 * there is none.
 */
function Receipt({ mission }: { mission: Mission }) {
  const { raisedKes, feeKes, payoutKes, payoutReceipt, beneficiaryName } = mission;
  return (
    <Card tone="good">
      <Head title="Paid out" />
      <AmountLine label="Raised" amount={kes(raisedKes)} />
      <AmountLine label="Brivano fee (10%)" amount={kes(feeKes)} />
      <AmountLine label={`${beneficiaryName} received`} amount={kes(payoutKes)} isTotal />
      {payoutReceipt ? <Text style={type.small}>{`M-Pesa ${payoutReceipt}`}</Text> : null}
    </Card>
  );
}

interface OrganiserActionsProps {
  /**
   * Callers show these actions only to an organiser of an open mission; the component itself
   * doesn't check either.
   */
  mission: Mission;
  /**
   * Only opens the page that asks for confirmation. `isEarly` tells it which of the two buttons
   * was pressed, and with it whether to warn that the deadline hasn't been reached.
   */
  onRelease: (isEarly: boolean) => void;
}

function OrganiserActions({ mission, onRelease }: OrganiserActionsProps) {
  const { raisedKes, beneficiaryName } = mission;
  // With nothing raised there is nothing to send, so both buttons are disabled. Any amount above
  // zero enables them.
  const isEmpty = raisedKes <= 0;
  return (
    <Card style={styles.organise}>
      <Head title="Organiser" />
      <Button title="Pay out now" icon="send" disabled={isEmpty} onPress={() => onRelease(false)} />
      <Button
        title="Close early and pay out"
        variant="secondary"
        disabled={isEmpty}
        onPress={() => onRelease(true)}
        style={styles.early}
      />
      <Text style={[type.small, styles.note]}>
        {`Both send the money to ${beneficiaryName}. Contributions cannot be refunded.`}
      </Text>
    </Card>
  );
}

/**
 * Gives the sections of this page the same heading level and spacing.
 */
function Head({ title }: { title: string }) {
  return (
    <Heading level={3} style={[type.h3, styles.head]}>
      {title}
    </Heading>
  );
}

/**
 * `grow` lets a long name take the free width and be cut to one line, so that the amount beside it
 * stays visible.
 */
const styles = StyleSheet.create({
  picture: { width: '100%', height: 180, marginBottom: space.md, borderRadius: radius.md },
  by: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: space.sm,
    marginTop: 6,
    marginBottom: space.md,
  },
  organiser: { flexShrink: 1 },
  raised: { fontSize: 28, fontWeight: '800', color: c.green },
  goal: { marginBottom: space.sm },
  counts: { flexDirection: 'row', justifyContent: 'space-between', marginTop: space.sm },
  note: { marginTop: space.sm, lineHeight: 19 },
  head: { marginBottom: space.sm },
  text: { ...type.body, lineHeight: 21 },
  bold: { fontWeight: '700' },
  contributor: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 54,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: c.border,
  },
  grow: { flex: 1 },
  given: { fontSize: 14, fontWeight: '700', color: c.text },
  organise: { marginTop: space.md },
  early: { marginTop: space.sm },
});
