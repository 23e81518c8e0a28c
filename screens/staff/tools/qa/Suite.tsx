/*
 * Loads one test suite with the results recorded earlier, and lets a tester work through its
 * chapters. `Suite` fetches the data and hands it to `Journeys`, which keeps the working copy of
 * the results in its state. Edits change only that copy; a save sends the current result of one
 * step to the server. The filter is held further up and only passes through here.
 */
import { useState } from 'react';
import { api } from '@/api/backend';
import { callWithFiles } from '@/api/files';
import type { Id } from '@/api/methods/route';
import { Async } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { bvAlert } from '@/services/alert';
import { records, text, type Wire } from '@/utils/json';
import { requireReply, requireSuccess } from '@/utils/reply';
import { Chapter } from './Chapter';
import { FilterBadges } from './FilterBadges';
import { type Filter, keyOf, type QaStepResult, resultOf, toResults } from './results';

interface SuiteProps {
  suite: Wire;
  filter: Filter;
  onFilter: (filter: Filter) => void;
  onBack: () => void;
}

/**
 * The chapters are essential: if their call fails or is refused, the whole load fails. The results
 * are only asked for after that.
 */
async function loadSuite(id: Id) {
  const { chapters } = await api.getQaSuiteDetail(id).then(requireReply);
  // Testers can follow the steps even if the earlier results can't be loaded.
  const reply = await api.getQaResults(id).catch(() => undefined);
  // `reply` is undefined if the results couldn't be loaded, so `toResults` must cope with that;
  // the steps then start as pending.
  return { chapters: records(chapters), results: toResults(reply?.results) };
}

export function Suite({ suite, filter, onFilter, onBack }: SuiteProps) {
  const load = useAsync(() => loadSuite(suite.id as Id), [suite.id]);
  // Empty until the load is done, which is why the subtitle waits for `load.data` instead of
  // showing zeros.
  const chapters = load.data?.chapters ?? [];
  const steps = chapters.flatMap((chapter) => records(chapter.steps));
  return (
    <MintPage
      title={text(suite.name)}
      subtitle={load.data && `${chapters.length} journeys · ${steps.length} steps`}
      backLabel="← Back to suites"
      onBack={onBack}
    >
      <Async load={load}>
        {({ results }) => (
          <Journeys
            suite={suite}
            chapters={chapters}
            initialResults={results}
            filter={filter}
            onFilter={onFilter}
          />
        )}
      </Async>
    </MintPage>
  );
}

interface JourneysProps extends Pick<SuiteProps, 'suite' | 'filter' | 'onFilter'> {
  chapters: readonly Wire[];
  initialResults: ReturnType<typeof toResults>;
}

function Journeys({ suite, chapters, initialResults, filter, onFilter }: JourneysProps) {
  // The loaded results are only the starting value. React ignores later values of the prop while
  // this component stays mounted, so they don't replace the tester's edits.
  const [results, setResults] = useState(initialResults);
  // The one open chapter, or undefined if all are closed. Opening another one closes it.
  const [openKey, setOpenKey] = useState<string>();
  // Keyed by step, so that each card shows its own save as busy while others can still be edited
  // or saved.
  const saves = useOptimisticChanges<{ step: Wire; result: QaStepResult }>((_, { step, result }) =>
    saveResult(suite, step, result),
  );
  // Builds on the previous map, so that edits in quick succession don't undo each other. It has to
  // be a new map, because React skips the render if it gets the same object. A step without an
  // entry starts from `PENDING`: marking it as passed stores the status "pass" with empty notes.
  const changeResult = (step: Wire, changes: Partial<QaStepResult>) =>
    setResults((previous) =>
      new Map(previous).set(keyOf(step), { ...resultOf(previous, step), ...changes }),
    );
  return (
    <>
      <FilterBadges
        statuses={chapters
          .flatMap(({ steps }) => records(steps))
          .map((step) => resultOf(results, step).status)}
        filter={filter}
        onFilter={onFilter}
      />
      {chapters.map((chapter) => {
        // `keyOf` reads nothing but the `id`, so it serves for chapters as well as for steps.
        const key = keyOf(chapter);
        return (
          <Chapter
            key={key}
            chapter={chapter}
            results={results}
            filter={filter}
            isOpen={key === openKey}
            onPress={() => setOpenKey(key === openKey ? undefined : key)}
            isSaving={(step) => saves.pendingValueOf(keyOf(step)) !== undefined}
            onChange={changeResult}
            onSave={(step) =>
              void saves.change(keyOf(step), { step, result: resultOf(results, step) })
            }
          />
        );
      })}
    </>
  );
}

/**
 * Sends one result and tells the tester how it went. Errors are handled here and not by the
 * caller, which doesn't wait for the save.
 */
async function saveResult(suite: Wire, step: Wire, result: QaStepResult): Promise<void> {
  const { status, notes, attachment } = result;
  try {
    const params = {
      suite_id: suite.id || 0,
      journey: text(suite.name),
      step_id: step.id,
      step_num: step.id,
      step_text: step.instruction,
      expected: step.expected,
      status,
      notes,
      screenshot_b64: attachment?.data ?? '',
    };
    // Has to stay inside the `try` and before the alert, so that a reply that is a refusal ends in
    // the failure message and not in "Saved".
    requireSuccess(await callWithFiles(`qa-${keyOf(step)}`, '/api/qa/save', params));
    bvAlert('Saved', 'Result recorded.');
  } catch (error) {
    showFailure('Error', error, 'Save failed');
  }
}
