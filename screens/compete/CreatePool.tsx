/*
 * Lets the member set up a squad pool and pay for it. The choices live in a form draft, and each
 * change to them also clears earlier problems. The button settles on a category, asks the member
 * to confirm the fee, and only then runs the creation. Once the squad exists, it is kept in state
 * and its own view replaces the form for the rest of the visit.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { QuizCategoryChips } from '@/member-frame/cards/QuizCategoryChips';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { type MadeSquad, useSquadCreation } from '@/member-frame/data/squads';
import { Button, Card, Row, Section } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { askToCreate } from '@/member-frame/kit/payment/askToCreate';
import { useAsync } from '@/member-frame/kit/useAsync';
import { LiveRegionText } from '@/platform/LiveRegion';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { potFromFees } from '@/utils/prizes';
import type { ScreenProps } from '@/utils/routes';
import { NewSquad } from './squad/NewSquad';

/** What each player pays, in US dollars. */
const TIERS = [
  { fee: 20, name: 'Beginner', rim: colors.blueVal, ink: colors.blueVal },
  { fee: 50, name: 'Standard', rim: colors.green, ink: colors.greenVal },
  { fee: 100, name: 'Mid', rim: colors.gold, ink: colors.goldVal },
  { fee: 150, name: 'Pro', rim: colors.orange, ink: colors.orange },
  { fee: 200, name: 'Mega', rim: colors.red, ink: colors.red },
];

/**
 * Chips works with text keys, so each size becomes a string here and is turned back into a number
 * when chosen.
 */
const SIZES = [3, 4, 5, 6, 8, 10].map((size) => ({ key: `${size}`, label: `${size}` }));

/** Creates a squad pool with the category, fee and size that the member chooses. */
export default function CreatePoolScreen({
  onNavigate: go,
  onForward,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>) {
  // Feeds the category chips and also supplies the default category when the member hasn't picked
  // one.
  const categories = useAsync(readQuizCategories, []);
  // A categoryId of 0 means that nothing has been picked yet, so 0 can't be used for a real
  // category. The fee and the size start on values that are in TIERS and SIZES, which makes one
  // option of each appear chosen.
  const [terms, setTerms] = useFormDraft('squad', () => ({ categoryId: 0, fee: 50, size: 3 }));
  const [isCategoryMissing, setCategoryMissing] = useState(false);
  // Set by onDone. From then on the form isn't rendered any more, so the same form can't be
  // submitted a second time.
  const [newSquad, setNewSquad] = useState<MadeSquad>();
  const creating = useSquadCreation({
    failure: 'Failed to create pool',
    go,
    awayButton: {
      title: 'Invite friends',
      // Leads to the new squad's invitations when the member has moved on to another page. It uses
      // the id and the code of the squad that was made.
      openPage: ({ id, code }) => go('squad-pool-invite', { squadId: id, code }),
    },
    onDone: setNewSquad,
  });
  // Must stay below the hooks, because React needs the same hooks to run on each render, also
  // after the squad has arrived.
  if (newSquad) return <NewSquad squad={newSquad} onForward={onForward} />;

  // The summary is computed from these two. A fee of 50 and a size of 3 show a total pot of $ 150.
  // What the top three share comes from potFromFees(150), rounded to whole dollars.
  const { fee, size } = terms;
  // Takes only the fields that change. Any new choice also removes the message about the old ones,
  // so a stale error doesn't stand next to corrected terms.
  const changeTerms = (changes: Partial<typeof terms>) => {
    setTerms(changes);
    setCategoryMissing(false);
    creating.clear();
  };
  // Only the fee of one player is put to the member for confirmation, not the whole pot, since the
  // others pay their own share.
  const createPool = () => {
    // Without a choice, the first loaded category is used. The result is undefined while the list
    // is loading, after it failed, or if it is empty, and then the message appears instead of the
    // payment question.
    const categoryId = terms.categoryId || categories.data?.[0]?.id;
    setCategoryMissing(!categoryId);
    // The creation runs from the callback, so nothing is sent until askToCreate calls it.
    if (categoryId) askToCreate('squad pool', fee, () => creating.run({ fee, size, categoryId }));
  };
  // The missing category comes first, because it is found before anything is sent.
  const problem = isCategoryMissing ? 'Select a category' : creating.problem;
  return (
    <MintPage
      title="Create Pool"
      onBack={onBack}
      footer={
        <>
          {problem && (
            <LiveRegionText urgent style={styles.problem}>
              {problem}
            </LiveRegionText>
          )}
          <Button title="Create Pool" busy={creating.busy} onPress={createPool} />
        </>
      }
    >
      <Section title="Category" cards>
        <QuizCategoryChips
          categories={categories}
          value={terms.categoryId}
          onChange={(categoryId) => changeTerms({ categoryId })}
        />
      </Section>
      <Section title="Entry Fee (Tier)">
        <View role="radiogroup" aria-label="Entry Fee (Tier)" style={styles.tiers}>
          {TIERS.map((tier) => {
            // The fee identifies the tier, here and as the key, so two tiers can't share a fee.
            const isChosen = tier.fee === fee;
            return (
              <Pressable
                key={tier.fee}
                role="radio"
                aria-checked={isChosen}
                aria-label={`$ ${tier.fee}, ${tier.name}`}
                onPress={() => changeTerms({ fee: tier.fee })}
                style={[styles.tier, isChosen && { borderWidth: 2, borderColor: tier.rim }]}
              >
                <Text style={[styles.fee, isChosen && { color: tier.ink }]}>{`$ ${tier.fee}`}</Text>
                <Text style={styles.soft}>{tier.name}</Text>
              </Pressable>
            );
          })}
        </View>
      </Section>
      <Section title="Squad Size" cards>
        <Chips
          value={`${size}`}
          options={SIZES}
          onChange={(key) => changeTerms({ size: Number(key) })}
        />
      </Section>
      <Card>
        <Line label="Entry Fee" value={`$ ${fee} per player`} />
        <Line label="Squad Size" value={`${size} players`} />
        <Row style={[styles.line, styles.total]}>
          <Text style={styles.soft}>Total Pot</Text>
          <Text style={styles.pot}>{`$ ${fee * size}`}</Text>
        </Row>
        <Text style={styles.soft}>
          {`The top three share $ ${Math.round(potFromFees(fee * size))} of it.`}
        </Text>
      </Card>
    </MintPage>
  );
}

function Line({ label, value }: { label: string; value: string }) {
  return (
    <Row style={styles.line}>
      <Text style={styles.soft}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </Row>
  );
}

const styles = StyleSheet.create({
  tiers: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  tier: {
    flexGrow: 1,
    flexBasis: 92,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 64,
    padding: space.sm,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.md,
    backgroundColor: colors.bg1,
  },
  fee: mintType.h2,
  soft: { fontSize: 14, color: colors.text2 },
  line: { justifyContent: 'space-between', gap: space.md, minHeight: 32 },
  value: { flexShrink: 1, fontSize: 14, fontWeight: '700', color: colors.text1 },
  total: { marginTop: 6, paddingTop: 6, borderTopWidth: 1, borderTopColor: colors.border },
  pot: { fontSize: 22, fontWeight: '800', color: colors.greenVal },
  problem: { marginBottom: 10, fontSize: 14, lineHeight: 20, color: colors.red },
});
