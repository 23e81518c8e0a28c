/*
 * Collects the settings of a new tournament in one form and sends them, after a confirmation if
 * there is an entry fee. The chips work with string keys, so fee and size are converted to strings
 * for display and back to numbers on a change. The button calls `create`, which leads to the
 * form's `submit` and from there to `send`. If the reply is lost, the `once` settings look for the
 * tournament by name in the member's list.
 */
import { StyleSheet, Text, View } from 'react-native';
import { QuizCategoryChips } from '@/member-frame/cards/QuizCategoryChips';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import {
  CUP_FEES,
  CUP_SIZES,
  createTournament,
  cupFeeText,
  readBookedTournaments,
} from '@/member-frame/data/tournaments';
import { Button, Card, Row } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { Field } from '@/member-frame/kit/forms/Field';
import { useForm } from '@/member-frame/kit/forms/useForm';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { askToCreate } from '@/member-frame/kit/payment/askToCreate';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { bvAlert } from '@/services/alert';
import { colors } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { number } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import type { ScreenProps } from '@/utils/routes';

/**
 * The key is what the form stores or converts, and the label is what members see.
 */
type Options = readonly { key: string; label: string }[];

/**
 * A fee of 100 gets the key '100', which `Number(key)` turns back into 100 when the chip is
 * chosen.
 */
const FEES: Options = CUP_FEES.map((fee) => ({ key: `${fee}`, label: cupFeeText(fee) }));
const SIZES: Options = CUP_SIZES.map((size) => ({ key: `${size}`, label: `${size}` }));
const LEVELS: Options = [
  { key: 'mixed', label: 'Mixed' },
  { key: 'easy', label: 'Easy' },
  { key: 'medium', label: 'Medium' },
  { key: 'hard', label: 'Hard' },
];
/**
 * The summary card at the bottom also looks up its label here, so a format missing from this list
 * would show as an empty value.
 */
const FORMATS: Options = [
  { key: 'single_elim', label: 'Single Elimination' },
  { key: 'round_robin', label: 'Round Robin' },
];

/**
 * A `categoryId` of 0 means that nothing has been chosen yet. Fee and size are missing because
 * they start from the route's params.
 */
const EMPTY_FORM = { name: '', categoryId: 0, difficulty: 'mixed', format: 'single_elim' };

/**
 * Gives a message for a bad field and false for a good one. A name of spaces counts as empty.
 */
const validate = ({ name }: { name: string }) => ({
  name: !name.trim() && 'Tournament name is required',
});

type Props = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack' | 'params'>;

