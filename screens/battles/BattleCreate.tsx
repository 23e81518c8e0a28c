/*
 * Lets a member pick a quiz category and a stake, and sends both to the server as a new battle.
 * The choices live in component state, and the button passes them through `create` to the action
 * runner, which calls `createBattle`. For a request whose reply was lost, the runner gets a way to
 * find the battle among the member's own battles. An alert then shows the share code or a waiting
 * text, and its OK button leads on to the battles.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { api } from '@/api/backend';
import { type Battle, readBattles, STAKE_WARNING, WAGERS } from '@/member-frame/data/battles';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { Button, Chip, LoadingState, Section } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { Notice } from '@/member-frame/kit/Notice';
import { offerTopUpIfShort } from '@/member-frame/kit/payment/offerTopUp';
import { useAction } from '@/member-frame/kit/useAction';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { mintType } from '@/theme/colors';
import { useMoney } from '@/utils/currency';
import { text } from '@/utils/json';
import { requireSuccess } from '@/utils/reply';
import type { ScreenProps } from '@/utils/routes';

type Props = Pick<ScreenProps, 'onNavigate' | 'onForward' | 'onBack'>;

/** Creates a battle that another member can accept. */
export default function BattleCreateScreen({ onNavigate, onForward, onBack }: Props) {
  const { fmtWalletUSD } = useMoney();
  const categories = useAsync(readQuizCategories, []);
  const [categoryId, setCategoryId] = useState<number>();
  // Zero is the free battle, so a category is the one choice that a member has to make before
  // creating.
  const [wager, setWager] = useState(0);
  const [isCategoryMissing, setCategoryMissing] = useState(false);
  const creating = useAction(createBattle, {
    failure: 'Failed to create battle',
    // The stake comes from the arguments of the failed run, not from `wager`, which may have
    // changed since the button was pressed.
    onFailure: (error, [battle]) => offerTopUpIfShort(error, battle.wager, onNavigate),
    once: {
      name: 'battle',
      describe: ({ wager: stake }) => [
        stake ? `your ${fmtWalletUSD(stake)} battle` : 'your battle',
        'created',
      ],
      list: readOwnBattles,
      // A new entry counts as this battle if the member sent it and the stakes are equal; the
      // category isn't compared. The empty string means "found, but without a share code", which
      // differs from undefined for "not found".
      match: (newEntries, battle) =>
        newEntries.some(({ isSent, wager: stake }) => isSent && stake === battle.wager)
          ? ''
          : undefined,
    },
    // An empty code is falsy, so the alert falls back to the waiting text.
    onDone: (code) =>
      bvAlert('Battle Created!', code ? `Share code: ${code}` : 'Waiting for opponent...', [
        { text: 'OK', onPress: () => onForward('battles') },
      ]),
  });
  // Both chip groups go through here, so that a message about the earlier choice disappears as
  // soon as the member changes something. The comma in `<T,>` keeps the TSX parser from reading
  // the type parameter as a tag.
  const choose = <T,>(set: (value: T) => void, value: T) => {
    set(value);
    setCategoryMissing(false);
    creating.clear();
  };
  // Until a chip is pressed, `categoryId` is undefined; then nothing is sent and the notice asks
  // for a category.
  const create = () => {
    if (categoryId) void creating.run({ category: categoryId, wager });
    else setCategoryMissing(true);
  };
  // The missing category goes before a failure of an earlier attempt, because it is what stopped
  // the latest press.
  const problem = isCategoryMissing ? 'Select a category' : creating.problem;
  return (
    <MintPage
      title="Create Battle"
      subtitle="Pick a category and set your wager"
      onBack={onBack}
      backLabel="‹ Back"
      footer={
        !categories.loading && (
          <>
            {problem && <Notice tone="red" text={problem} />}
            <Button
              title={wager === 0 ? 'Create Free Battle' : `Create Battle — ${fmtWalletUSD(wager)}`}
              busy={creating.busy}
              onPress={create}
            />
          </>
        )
      }
    >
      {categories.loading ? (
        <LoadingState />
      ) : (
        <>
          <Section title="Category">
            <View style={styles.pills}>
              {categories.data?.map(({ id, name }) => (
                <Chip
                  key={id}
                  label={name}
                  selected={id === categoryId}
                  onPress={() => choose(setCategoryId, id)}
                />
              ))}
            </View>
            {categories.error && (
              <Notice tone="red" text="Could not load categories">
                <Button title="Retry" variant="secondary" onPress={categories.reload} />
              </Notice>
            )}
          </Section>
          <Section title="Entry Fee (USD)">
            <View style={styles.pills}>
              {WAGERS.map((fee) => (
                <Chip
                  key={fee}
                  label={fee === 0 ? 'Free' : String(fee)}
                  selected={fee === wager}
                  onPress={() => choose(setWager, fee)}
                />
              ))}
            </View>
            {wager > 0 && (
              <Text style={styles.terms}>
                {`You pay ${fmtWalletUSD(wager)} from My Deposits as soon as someone accepts. ${STAKE_WARNING}`}
              </Text>
            )}
          </Section>
        </>
      )}
    </MintPage>
  );
}

async function createBattle(battle: { category: number; wager: number }): Promise<string> {
  const reply = await api.createBattle(battle.category, battle.wager);
  return text(requireSuccess(reply, 'Could not create battle').battle_code);
}

/**
 * Completed battles are included because a new battle may be accepted and finished before it is
 * looked for. Received challenges are left out, as the member didn't create them.
 */
async function readOwnBattles(): Promise<Battle[]> {
  const { active, completed } = await readBattles();
  return [...active, ...completed];
}

const styles = StyleSheet.create({
  pills: { flexDirection: 'row', flexWrap: 'wrap' },
  terms: mintType.body,
});
