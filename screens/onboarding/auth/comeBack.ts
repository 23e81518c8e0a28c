import { showFailure } from '../../../member-frame/kit/showFailure';
import { auth } from '../../../services/auth';
import { takeLateBazelo } from './browserSignIn';
import { fragmentOf, takeLateAnswer } from './google';

/** Completes a sign-in with the link that opened the app, if the page that asked for it is gone. */
export async function comeBack(address: string): Promise<void> {
  // Only Google returns the state that we sent.
  const isGoogle = fragmentOf(address).has('state');
  try {
    const isSignedIn = await (isGoogle ? endGoogle(address) : endBazelo(address));
    if (isSignedIn) await auth.refresh();
  } catch (error) {
    showFailure(`${isGoogle ? 'Google' : 'Bazelo'} sign-in`, error);
  }
}

async function endGoogle(address: string): Promise<boolean> {
  const result = await takeLateAnswer(address);
  if (result && !result.ok) throw new Error(result.error);
  return result !== undefined;
}

async function endBazelo(address: string): Promise<boolean> {
  const outcome = await takeLateBazelo(address);
  if (typeof outcome === 'object' && 'text' in outcome) throw new Error(outcome.text);
  return outcome !== undefined;
}
