/*
 * Draws the one attached file of a task's work and passes taps on to the `Proof` it is given. With
 * no file, a tap calls `proof.attach`; the row then follows `isUploading` and `file` as the parent
 * renders it again. It keeps no state of its own, so the form that owns the proof decides what is
 * attached.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { Icon, type IconName } from '@/platform/Icon';
import { colors } from '@/theme/colors';
import { radius } from '@/theme/tokens';
import type { Proof } from './useWork';

interface ProofRowProps {
  proof: Proof;
  /** The button's text if no file is attached. */
  label: string;
  /**
   * Not shown during an upload or next to an attached file, which have a spinner and a checkmark.
   */
  icon?: IconName;
  /** A small text below the name of the file. */
  note?: string;
  /** The member can tap the file to choose another one. */
  isReplaceable?: boolean;
  /** The label of the button that removes the file. */
  removeLabel?: string;
}

/** A button that attaches a proof. Shows the upload, and then the file. */
export function ProofRow(props: ProofRowProps) {
  const { proof, label, icon = 'image-outline', note } = props;
  const { file, isUploading } = proof;
  // The upload is checked too, because a replaceable file is still set while its replacement is
  // uploaded. The row then shows the spinner instead of the old name, and is disabled so that a
  // second tap can't start another upload. If the member cancels, `useWork` keeps the old file and
  // its row returns.
  if (!file || isUploading) {
    return (
      <Pressable
        role="button"
        aria-label={isUploading ? 'Uploading…' : label}
        aria-busy={isUploading}
        disabled={isUploading}
        onPress={() => void proof.attach()}
        style={({ pressed }) => [styles.row, styles.open, (pressed || isUploading) && styles.dim]}
      >
        {isUploading ? (
          <ActivityIndicator size="small" color={colors.greenVal} />
        ) : (
          <Icon name={icon} size={20} color={colors.greenVal} />
        )}
        <Text style={styles.label}>{isUploading ? 'Uploading…' : label}</Text>
      </Pressable>
    );
  }
  // From here on `file` is set and no upload is running. The spoken label leaves out a missing
  // note: `plan.pdf` with the note `Tap to replace` gives "plan.pdf, Tap to replace", and without
  // it just "plan.pdf".
  return (
    <View style={styles.row}>
      <Icon name="checkmark-circle" size={20} color={colors.greenVal} />
      <MaybeButton
        label={[file.filename, note].filter(Boolean).join(', ')}
        onPress={props.isReplaceable ? () => void proof.attach() : undefined}
        pressedOpacity={0.7}
        style={styles.words}
      >
        <Text numberOfLines={1} style={styles.name}>
          {file.filename}
        </Text>
        {note && <Text style={styles.note}>{note}</Text>}
      </MaybeButton>
      <Pressable
        role="button"
        aria-label={props.removeLabel ?? 'Remove the attached file'}
        onPress={proof.remove}
        style={styles.remove}
      >
        <Icon name="close-circle" size={20} color={colors.text3} />
      </Pressable>
    </View>
  );
}

/**
 * `row` has no right padding, so that the 48-wide remove button reaches the edge. `open` has no
 * such button and adds the padding itself. It must follow `row` in the style array for its border
 * colour to win.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 52,
    paddingLeft: 14,
    borderWidth: 1,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  open: { paddingRight: 14, borderStyle: 'dashed', borderColor: colors.greenBorder },
  dim: { opacity: 0.6 },
  label: { flexShrink: 1, fontSize: 14, fontWeight: '600', color: colors.greenVal },
  words: { flex: 1, minWidth: 0, paddingVertical: 6 },
  name: { fontSize: 14, fontWeight: '600', color: colors.text1 },
  note: { fontSize: 12, color: colors.text3 },
  remove: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
});
