/*
 * Confirms a new squad and gives the member its code to pass on. It loads nothing: all it shows
 * comes from the `squad` prop. From here the member can share the code, open the squad or finish,
 * and the last two use `onForward`.
 */
import { StyleSheet } from 'react-native';
import type { MadeSquad } from '@/member-frame/data/squads';
import { Button } from '@/member-frame/kit';
import { Figures } from '@/member-frame/kit/mint/Figures';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import type { Forward } from '@/utils/routes';
import { InviteCode } from './InviteCode';
import { shareInvite } from './invite';

/** A squad that was just created and paid for, with its code. */
export function NewSquad({ squad, onForward: forward }: { squad: MadeSquad; onForward: Forward }) {
  // The code and the id may both be lacking. An empty code shows as "???", and an id of 0 leaves
  // out the button that opens the squad, because there would be no page to open.
  const { id, code, fee, size } = squad;
  return (
    <MintPage
      footer={
        <>
          <Button
            title="Share Code"
            icon="share-social-outline"
            onPress={() => shareInvite('Join my Brivano Squad Pool!', code)}
          />
          <Button
            title="Done"
            variant="secondary"
            onPress={() => forward('squad-pools')}
            style={styles.done}
          />
        </>
      }
    >
      <Headline symbol="✅" title="Pool Created!" text="Share the invite code with your squad" />
      <InviteCode code={code || '???'} />
      <Figures
        figures={[
          { label: 'Tier', value: `$ ${fee}` },
          { label: 'Members', value: size },
        ]}
      />
      {id > 0 && (
        <Button
          title="Open your squad"
          variant="secondary"
          onPress={() => forward('squad-pool-invite', { squadId: id, code, fee })}
        />
      )}
    </MintPage>
  );
}

const styles = StyleSheet.create({ done: { marginTop: 10 } });
