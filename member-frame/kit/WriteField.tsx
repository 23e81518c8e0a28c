import { ActivityIndicator, Pressable, View } from 'react-native';
import { GrowingInput } from '@/platform/GrowingInput';
import { Icon } from '@/platform/Icon';
import { keepsKeyboard } from '@/platform/keepsKeyboard';
import { radius, space } from '@/theme/tokens';
import { paletteStyles, usePalette } from './palette';

interface WriteFieldProps {
  /** What the member writes here, for screen readers. */
  label: string;
  /** The label of the send button, for screen readers. */
  sendLabel: string;
  placeholder: string;
  maxLength: number;
  value: string;
  onChange: (text: string) => void;
  /** Isn't called for an empty text, nor while a message is being sent. */
  onSend: () => void;
  busy: boolean;
}

/**
 * The field at the bottom of a page where a member writes to others. The keyboard's send key works
 * too.
 */
export function WriteField(props: WriteFieldProps) {
  const { label, sendLabel, placeholder, maxLength, value, onChange, onSend, busy } = props;
  const palette = usePalette();
  const styles = stylesFor(palette);
  const isOff = busy || value.trim() === '';
  return (
    <View style={styles.row}>
      <GrowingInput
        aria-label={label}
        placeholder={placeholder}
        placeholderTextColor={palette.muted}
        value={value}
        onChangeText={onChange}
        multiline
        // Android would cut off a longer text, such as two refused ones that come back together.
        maxLength={Math.max(maxLength, value.length)}
        returnKeyType="send"
        submitBehavior="submit"
        onSubmitEditing={() => {
          if (!isOff) onSend();
        }}
        style={styles.field}
      />
      <Pressable
        {...keepsKeyboard}
        role="button"
        aria-label={sendLabel}
        aria-disabled={isOff}
        aria-busy={busy}
        disabled={isOff}
        onPress={onSend}
        style={[styles.send, isOff && styles.off]}
      >
        {/* The icon stays, because a quick tap on a button that has changed would be ignored. */}
        <Icon name="send" size={19} color={busy ? 'transparent' : palette.onFill} />
        {busy && <ActivityIndicator size={19} color={palette.onFill} style={styles.spinner} />}
      </Pressable>
    </View>
  );
}

const stylesFor = paletteStyles((p) => ({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.sm },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 46,
    maxHeight: 120,
    paddingHorizontal: space.md,
    paddingVertical: 12,
    borderWidth: 1,
    borderColor: p.fieldBorder,
    borderRadius: radius.lg,
    fontSize: 16,
    color: p.text,
    backgroundColor: p.track,
  },
  send: {
    width: 46,
    height: 46,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 23,
    backgroundColor: p.fill,
  },
  off: { opacity: 0.5 },
  spinner: { position: 'absolute' },
}));
