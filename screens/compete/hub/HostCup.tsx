/*
 * Works out what a cup would pay as the member picks an entry fee and a field size, then hands
 * both values to the caller when the button is pressed. Each pick changes one field of a draft,
 * and the fees, the pool and the winner's share are computed again from that draft on each render,
 * so they can't drift apart. The figures assume a full field.
 */
import { StyleSheet, Text } from 'react-native';
import { CUP_FEES, CUP_SIZES, cupFeeText } from '@/member-frame/data/tournaments';
import { Button, Card, Section } from '@/member-frame/kit';
import { PillSelector } from '@/member-frame/kit/forms/PillSelector';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { StatsGrid } from '@/member-frame/kit/mint/hub';
import { formatMoney } from '@/screens/compete/crash/look';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { potFromFees, splitPot } from '@/utils/prizes';

/**
 * The numeric fee doubles as the option's key, so the selector hands back a number that goes into
 * the draft without parsing.
 */
const FEES = CUP_FEES.map((value) => ({ key: value, label: cupFeeText(value) }));
const SIZES = CUP_SIZES.map((value) => ({ key: value, label: String(value) }));

/** Shows what a cup would pay, and opens the page that creates it. */
export function HostCup({ onCreate }: { onCreate: (cup: { fee: number; size: number }) => void }) {
  const [cup, changeCup] = useFormDraft('cup', () => ({ fee: 0, size: 16 }));
  const { fee, size } = cup;
  // Builds one handler per field: setField('size') returns a function that turns 32 into { size:
  // 32 }. The name is a plain string, so it must be spelled as in the draft. The other field isn't
  // passed along, so changeCup has to keep it.
  const setField = (name: string) => (value: number) => changeCup({ [name]: value });
  // With a fee of 1 and 16 places this is 16. It is the amount before the cut, which is why the
  // closing note takes its 20% from this and not from the prize pool.
  const totalFees = fee * size;
  // The "20%" and "50% of the pool" in the texts are typed by hand, so they must change together
  // with the helpers that compute the pool and its split.
  const prizePool = potFromFees(totalFees);
  return (
    <Section cards title="Host a tournament">
      <Card>
        <Text style={styles.text}>
          Run your own cup for up to 64 taskers. You set the entry and the number of places; Brivano
          builds the question set, holds the entries in escrow and pays the prize table out
          automatically when the last round closes.
        </Text>
        <PillSelector
          label="Entry per tasker"
          options={FEES}
          value={fee}
          onChange={setField('fee')}
        />
        <PillSelector label="Field size" options={SIZES} value={size} onChange={setField('size')} />
        <StatsGrid
          stats={[
            {
              label: 'Prize pool',
              value: formatMoney(prizePool),
              note: 'for the top three, if all places are taken',
            },
            { label: 'Field', value: size, note: `entries at ${formatMoney(fee)}` },
            {
              label: 'Winner takes',
              value: formatMoney(splitPot(prizePool)[0] ?? 0),
              note: '50% of the pool',
              color: colors.greenVal,
            },
          ]}
        />
        <Button title="Create cup" onPress={() => onCreate(cup)} />
        <Text style={styles.note}>
          {fee > 0
            ? `Brivano keeps 20% of ${formatMoney(totalFees)} to run the cup. You pay your own entry.`
            : 'A free cup costs nothing and has no prizes.'}
        </Text>
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  text: { ...mintType.body, marginBottom: space.md },
  note: { ...mintType.small, marginTop: 10 },
});
