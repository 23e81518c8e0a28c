import { showFailure } from '@/member-frame/kit/showFailure';
import { auth } from '@/services/auth';
import { resumeBazelo } from './browserSignIn';
import { fragmentOf, resumeGoogle } from './google';

/** Completes a sign-in with the link that opened the app, if the page that asked for it is gone. */
export async function completeSignIn(address: string): Promise<void> {
  // Only Google returns the state that we sent.
  const isGoogle = fragmentOf(address).has('state');
  try {
    const isSignedIn = await (isGoogle ? completeGoogle(address) : completeBazelo(address));
    if (isSignedIn) await auth.refresh();
  } catch (error) {
    showFailure(`${isGoogle ? 'Google' : 'Bazelo'} sign-in`, error);
  }
}

async function completeGoogle(address: string): Promise<boolean> {
  const result = await resumeGoogle(address);
  if (result && !result.ok) throw new Error(result.error);
  return result !== undefined;
}

async function completeBazelo(address: string): Promise<boolean> {
  const outcome = await resumeBazelo(address);
  if (typeof outcome === 'object' && 'text' in outcome) throw new Error(outcome.text);
  return outcome !== undefined;
}
