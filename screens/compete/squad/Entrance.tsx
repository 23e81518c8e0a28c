/*
 * Lets a member create a squad for a fixed fee or join one with an invite code, and lists the
 * squads they already have. Creating and joining are two separate actions that block each other's
 * button while they run and share one notice for their problems. Either one leads to the page of
 * the squad when it succeeds. A member who arrives with a code is asked about joining at once.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { readSquads, useSquadCreation } from '@/member-frame/data/squads';
import { Button, Card, Heading } from '@/member-frame/kit';
import { Field } from '@/member-frame/kit/forms/Field';
import { Notice } from '@/member-frame/kit/Notice';
import { askToCreate } from '@/member-frame/kit/payment/askToCreate';
import { useCached } from '@/member-frame/kit/useCached';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { useKeptState } from '@/member-frame/kit/useKeptState';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import type { Forward, Navigate } from '@/utils/routes';
import { OwnSquads } from './OwnSquads';
import { SquadPage } from './SquadPage';
import { paidSentence, useJoining } from './useJoining';

/** The fee, in US dollars, and the size of a squad that is created here. */
const TERMS = { fee: 50, size: 3 };

interface EntranceProps {
  /** The code of the squad that the member was invited to, or an empty text. */
  code: string;
  /** What joining the squad costs, in US dollars. 0 while it isn't known. */
  fee: number;
  onNavigate: Navigate;
  onForward: Forward;
}

/** Creates a squad or joins one. Both take money, so the member is asked each time. */
export function Entrance({ code: firstCode, fee, onNavigate, onForward: forward }: EntranceProps) {
  // Starts with the code from the invitation, but the member can edit it, so it may differ from
  // `firstCode` later.
  const [code, setCode] = useKeptState('code', firstCode);
  const [hasNoCode, setHasNoCode] = useState(false);
  const squads = useCached('squads', readSquads, []);
  const creating = useSquadCreation({
    failure: 'Could not create squad',
    awayButton: 'Open your squad',
    go: onNavigate,
    // This `fee` comes from the created squad and hides the prop of the same name, which belongs
    // to the invitation.
    onDone: ({ id, code: newCode, fee }) => {
      forward('squad-pool-invite', { squadId: id, code: newCode, fee });
      bvAlert('Squad Created!', newCode && `Invite code: ${newCode}`);
    },
  });
  // The fee is known only for the code that it came with. If the member was invited with "AB12"
  // for $50 and changes the code to "AB13", this becomes 0, so that the old price isn't shown for
  // another squad.
  const knownFee = code === firstCode ? fee : 0;
  const joining = useJoining({
    fee: knownFee,
    failure: 'Could not join',
    awayButton: 'Open the squad',
    onDone: (entry) => {
      // Without an id there is no squad page to open, so the member stays here and isn't told that
      // they joined.
      if (!entry.id) return;
      forward('squad-pool-invite', { squadId: entry.id });
      const message = `You are now in the squad. ${paidSentence(entry)} You can cancel until it starts.`;
      bvAlert('Joined!', message);
    },
    go: onNavigate,
    forward,
  });
  // Clears all three sources of the notice together, as a leftover from one would look like the
  // result of the other.
  const clearProblems = () => {
    setHasNoCode(false);
    creating.clear();
    joining.clear();
  };
  // Takes the code as an argument because the effect below passes the invited code, while the
  // button passes the edited one. A code of spaces counts as missing, and no request is made for
  // it.
  const askToJoin = (inviteCode: string) => {
    clearProblems();
    if (inviteCode.trim()) joining.run(inviteCode);
    else setHasNoCode(true);
  };
  // An empty `firstCode` is falsy, so a member without an invitation isn't asked anything on
  // arrival.
  useEffectWhen(firstCode, () => askToJoin(firstCode));
  // A missing code comes first, then a failed creation, then a failed joining.
  const problem = hasNoCode ? 'Enter an invite code first' : (creating.problem ?? joining.problem);
  return (
    <SquadPage fee={code ? knownFee : TERMS.fee}>
      {problem && <Notice tone="red" text={problem} />}
      <Button
        title="Create Squad Pool"
        busy={creating.busy}
        disabled={joining.busy}
        onPress={() => {
          clearProblems();
          // The squad is created in the callback, so nothing is paid before the member agrees.
          askToCreate('squad pool', TERMS.fee, () => creating.run(TERMS));
        }}
        style={styles.create}
      />
      <Card>
        <Heading style={styles.heading}>Or join with invite code</Heading>
        <Field
          label="Invite code"
          unlabelled
          placeholder="Enter invite code"
          autoCapitalize="characters"
          autoCorrect={false}
          value={code}
          editable={!joining.busy}
          onChangeText={(text) => {
            setCode(text);
            // The problem was about the previous code, so it goes as soon as the text changes.
            clearProblems();
          }}
        />
        <Button
          title="Join"
          busy={joining.busy}
          disabled={creating.busy}
          onPress={() => askToJoin(code)}
          style={styles.join}
        />
      </Card>
      <OwnSquads squads={squads.data} onNavigate={onNavigate} />
    </SquadPage>
  );
}

const styles = StyleSheet.create({
  create: { marginBottom: space.lg },
  join: { marginTop: space.md },
  heading: { fontSize: 16, fontWeight: '800', color: colors.text1 },
});
