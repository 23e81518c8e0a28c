import { UnfinishedItems, useUnfinished } from '../../services/unfinishedItems';
import { agentRepository, isRunning, timeLeft } from './agents';

/** An exam that the server was asked to start. Its clock may be running. */
export interface Sitting {
  certificationId: number;
  /** May be empty. */
  name: string;
}

type Noted = Sitting & { at: number };

/** Holds one exam at most. */
const exams = new UnfinishedItems<Noted>('exam');
const SITTING = 'sitting';

/** After this time, a start that isn't in progress never will be. */
const STARTED_MS = 5 * 60_000;

/**
 * Saves the exam that is being started, so that the home page can show it. Pass `undefined` when
 * the exam is over.
 */
export const noteSitting = (exam: Sitting | undefined): Promise<void> =>
  exam ? exams.hold(SITTING, { ...exam, at: Date.now() }) : exams.drop(SITTING);

/** Returns the exam that was saved last. */
export const notedSitting = (): Noted | undefined => exams.find(SITTING);

export const useNotedSitting = (): Sitting | undefined => useUnfinished(exams, SITTING);

/** Returns the exam that was started on this phone, with the time left, if it is still open. */
export async function runningSitting(): Promise<(Sitting & { left: string }) | undefined> {
  await exams.read();
  const noted = notedSitting();
  if (!noted) return undefined;
  const { certificationId, name, at } = noted;
  const exam = await agentRepository.examInfo(certificationId);
  if (isRunning(exam)) return { certificationId, name: exam.name || name, left: timeLeft(exam) };
  if (Date.now() - at > STARTED_MS) void noteSitting(undefined);
  return undefined;
}
