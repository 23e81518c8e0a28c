/*
 * Serves the manual test suites to staff and records what each tester found. The scripts are
 * numbered once at load; the marks live in the operator's part of the world's state, and
 * screenshots or videos lie as files in the world's folder, named by the mark. Saving first checks
 * suite, step and status, then writes the file, then replaces the tester's earlier mark for that
 * step, so a refused call changes nothing.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { choiceParam, idParam, textParam } from '@/local-server/kernel/params';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import { newToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { base64Size } from '@/utils/base64';
import { SUITES } from './steps';

const STATUSES = ['pass', 'fail', 'skip'] as const;
const MAX_BYTES = 20 * 1024 * 1024;

/**
 * There is at most one mark for a user, suite and step; the save route keeps it so by taking out
 * the earlier one.
 */
export interface Mark {
  userId: number;
  suiteId: number;
  stepId: number;
  status: (typeof STATUSES)[number];
  notes: string;
  /** The name of the screenshot or video in the folder of files, or an empty text. */
  file: string;
}

/**
 * Step ids contain the suite and the chapter: suite 3, chapter 1, step 2 gives 30102.
 */
const suites = SUITES.map(({ chapters, ...suite }, index) => ({
  id: index + 1,
  ...suite,
  chapters: chapters.map(({ name, steps }, chapterIndex) => ({
    id: (index + 1) * 100 + chapterIndex + 1,
    name,
    steps: steps.map(([instruction, expected, critical], stepIndex) => ({
      id: (index + 1) * 10_000 + (chapterIndex + 1) * 100 + stepIndex + 1,
      instruction,
      expected,
      is_critical: critical === 'critical',
    })),
  })),
}));

/**
 * Throws instead of returning nothing, so the routes can take the suite apart at once. An id that
 * isn't a number becomes NaN in the path route, equals no id and is refused too.
 */
function suiteById(id: number) {
  const suite = suites.find((one) => one.id === id);
  if (!suite) throw new Refusal('We could not find that suite.');
  return suite;
}

/**
 * Returns the new file's name, or an empty text when no file was sent. The size is checked before
 * decoding, so a file that is too large is neither decoded nor written.
 */
function saveFile(world: World, base64: unknown): string {
  if (typeof base64 !== 'string' || !base64) return '';
  if (base64Size(base64) > MAX_BYTES) throw new Refusal('That file is too large.');
  const name = `${newToken()}.attachment`;
  // Mode 0o600 lets just the user account that runs the server read and write the file.
  writeFileSync(join(world.folder, name), Buffer.from(base64, 'base64'), { mode: 0o600 });
  return name;
}

export const suiteRoutes: RpcRoutes = {
  '/api/qa/suites': staff(() => ({
    success: true,
    suites: suites.map(({ chapters, ...suite }) => ({ ...suite, chapter_count: chapters.length })),
  })),

  '/api/qa/suite/:id': staff(({ pathParams }) => {
    const { chapters } = suiteById(Number(pathParams.id));
    return { success: true, chapters };
  }),

  '/api/qa/load-results': staff(({ world, caller }, params) => {
    const { id } = suiteById(idParam(params, 'suite_id'));
    const results = world.state.operator.marks
      .filter(({ userId, suiteId }) => userId === caller.id && suiteId === id)
      .map(({ stepId, status, notes }) => ({ step_id: stepId, status, notes }));
    return { success: true, results };
  }),

  '/api/qa/save': staff(({ world, caller }, params) => {
    const { id: suiteId, chapters } = suiteById(idParam(params, 'suite_id'));
    const stepId = idParam(params, 'step_id');
    const status = choiceParam(params, 'status', STATUSES);
    const notes = textParam(params, 'notes');
    if (!chapters.some(({ steps }) => steps.some(({ id }) => id === stepId))) {
      throw new Refusal('We could not find that step.');
    }
    const { operator } = world.state;
    const earlierMark = operator.marks.find(
      (mark) => mark.userId === caller.id && mark.suiteId === suiteId && mark.stepId === stepId,
    );
    const file = saveFile(world, params.screenshot_b64);
    // A page that was opened again doesn't have the file and saves without it, so the old file is
    // kept.
    if (file && earlierMark?.file) rmSync(join(world.folder, earlierMark.file), { force: true });
    const mark = { userId: caller.id, suiteId, stepId, status, notes };
    operator.marks = [
      ...operator.marks.filter((one) => one !== earlierMark),
      { ...mark, file: file || earlierMark?.file || '' },
    ];
    return { success: true };
  }),
};
