import { StyleSheet, Text } from 'react-native';
import { Button, Card, Section } from '../../../member-frame/kit';
import { useTyped } from '../../../member-frame/kit/forms/useTyped';
import { StatsGrid } from '../../../member-frame/kit/older/hub';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';
import { money } from '../crash/look';
import { PillSelector } from './pieces';

const numbered = (values: readonly number[]) =>
  values.map((value) => ({ value, label: String(value) }));

const ENTRIES = [1, 2, 5, 10].map((value) => ({ value, label: money(value) }));
const FIELDS = numbered([8, 16, 32, 64]);
const ROUNDS = numbered([2, 3, 4]);

/** Works out what a cup of the member's own would pay. */
export function HostCup({ onCreate }: { onCreate: () => void }) {
  const [{ entry, field, rounds }, setChosen] = useTyped(
    () => ({ entry: 2, field: 16, rounds: 4 }),
    true,
    'cup',
  );
  const choose = (name: string) => (value: number) =>
    setChosen((chosen) => ({ ...chosen, [name]: value }));
  const gross = entry * field;
  const pool = gross * 0.8;
  return (
    <Section cards title="Host a tournament">
      <Card>
        <Text style={styles.text}>
          Run your own cup for up to 64 taskers. You set the entry and the number of rounds; Brivano
          builds the question set, holds the entries in escrow and pays the prize table out
          automatically when the last round closes.
        </Text>
        <PillSelector
          label="Entry per tasker"
          options={ENTRIES}
          value={entry}
          onChange={choose('entry')}
        />
        <PillSelector
          label="Field size"
          options={FIELDS}
          value={field}
          onChange={choose('field')}
        />
        <PillSelector label="Rounds" options={ROUNDS} value={rounds} onChange={choose('rounds')} />
        <StatsGrid
          stats={[
            { label: 'Prize pool', value: money(pool), note: 'paid across the top three' },
            { label: 'Field', value: field, note: `entries at ${money(entry)}` },
            { label: 'Rounds', value: rounds, note: '10 questions each' },
            {
              label: 'Winner takes',
              value: money(pool * 0.5),
              note: '50% of the pool',
              color: colors.greenVal,
            },
          ]}
        />
        <Button title="Create cup" onPress={onCreate} />
        <Text style={styles.note}>
          {`Brivano keeps 20% of ${money(gross)} to run the cup. You pay nothing to host.`}
        </Text>
      </Card>
    </Section>
  );
}

const styles = StyleSheet.create({
  text: { marginBottom: space.md, fontSize: 14, lineHeight: 20, color: colors.text2 },
  note: { marginTop: 10, fontSize: 13, lineHeight: 18, color: colors.text2 },
});
