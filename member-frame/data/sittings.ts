import { UnfinishedItems, useUnfinished } from '@/services/unfinishedItems';
import { agentRepository, isExamRunning, timeLeftText } from './agents';

/** An exam that the server was asked to start. Its clock may be running. */
export interface Sitting {
  certificationId: number;
  /** May be empty. */
  name: string;
}

type StoredSitting = Sitting & { at: number };

/** Holds one exam at most. */
const exams = new UnfinishedItems<StoredSitting>('exam');
const SITTING = 'sitting';

/** After this time, a start that isn't in progress never will be. */
const STARTED_MS = 5 * 60_000;

/**
 * Saves the exam that is being started, so that the home page can show it. Pass `undefined` when
 * the exam is over.
 */
export const storeSitting = (exam: Sitting | undefined): Promise<void> =>
  exam ? exams.store(SITTING, { ...exam, at: Date.now() }) : exams.drop(SITTING);

/** Returns the exam that was saved last. */
export const findStoredSitting = (): StoredSitting | undefined => exams.find(SITTING);

export const useStoredSitting = (): Sitting | undefined => useUnfinished(exams, SITTING);

/** Returns the exam that was started on this phone, with the time left, if it is still open. */
export async function readRunningSitting(): Promise<(Sitting & { timeLeft: string }) | undefined> {
  await exams.read();
  const sitting = findStoredSitting();
  if (!sitting) return undefined;
  const { certificationId, name, at } = sitting;
  const exam = await agentRepository.examInfo(certificationId);
  if (isExamRunning(exam))
    return { certificationId, name: exam.name || name, timeLeft: timeLeftText(exam) };
  if (Date.now() - at > STARTED_MS) void storeSitting(undefined);
  return undefined;
}
