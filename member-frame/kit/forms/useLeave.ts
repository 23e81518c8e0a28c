import { useBackButton } from '../../../platform/backButton';
import { bvAlert } from '../../../services/alert';

/** The way back from a long form: asks while there is something to lose, also at the phone's own button. */
export function useLeave(
  hasText: boolean,
  onBack: () => void,
  words = 'What you entered will be lost.',
): () => void {
  const ask = () =>
    bvAlert('Discard changes?', words, [
      { text: 'Keep editing', style: 'cancel' },
      { text: 'Discard', style: 'destructive', onPress: onBack },
    ]);
  useBackButton(() => {
    if (hasText) ask();
    return hasText;
  });
  return hasText ? ask : onBack;
}
