/*
 * Lets the member set up a squad pool, review its cost and pay for it. The choices live in a form
 * draft, from which the prize and the shares are worked out anew on each render. The main button
 * only opens the payment sheet through onPay; the creation starts when the sheet calls pay. The
 * finished squad is then stored in the same draft, where it locks the button and brings up the
 * notice, until a change of topic, entry or size removes it.
 */
import { StyleSheet, Text } from 'react-native';
import { type MadeSquad, SQUAD_FEES, useSquadCreation } from '@/member-frame/data/squads';
import { Button, Card, Heading, LoadingState } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { formatMoney } from '@/screens/compete/crash/look';
import type { HubData } from '@/screens/compete/hub/useHub';
import type { ViewProps } from '@/screens/compete/hub/views';
import { colors, mintType } from '@/theme/colors';
import { potFromFees, splitPot } from '@/utils/prizes';
import { SquadNotice } from './SquadNotice';

/**
 * Stands in when no usable category has loaded. The entries have the shape of loaded ones, but
 * their id is undefined, so a creation with one of them carries no category.
 */
const BUILT_IN_TOPICS = [
  'General knowledge',
  'Science & nature',
  'World geography',
  'Business & finance',
  'Film & television',
  'Sport',
  'Technology',
  'History',
].map((name) => ({ id: undefined, name }));

const FEES = SQUAD_FEES.map((value) => ({ key: value, label: formatMoney(value) }));
const SIZES = [5, 10].map((value) => ({ key: value, label: String(value) }));
const ACCESS = ['Invite only', 'Open to all'].map((value) => ({ key: value, label: value }));

/**
 * Shown both in the form and on the payment sheet, so the member reads the same conditions in both
 * places.
 */
const BY_CODE = 'Anyone with the code can join. The pool doesn’t appear in any list.';
const SMALLER_PRIZES = 'The prizes can be smaller if someone misses the round.';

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
  // Drops the finished squad together with the old terms. The button then works again and the
  // notice disappears, so that a squad isn't shown beside terms it wasn't created with.
  const changeTerms = (choice: { topic?: string; fee?: number; size?: number }) =>
    setForm({ ...choice, made: undefined });
  // The id is what gets sent, and the name is both the label and the key of the chip, so a
  // category that lacks either can't be offered.
  const loadedTopics = (categories.data ?? []).filter(({ id, name }) => id && name);
  const topics = loadedTopics.length > 0 ? loadedTopics : BUILT_IN_TOPICS;
  // The draft stores a name, which may be absent from the loaded list. The first topic then takes
  // over, both in the chips and in the payment, without the draft being changed.
  const selectedTopic = topics.find(({ name }) => name === topic) ?? topics[0];
  const creating = useSquadCreation({
    alert: 'Error',
    failure: 'Failed to create pool',
    go: onNavigate,
    awayButton: {
      title: 'Invite friends',
      openPage: ({ id, code }) => onNavigate('squad-pool-invite', { squadId: id, code }),
    },
    // After a lost reply, the squad that is found can have another fee and size than the form.
    onDone: (squad) => setForm({ fee: squad.fee, size: squad.size, made: squad }),
  });

  // The pot assumes a full pool. With an entry of $1.50 and 5 taskers, $7.50 is paid in and the
  // prize is $6.00.
  const prize = potFromFees(fee * size);
  const sharesText = splitPot(prize).map(formatMoney).join(' · ');
  const showPayment = () =>
    onPay({
      title: 'Review your pool',
      lines: [
        { label: 'Topic', value: selectedTopic?.name ?? '' },
        { label: 'Entry each', value: formatMoney(fee) },
        { label: 'Taskers', value: String(size) },
        { label: 'Access', value: access },
        { label: 'You pay now', value: formatMoney(fee) },
        { label: 'Prize if it fills', value: formatMoney(prize) },
        { label: 'Top three take', value: sharesText },
      ],
      note: `You are a paying entrant like everyone else, so your entry is taken now. The pool starts once ${size} taskers have paid in. Winnings are paid to Pool Winnings when the round settles. ${SMALLER_PRIZES} ${BY_CODE}`,
      button: `Create pool for ${formatMoney(fee)}`,
      // Uses the fee, size and topic from the render in which the sheet was opened, the same ones
      // that its lines show. What the member pays for is therefore what they reviewed.
      pay: () => creating.run({ fee, size, categoryId: selectedTopic?.id }),
    });

  // The button waits for the categories, because until they arrive the selected topic can be a
  // built-in one without an id.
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
          value={selectedTopic?.name ?? ''}
          options={topics.map(({ name }) => ({ key: name, label: name }))}
          onChange={(name) => changeTerms({ topic: name })}
        />
      )}
      <PillSelector
        label="Entry each"
        options={FEES}
        value={fee}
        onChange={(value) => changeTerms({ fee: value })}
      />
      <PillSelector
        label="Taskers"
        options={SIZES}
        value={size}
        onChange={(value) => changeTerms({ size: value })}
      />
      <PillSelector
        label="Access"
        options={ACCESS}
        value={access}
        onChange={(value) => setForm({ access: value })}
      />
      <Text style={styles.text}>{BY_CODE}</Text>
      <Text style={styles.text}>Prize pool if it fills</Text>
      <Text style={styles.prize}>{formatMoney(prize)}</Text>
      <Text style={styles.text}>
        {`Top three take ${sharesText}. Paid to Pool Winnings the moment the round settles. ${SMALLER_PRIZES}`}
      </Text>
      <Button
        title={buttonTitleFor(creating.busy, newSquad)}
        disabled={Boolean(newSquad) || categories.loading}
        busy={creating.busy}
        onPress={showPayment}
      />
      {newSquad ? (
        <SquadNotice squadId={newSquad.id} {...noticeFor(newSquad)} onNavigate={onNavigate} />
      ) : (
        <Text style={styles.note}>You will review the details before anything is charged.</Text>
      )}
    </Card>
  );
}

/**
 * Takes the size from the squad and not from the form, since a squad found after a lost reply may
 * differ from what the form held.
 */
function noticeFor({ code, size }: MadeSquad) {
  // The server may send no code. The sentence then has to be complete without one.
  if (!code) return { text: 'Pool created.' };
  return {
    text: 'Pool created. Your invite code is',
    code,
    textAfter: `— share it and the pool starts once ${size} taskers have paid in.`,
  };
}

function buttonTitleFor(busy: boolean, newSquad: MadeSquad | undefined): string {
  // Checked first, so the title follows a running creation before anything else.
  if (busy) return 'Creating...';
  return newSquad ? 'Pool created ✓' : 'Review & create pool →';
}

/**
 * The prize's negative margin takes back 8 of the 12 points below the line above it, leaving a gap
 * of 4.
 */
const styles = StyleSheet.create({
  heading: { ...mintType.h2, marginBottom: 4 },
  text: { ...mintType.body, marginBottom: 12 },
  label: { marginBottom: 6, fontSize: 13, fontWeight: '600', color: colors.text2 },
  prize: { marginTop: -8, fontSize: 28, fontWeight: '800', color: colors.greenVal },
  note: { marginTop: 8, fontSize: 13, textAlign: 'center', color: colors.text3 },
});
