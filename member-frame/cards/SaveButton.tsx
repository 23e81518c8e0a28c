/*
 * Draws a toggle that changes at once when pressed and settles on what the server answers. The
 * displayed value comes from two layers: a pending change if there is one, otherwise the last
 * known state. That state starts from the `isSaved` prop, is replaced by the server's reply, and
 * starts again when the prop or the id changes.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { type SavedKind, socialRepository } from '@/member-frame/data/social';
import { pressedState } from '@/member-frame/kit/pressed';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { Icon } from '@/platform/Icon';
import { Touch } from '@/platform/Touch';
import { pageCache } from '@/services/pageCache';
import { c } from '@/theme/tokens';
import { CHECK_CONNECTION, messageOf } from '@/utils/failure';

interface SaveButtonProps {
  kind: SavedKind;
  id: number;
  isSaved?: boolean;
  /** The name of the shop, item or offer. */
  label: string;
  size?: number;
  /** Shows a round border, for a button on its own. */
  hasBorder?: boolean;
  icon?: 'bookmark' | 'heart';
  /**
   * Called with the new state when the server has confirmed it. Without `onChange`, the page loads
   * its data again.
   */
  onChange?: (isSaved: boolean) => void;
}

/** Saves a shop, an item or an offer for the member, or removes it. */
export function SaveButton(props: SaveButtonProps) {
  const { kind, id, isSaved = false, label, size = 20, hasBorder, icon = 'bookmark' } = props;
  // `prop` records which prop value this state was based on. If the server confirms true while the
  // prop is still false, `prop` stays false, so the confirmed value isn't overwritten by the old
  // prop.
  const [savedState, setSavedState] = useState({ id, isSaved, prop: isSaved });
  // Resetting during the render makes React render again before it shows anything, so a button
  // reused for another id never flashes the previous one's state.
  if (savedState.id !== id || savedState.prop !== isSaved) {
    setSavedState({ id, isSaved, prop: isSaved });
  }

  const { pendingValueOf, change } = useOptimisticChanges<boolean>(async (_, isOn) => {
    try {
      // The reply is stored, not the requested value, as the two may differ.
      const isSavedNow = await socialRepository.setSaved(kind, id, isOn);
      // Uses the id and prop from the render that made the change. If either has changed by then,
      // the check above discards this state on the next render.
      setSavedState({ id, isSaved: isSavedNow, prop: isSaved });
      if (props.onChange) props.onChange(isSavedNow);
      else pageCache.invalidate();
    } catch (error) {
      // Saves no state, so the button falls back to the last known one once the change is no
      // longer pending.
      showFailure(isOn ? 'Could not save' : 'Could not remove', error, whyNotSaved(error));
    }
  });
  const pendingState = pendingValueOf(id);
  // Needs `??`, because a pending false means “being removed” and must win over a saved true.
  const isSelected = pendingState ?? savedState.isSaved;
  return (
    <Touch
      role="button"
      aria-label={isSelected ? `Remove ${label} from saved` : `Save ${label}`}
      {...pressedState(isSelected)}
      aria-busy={pendingState !== undefined}
      hitSlop={10}
      onPress={() => void change(id, !isSelected)}
      style={({ pressed }) => [
        styles.button,
        hasBorder && styles.bordered,
        pressed && styles.pressed,
      ]}
    >
      <Icon
        name={isSelected ? icon : `${icon}-outline`}
        size={size}
        color={isSelected ? c.green : c.text}
      />
    </Touch>
  );
}

const whyNotSaved = (error: unknown): string =>
  messageOf(error) === 'not_found' ? 'This is no longer available.' : CHECK_CONNECTION;

const styles = StyleSheet.create({
  button: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  bordered: {
    width: 48,
    height: 48,
    borderWidth: 1,
    borderColor: c.border,
    borderRadius: 24,
    backgroundColor: c.white,
  },
  pressed: { opacity: 0.6 },
});
