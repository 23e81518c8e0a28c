import { Alert } from 'react-native';
import { account } from '@/api/account';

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

/** Shows a message or a question, and returns at once. */
export function bvAlert(title: string, message?: string, buttons?: AlertButton[]): void {
  // The next member must not see alerts that were meant for one who has signed out.
  if (account.isStale()) return;
  if (listeners.length === 0) {
    Alert.alert(title, message, buttons);
    return;
  }
  const request = { title, message: message ?? '', buttons: buttons ?? [{ text: 'OK' }] };
  for (const listener of listeners) listener(request);
}

/** Passes every later alert to the listener. Returns a function that stops this. */
export function onAlert(listener: Listener): () => void {
  // A new function each time, so that the same listener can be added twice.
  const copy: Listener = (request) => listener(request);
  listeners = [...listeners, copy];
  return () => {
    listeners = listeners.filter((other) => other !== copy);
  };
}

let leaveListeners: readonly (() => void)[] = [];

/**
 * Calls the listener whenever a member leaves a page without answering its question. Returns a
 * function that stops this.
 */
export function onQuestionLeft(listener: () => void): () => void {
  leaveListeners = [...leaveListeners, listener];
  return () => {
    leaveListeners = leaveListeners.filter((other) => other !== listener);
  };
}

/**
 * Closes the open question. Call this when the member leaves the page without pressing a button of
 * the alert.
 */
export function dismissQuestion(): void {
  for (const listener of leaveListeners) listener();
}
