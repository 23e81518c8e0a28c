/*
 * Asks for confirmation before the money of a mission is sent, and sends it at most once. The
 * amounts shown come from `payoutOf`, which the button and the terms share, so both name the same
 * sum. `payOut` makes the request, and `useAction` runs it and uses `checkRelease` when the
 * outcome is unknown. A payout that turns out to have happened already counts as success and leads
 * to the mission like any other.
 */
import { StyleSheet, Text } from 'react-native';
import { getMission, type Mission, releaseMission } from '@/member-frame/data/missions';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { useAction } from '@/member-frame/kit/useAction';
import { space, type } from '@/theme/tokens';
import { kes } from '@/utils/currency';
import { mayBeDone } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { AmountLine } from './AmountLine';
import { MissionFrame } from './MissionFrame';
import { feeOf } from './terms';
import { useMission } from './useMission';

type ReleaseProps = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/**
 * Returns "released" if the money has been paid out, perhaps by another organiser. It can only be
 * paid out once.
 */
async function checkRelease(id: number): Promise<string | undefined> {
  // Asks the server again, since the mission loaded by the page may be outdated. “releasing”
  // counts as well: the money is on its way, and a second request must not follow.
  const { state } = await getMission(id);
  return state === 'releasing' || state === 'paid' ? 'released' : undefined;
}

/**
 * Resolves with the same value as `checkRelease`, so success looks alike whether it was reported
 * or discovered.
 */
async function payOut(id: number, isEarly: boolean): Promise<string> {
  try {
    await releaseMission(id, isEarly);
  } catch (error) {
    // If the request may have got through, the error goes on at once and `useAction` settles the
    // matter with its own check. After a definite refusal, the state is looked up: “paid” means
    // that someone was faster, which is fine. If the lookup fails too, the member sees the
    // original refusal and not the error of the lookup.
    const isReleased = !mayBeDone(error) && (await checkRelease(id).catch(() => undefined));
    if (!isReleased) throw error;
  }
  return 'released';
}

/** Asks the organiser to confirm the payout to the beneficiary. */
export default function CommunityMissionRelease(props: ReleaseProps) {
  const { params, onNavigate, onForward, onBack } = props;
  const load = useMission(params.missionId, params.id);
  // The parameter is a boolean when a page passes it on, but text when it comes from a link.
  const isEarly = params.cancel === true || params.cancel === 'true';
  // The 0 only stands in until the mission has loaded. The button that uses the id isn't rendered
  // before that.
  const id = load.data?.id ?? 0;

  const sending = useAction(payOut, {
    alert: 'Not paid out',
    onDone: () => onForward('community-mission', { id }),
    once: {
      name: `payout of mission ${id}`,
      describe: () => [`the payout of “${load.data?.title}”`, 'requested'],
      check: checkRelease,
      awayButton: {
        title: 'See the mission',
        openPage: () => onNavigate('community-mission', { id }),
      },
    },
  });

  // The hint about missing money needs exactly 0, so it doesn't appear while loading, when the sum
  // is undefined.
  return (
    <MissionFrame
      title="Pay out"
      load={load}
      onBack={onBack}
      missing={load.data?.raisedKes === 0 && { text: 'No money has been raised yet.' }}
      footer={(mission) => (
        <Button
          title={`Send ${kes(payoutOf(mission))} to ${mission.beneficiaryName}`}
          icon="send"
          busy={sending.busy}
          disabled={!(mission.raisedKes && mission.raisedKes > 0)}
          onPress={() => void sending.run(id, isEarly)}
        />
      )}
    >
      {(mission) => <Terms mission={mission} isEarly={isEarly} />}
    </MissionFrame>
  );
}

/**
 * Repeats the sum, the fee and the receiver before the final press. The note about the deadline is
 * added only when closing early.
 */
function Terms({ mission, isEarly }: { mission: Mission; isEarly: boolean }) {
  const { title, beneficiaryName, raisedKes } = mission;
  const payout = kes(payoutOf(mission));
  return (
    <>
      <Heading style={type.h1}>{`Send ${payout} to ${beneficiaryName}?`}</Heading>
      <Text numberOfLines={2} style={[type.small, styles.title]}>
        {title}
      </Text>
      <Card>
        <AmountLine label="Raised" amount={kes(raisedKes)} />
        <AmountLine label="Brivano fee (10%)" amount={`− ${kes(feeOf(raisedKes))}`} />
        <AmountLine label={`${beneficiaryName} receives`} amount={payout} isTotal />
        <Text style={type.small}>Sent to the M-Pesa number set when this mission was created.</Text>
      </Card>
      {isEarly && (
        <Notice
          tone="orange"
          icon="information-circle"
          text="This is before the deadline. Closing early still pays out — it does not refund anyone, because contributions cannot be reversed."
        />
      )}
      <Notice
        tone="grey"
        icon="lock-closed"
        text="This cannot be undone. Once sent, the mission is closed and no more contributions can be made."
      />
    </>
  );
}

/**
 * The fee is rounded once, in `feeOf`, and the rest is paid out, so the two always add up to the
 * sum raised. For 1005 the fee is 101 and the payout 904.
 */
const payoutOf = ({ raisedKes }: Mission) => raisedKes - feeOf(raisedKes);

const styles = StyleSheet.create({
  title: { marginTop: 6, marginBottom: space.md },
});
