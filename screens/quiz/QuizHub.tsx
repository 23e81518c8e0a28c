import { useState } from 'react';
import { readPowerups } from '@/member-frame/data/powerups';
import { readQuizCategories } from '@/member-frame/data/quizEconomy';
import { useFormDraft } from '@/member-frame/kit/forms/useFormDraft';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import type { Wire } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Browser } from './hub/Browser';
import {
  findCategory,
  type HubCategory,
  NO_FILTERS,
  paidTiers,
  toHubCategories,
} from './hub/categories';
import { Entry } from './hub/Entry';
import { Outcome } from './hub/Outcome';
import { type EndedRound, Play } from './hub/Play';

interface QuizHubProps extends Pick<ScreenProps, 'onNavigate' | 'onBalanceChange'> {
  /** A category's code or part of its name. The hub then opens that category. */
  initialCategory: string;
}

const BUILT_IN_CATEGORIES = toHubCategories([]);

/** How far the member has come on this page. */
interface Stage {
  /** The category to open as soon as the server has sent it. */
  query: string;
  opened: HubCategory | undefined;
  round: { startReply: Wire; fee: number } | undefined;
  endedRound: EndedRound | undefined;
}

const NEW_STAGE: Stage = { query: '', opened: undefined, round: undefined, endedRound: undefined };

/** Leads from the categories through a paid or free round to its result. */
export default function QuizHubScreen(props: QuizHubProps) {
  const { initialCategory, onNavigate, onBalanceChange } = props;
  const serverCategories = useAsync(readQuizCategories, []);
  // Never reloaded automatically: after a lost reply, the change in the stock shows whether a
  // power-up was used.
  const inventory = useAsync(readPowerups, [], { neverAgain: true });
  const [powerups, changePowerups] = useLocalCopy(inventory.data);
  const [filters, setFilters] = useState(NO_FILTERS);
  /** The list keeps its own scroll position, so that a round starts at the top. */
  const [listStep] = useState({});
  // A notification can lead the player away from a paid round. It is still here when they come
  // back.
  const [{ query, opened: openedCategory, round, endedRound }, setStage] = useFormDraft<Stage>(
    'stage',
    () => {
      const builtIn = BUILT_IN_CATEGORIES.find(({ code }) => code === initialCategory);
      return { ...NEW_STAGE, query: builtIn ? '' : initialCategory, opened: builtIn };
    },
  );
  const [fee, setFee] = useState(0);

  const categories = toHubCategories(serverCategories.data ?? []);
  if (query && serverCategories.data) {
    setStage({ query: '', opened: openedCategory ?? findCategory(categories, query) });
  }
  // The server's version replaces the built-in one as soon as it is loaded.
  const category =
    openedCategory &&
    (categories.find(({ code }) => code === openedCategory.code) ?? openedCategory);

  function openCategory(selected: HubCategory, offeredFee?: number) {
    if (offeredFee !== undefined) setFee(offeredFee);
    setStage({ opened: selected });
  }
  const backToCategories = () => setStage(NEW_STAGE);

  if (!category) {
    return (
      <HistoryStep value={listStep}>
        <Browser
          categories={categories}
          filters={filters}
          onFilter={setFilters}
          onOpen={openCategory}
          onNavigate={onNavigate}
        />
      </HistoryStep>
    );
  }
  if (!round) {
    const tiers = paidTiers(category);
    return (
      <Entry
        category={category}
        fee={tiers.includes(fee) ? fee : (tiers[0] ?? 0)}
        onChoose={setFee}
        onStart={(newRound, paidFee) => setStage({ round: { startReply: newRound, fee: paidFee } })}
        onBack={backToCategories}
        onNavigate={onNavigate}
        onBalanceChange={onBalanceChange}
      />
    );
  }
  if (!endedRound) {
    return (
      <Play
        {...round}
        categoryName={category.name}
        powerups={powerups ?? []}
        onUsed={(code) =>
          changePowerups((stock) =>
            stock?.map((one) => (one.code === code ? { ...one, quantity: one.quantity - 1 } : one)),
          )
        }
        onEnd={(outcome) => setStage({ endedRound: outcome })}
      />
    );
  }
  return (
    <Outcome
      endedRound={endedRound}
      categoryName={category.name}
      fee={round.fee}
      onDone={backToCategories}
      onNavigate={onNavigate}
      onBalanceChange={onBalanceChange}
    />
  );
}
