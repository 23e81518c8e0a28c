import { Alert } from 'react-native';
import { account } from '../api/account';

export interface AlertButton {
  /** Shown as "OK" when empty. */
  text?: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => unknown;
}

export interface AlertRequest {
  title: string;
  message: string;
  buttons: AlertButton[];
}

type Listener = (request: AlertRequest) => void;

let listeners: readonly Listener[] = [];

/** Reports an outcome or asks for a decision; returns at once. */
export function bvAlert(title: string, message?: string, buttons?: AlertButton[]): void {
  // How the action of a member who has left ended is nobody else's business.
  if (account.isLate()) return;
  if (listeners.length === 0) {
    Alert.alert(title, message, buttons);
    return;
  }
  const request = { title, message: message ?? '', buttons: buttons ?? [{ text: 'OK' }] };
  for (const listener of listeners) listener(request);
}

/** Hands every later alert to the listener; the answer ends that. */
export function onAlert(listener: Listener): () => void {
  // A wrapper of its own, so that the same function may listen twice.
  const own: Listener = (request) => listener(request);
  listeners = [...listeners, own];
  return () => {
    listeners = listeners.filter((other) => other !== own);
  };
}

let leavers: readonly (() => void)[] = [];

/** Runs whenever a member leaves a page past the question that it asked; the answer ends that. */
export function onQuestionLeft(listener: () => void): () => void {
  leavers = [...leavers, listener];
  return () => {
    leavers = leavers.filter((other) => other !== listener);
  };
}

/** For steps that no button of an alert leads to: nobody may answer for a page that is gone. */
export function leaveQuestion(): void {
  for (const leave of leavers) leave();
}
