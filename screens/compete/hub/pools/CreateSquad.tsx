import { StyleSheet, Text } from 'react-native';
import { type MadeSquad, SQUAD_FEES, useSquadCreation } from '../../../../member-frame/data/squads';
import { Button, Card, Heading, LoadingState } from '../../../../member-frame/kit';
import { Chips } from '../../../../member-frame/kit/Chips';
import { PillSelector } from '../../../../member-frame/kit/forms/PillSelector';
import { useFormDraft } from '../../../../member-frame/kit/forms/useFormDraft';
import { colors } from '../../../../theme/colors';
import { paidOut, splitPot } from '../../../../utils/prizes';
import { money } from '../../crash/look';
import type { HubData } from '../useHub';
import type { ViewProps } from '../views';
import { SquadNotice } from './SquadNotice';

const BUILT_IN = [
  'General knowledge',
  'Science & nature',
  'World geography',
  'Business & finance',
  'Film & television',
  'Sport',
  'Technology',
  'History',
].map((name) => ({ id: undefined, name }));

const FEES = SQUAD_FEES.map((value) => ({ key: value, label: money(value) }));
const SIZES = [5, 10].map((value) => ({ key: value, label: String(value) }));
const ACCESS = ['Invite only', 'Open to all'].map((value) => ({ key: value, label: value }));

const BY_CODE = 'Anyone with the code can join. The pool doesn’t appear in any list.';
const LESS = 'The prizes can be smaller if someone misses the round.';

interface CreateSquadProps extends Pick<ViewProps, 'onPay' | 'onNavigate'> {
  categories: HubData['categories'];
}

export function CreateSquad({ categories, onPay, onNavigate }: CreateSquadProps) {
  const [{ topic, fee, size, access, made: newSquad }, setForm] = useFormDraft('squad', () => ({
    topic: 'General knowledge',
    fee: 1,
    size: 10,
    access: 'Invite only',
    made: undefined as MadeSquad | undefined,
  }));
  const choose = (choice: { topic?: string; fee?: number; size?: number }) =>
    setForm({ ...choice, made: undefined });
  const loadedTopics = (categories.data ?? []).filter(({ id, name }) => id && name);
  const topics = loadedTopics.length > 0 ? loadedTopics : BUILT_IN;
  const selected = topics.find(({ name }) => name === topic) ?? topics[0];
  const creating = useSquadCreation({
    alert: 'Error',
    failure: 'Failed to create pool',
    go: onNavigate,
    open: {
      title: 'Invite friends',
      openPage: ({ id, code }) => onNavigate('squad-pool-invite', { squadId: id, code }),
    },
    // After a lost reply, the squad that is found can have another fee and size than the form.
    onDone: (squad) => setForm({ fee: squad.fee, size: squad.size, made: squad }),
  });

  const prize = paidOut(fee * size);
  const shares = splitPot(prize).map(money).join(' · ');
  const review = () =>
    onPay({
      title: 'Review your pool',
      lines: [
        { label: 'Topic', value: selected?.name ?? '' },
        { label: 'Entry each', value: money(fee) },
        { label: 'Taskers', value: String(size) },
        { label: 'Access', value: access },
        { label: 'You pay now', value: money(fee) },
        { label: 'Prize if it fills', value: money(prize) },
        { label: 'Top three take', value: shares },
      ],
      note: `You are a paying entrant like everyone else, so your entry is taken now. The pool starts once ${size} taskers have paid in. Winnings are paid to Pool Winnings when the round settles. ${LESS} ${BY_CODE}`,
      button: `Create pool for ${money(fee)}`,
      pay: () => creating.run({ fee, size, categoryId: selected?.id }),
    });

  return (
    <Card>
      <Heading style={styles.heading}>Create a squad pool</Heading>
      <Text style={styles.text}>
        You set the topic, the entry and the size. Everyone who joins pays the same entry.
      </Text>
      <Text style={styles.label}>Topic</Text>
      {categories.loading ? (
        <LoadingState height={40} />
      ) : (
        <Chips
          value={selected?.name ?? ''}
          options={topics.map(({ name }) => ({ key: name, label: name }))}
          onChange={(name) => choose({ topic: name })}
        />
      )}
      <PillSelector
        label="Entry each"
        options={FEES}
        value={fee}
        onChange={(value) => choose({ fee: value })}
      />
      <PillSelector
        label="Taskers"
        options={SIZES}
        value={size}
        onChange={(value) => choose({ size: value })}
      />
      <PillSelector
        label="Access"
        options={ACCESS}
        value={access}
        onChange={(value) => setForm({ access: value })}
      />
      <Text style={styles.text}>{BY_CODE}</Text>
      <Text style={styles.text}>Prize pool if it fills</Text>
      <Text style={styles.prize}>{money(prize)}</Text>
      <Text style={styles.text}>
        {`Top three take ${shares}. Paid to Pool Winnings the moment the round settles. ${LESS}`}
      </Text>
      <Button
        title={buttonFor(creating.busy, newSquad)}
        disabled={Boolean(newSquad) || categories.loading}
        busy={creating.busy}
        onPress={review}
      />
      {newSquad ? (
        <SquadNotice squadId={newSquad.id} {...wordsFor(newSquad)} onNavigate={onNavigate} />
      ) : (
        <Text style={styles.note}>You will review the details before anything is charged.</Text>
      )}
    </Card>
  );
}

function wordsFor({ code, size }: MadeSquad) {
  if (!code) return { text: 'Pool created.' };
  return {
    text: 'Pool created. Your invite code is',
    code,
    more: `— share it and the pool starts once ${size} taskers have paid in.`,
  };
}

function buttonFor(busy: boolean, newSquad: MadeSquad | undefined): string {
  if (busy) return 'Creating...';
  return newSquad ? 'Pool created ✓' : 'Review & create pool →';
}

const styles = StyleSheet.create({
  heading: { marginBottom: 4, fontSize: 18, fontWeight: '800', color: colors.text1 },
  text: { marginBottom: 12, fontSize: 14, lineHeight: 20, color: colors.text2 },
  label: { marginBottom: 6, fontSize: 13, fontWeight: '600', color: colors.text2 },
  prize: { marginTop: -8, fontSize: 28, fontWeight: '800', color: colors.greenVal },
  note: { marginTop: 8, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
