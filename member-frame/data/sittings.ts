import { Holding, useHeld } from '../../services/holding';
import { agentRepository, isRunning, timeLeft } from './agents';

/** An exam whose clock runs since the server was asked to start it. */
export interface Sitting {
  certificationId: number;
  /** May be empty. */
  name: string;
}

type Noted = Sitting & { at: number };

/** One at a time. */
const exams = new Holding<Noted>('exam');
const SITTING = 'sitting';

/** By then the server has done what it was asked, or never will. */
const STARTED_MS = 5 * 60_000;

/** Notes what is being started, so that it can't be overlooked; `undefined` once it is over. */
export const noteSitting = (exam: Sitting | undefined): Promise<void> =>
  exam ? exams.hold(SITTING, { ...exam, at: Date.now() }) : exams.drop(SITTING);

/** What was noted last. */
export const notedSitting = (): Noted | undefined => exams.find(SITTING);

export const useNotedSitting = (): Sitting | undefined => useHeld(exams, SITTING);

/** The exam that was started on this phone, if the server still has it open, and for how long. */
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
