import { tellFailure } from '../../../member-frame/kit/tellFailure';
import { auth } from '../../../services/auth';
import { takeLateAnswer } from './google';

/** Ends a sign-in by the link that opened the app, when the page that had asked is gone. */
export async function comeBack(address: string): Promise<void> {
  try {
    const result = await takeLateAnswer(address);
    if (!result) return;
    if (!result.ok) throw new Error(result.error);
    await auth.refresh();
  } catch (error) {
    tellFailure('Google sign-in', error);
  }
}
