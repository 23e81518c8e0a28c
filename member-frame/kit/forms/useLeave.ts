import { useBackButton } from '../../../platform/backButton';
import { bvAlert } from '../../../services/alert';

export interface LeaveWords {
  title?: string;
  text?: string;
}

export function askToDiscard(go: () => void, words: LeaveWords = {}): void {
  const { title = 'Discard changes?', text = 'What you entered will be lost.' } = words;
  bvAlert(title, text, [
    { text: 'Keep editing', style: 'cancel' },
    { text: 'Discard', style: 'destructive', onPress: go },
  ]);
}

/** The way back from a long form: asks while there is something to lose, also at the phone's own button. */
export function useLeave(hasText: boolean, onBack: () => void): () => void {
  useBackButton(() => {
    if (hasText) askToDiscard(onBack);
    return hasText;
  });
  return () => (hasText ? askToDiscard(onBack) : onBack());
}