/** Creates a tournament and enters its creator as the first player. */
export default function CreateTournamentScreen(props: Props) {
  const { params, onNavigate, onForward, onBack } = props;
  // Used twice: the chips show these categories, and `send` falls back on the first of them.
  const categories = useAsync(readQuizCategories, []);
  const form = useForm({
    name: 'tournament',
    initial: { ...EMPTY_FORM, fee: number(params.fee), size: number(params.size, 16) },
    check: validate,
    // A request without a reply is recognised by its texts, and earlier versions didn't trim them.
    keepsSpaces: true,
    send: async (values) => {
      // Without a choice the id is 0, so the first loaded category is taken. If the list is empty
      // or hasn't loaded, the error below stops the request before it is sent.
      const categoryId = values.categoryId || categories.data?.[0]?.id;
      if (!categoryId) throw new Error('Select a category');
      // Only the request gets the trimmed name. The form's own values keep their spaces, so every
      // comparison with them has to trim as well.
      return createTournament({ ...values, categoryId, name: values.name.trim() });
    },
    failure: 'Failed to create tournament',
    // The second argument holds what was asked for, so the fee is the one of the failed request,
    // even if the member has since picked another.
    onFailure: (error, [tournament]) => offerTopUpIfShort(error, tournament.fee, onNavigate),
    once: {
      name: 'tournament',
      describe: ({ name }) => [`the tournament “${name.trim()}”`, 'created'],
      list: readBookedTournaments,
      // The empty string means found and undefined means not found, so the two must not be merged
      // into one falsy result. With ' Cup ' in the form, an entry named 'Cup' matches.
      match: (newEntries, { name }) =>
        newEntries.some((one) => one.name === name.trim()) ? '' : undefined,
      // The server may not have entered the creator. Their list then lacks the tournament.
      mayMiss: true,
    },
    // An empty message is replaced by the default text. The member leaves the page only by
    // pressing OK.
    onDone: (message) =>
      bvAlert('Tournament Created!', message || 'Registration is now open.', [
        { text: 'OK', onPress: () => onForward('tournament') },
      ]),
  });
  const { fee, difficulty, format, size, categoryId } = form.values;
  // A free cup is submitted at once. With a fee, the form is checked first, so that nobody is
  // asked to pay for a form that can't be sent: with a blank name and a fee of 100, the problem
  // appears and the question doesn't. `form.submit` is handed over as the action to run after
  // consent.
  const create = () => {
    if (fee === 0) form.submit();
    else if (!form.showProblems(validate(form.values)))
      askToCreate('cup', fee, form.submit, 'Members can’t join a cup in the app yet.');
  };
  return (
    <MintPage
      title="Create Tournament"
      onBack={onBack}
      scrollRef={form.scrollRef}
      footer={
        <>
          {form.problem && (
            <LiveRegionText urgent style={styles.problem}>
              {form.problem}
            </LiveRegionText>
          )}
          <Button title="Create Tournament" busy={form.busy} onPress={create} />
        </>
      }
    >
      <Field
        label="Tournament Name"
        required
        placeholder="e.g. Weekend Quiz Championship"
        maxLength={MAX_LENGTHS.name}
        {...form.text('name')}
      />
      <Text style={[styles.label, styles.apart]}>Category</Text>
      <QuizCategoryChips
        categories={categories}
        value={categoryId}
        onChange={(id) => form.change({ categoryId: id })}
      />
      <Choice
        label="Entry Fee"
        value={`${fee}`}
        options={FEES}
        onChange={(key) => form.change({ fee: Number(key) })}
      />
      <Choice
        label="Difficulty"
        value={difficulty}
        options={LEVELS}
        onChange={(key) => form.change({ difficulty: key })}
      />
      <Choice
        label="Format"
        value={format}
        options={FORMATS}
        onChange={(key) => form.change({ format: key })}
      />
      <Choice
        label="Max Players"
        value={`${size}`}
        options={SIZES}
        onChange={(key) => form.change({ size: Number(key) })}
      />
      <Card>
        <Line label="Entry" value={cupFeeText(fee)} />
        <Line label="Players" value={`Up to ${size}`} />
        <Line label="Format" value={FORMATS.find(({ key }) => key === format)?.label ?? ''} />
        <Line label="Registration" value="Opens immediately (3 days)" isGood />
      </Card>
    </MintPage>
  );
}

/**
 * All fields except `label` are passed on to `Chips` unchanged, so their names have to match its
 * props.
 */
interface ChoiceProps {
  label: string;
  value: string;
  options: Options;
  onChange: (key: string) => void;
}

/**
 * The label is given twice: as visible text, and on the surrounding view to name the group for
 * screen readers.
 */
function Choice({ label, ...chips }: ChoiceProps) {
  return (
    <View aria-label={label}>
      <Text style={styles.label}>{label}</Text>
      <Chips {...chips} />
    </View>
  );
}

/**
 * Without `isGood` the style list contains undefined, which React Native ignores, so the value
 * keeps its normal color.
 */
function Line({ label, value, isGood }: { label: string; value: string; isGood?: boolean }) {
  return (
    <Row style={styles.line}>
      <Text style={styles.name}>{label}</Text>
      <Text style={[styles.value, isGood && styles.good]}>{value}</Text>
    </Row>
  );
}

/**
 * `flexShrink` on the value lets a long text wrap within the row instead of running past its edge.
 */
const styles = StyleSheet.create({
  label: { marginTop: 4, marginBottom: 8, fontSize: 14, fontWeight: '600', color: colors.text2 },
  apart: { marginTop: space.md },
  line: { justifyContent: 'space-between', gap: space.md, minHeight: 30 },
  name: { fontSize: 14, color: colors.text2 },
  value: {
    flexShrink: 1,
    fontSize: 14,
    fontWeight: '700',
    textAlign: 'right',
    color: colors.text1,
  },
  good: { color: colors.greenVal },
  problem: { marginBottom: 10, fontSize: 14, lineHeight: 20, color: colors.red },
});
