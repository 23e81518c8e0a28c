import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { Icon } from '../../platform/Icon';
import { Touch } from '../../platform/Touch';
import { c } from '../../theme/tokens';
import { CHECK_CONNECTION, messageOf } from '../../utils/failure';
import { type SavedKind, socialRepository } from '../data/social';
import { pressedState } from '../kit/pressed';
import { showFailure } from '../kit/showFailure';
import { useOptimisticChanges } from '../kit/useOptimisticChanges';

interface SaveButtonProps {
  kind: SavedKind;
  id: number;
  saved?: boolean;
  /** The name of the shop, item or offer. */
  label: string;
  size?: number;
  /** Shows a round border, for a button on its own. */
  bordered?: boolean;
  icon?: 'bookmark' | 'heart';
  /** Called with the new state when the server has confirmed it. */
  onChange?: (isSaved: boolean) => void;
}

/** Saves a shop, an item or an offer for the member, or removes it. */
export function SaveButton(props: SaveButtonProps) {
  const { kind, id, saved = false, label, size = 20, bordered, icon = 'bookmark' } = props;
  const [current, setCurrent] = useState({ saved, prop: saved });
  if (current.prop !== saved) setCurrent({ saved, prop: saved });

  const { changing, change } = useOptimisticChanges<boolean>(async (_, isOn) => {
    try {
      const isSaved = await socialRepository.setSaved(kind, id, isOn);
      setCurrent({ saved: isSaved, prop: saved });
      props.onChange?.(isSaved);
    } catch (error) {
      showFailure(isOn ? 'Could not save' : 'Could not remove', error, whyNotSaved(error));
    }
  });
  const isPending = changing(id);
  const isSelected = isPending ?? current.saved;
  return (
    <Touch
      role="button"
      aria-label={isSelected ? `Remove ${label} from saved` : `Save ${label}`}
      {...pressedState(isSelected)}
      aria-busy={isPending !== undefined}
      hitSlop={10}
      onPress={() => void change(id, !isSelected)}
      style={({ pressed }) => [
        styles.button,
        bordered && styles.bordered,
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
