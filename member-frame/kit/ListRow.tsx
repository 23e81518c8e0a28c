import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { space } from '@/theme/tokens';
import { MaybeButton } from './MaybeButton';
import { useHasRoom } from './metrics';
import { paletteStyles, usePalette } from './palette';

interface ListRowProps {
  icon?: IconName;
  /** The colours of the icon and its background, if rows differ. */
  look?: { ink: string; tile: string };
  /** Shown instead of the icon. */
  emoji?: string;
  title: string;
  text?: string;
  /**
   * Shown at the right, such as a figure or a pill. Not for buttons or switches if the row itself
   * can be pressed.
   */
  right?: ReactNode;
  /** A switch at the right of a row that can't be pressed itself. */
  control?: ReactNode;
  /** The text of the current choice. */
  value?: string;
  /** Shows the row in red, for serious actions such as deleting an account. */
  danger?: boolean;
  /** The last row, which has no line below. */
  last?: boolean;
  onPress?: () => void;
  /** Read out instead of title and text, if the row can be pressed. */
  accessibilityLabel?: string;
}

/** A row of a list or menu. */
export function ListRow(props: ListRowProps) {
  const { icon, look, emoji, title, text, right, control, value, danger, last, onPress } = props;
  const palette = usePalette();
  const styles = stylesFor(palette);
  const hasRoom = useHasRoom(300);
  // A title beside a longer value needs a wider row, or its words break in the middle.
  const hasRoomBeside = useHasRoom(value && value.length > 4 ? 350 : 300);
  const label = props.accessibilityLabel ?? [title, text].filter(Boolean).join(', ');
  const content = (
    <>
      {hasRoom && (icon || emoji) && (
        <View
          aria-hidden
          style={[styles.sign, danger && styles.dangerSign, look && { backgroundColor: look.tile }]}
        >
          {icon ? (
            <Icon
              name={icon}
              size={20}
              color={look?.ink ?? (danger ? palette.bad : palette.accent)}
            />
          ) : (
            <Text allowFontScaling={false} style={styles.emoji}>
              {emoji}
            </Text>
          )}
        </View>
      )}
      <View style={styles.words}>
        {/* The control already has the title as its label. */}
        <Text aria-hidden={Boolean(control)} style={[styles.title, danger && styles.danger]}>
          {title}
        </Text>
        {text && <Text style={styles.text}>{text}</Text>}
        {value && !hasRoomBeside ? <Text style={[styles.text, styles.below]}>{value}</Text> : null}
      </View>
      {value && hasRoomBeside ? <Text style={styles.chosen}>{value}</Text> : null}
      {right && <View>{right}</View>}
      {onPress && (
        <Icon name="chevron-forward" size={18} color={danger ? palette.bad : palette.muted} />
      )}
    </>
  );
  if (control) {
    return (
      <View style={[styles.row, last && styles.last]}>
        {content}
        {control}
      </View>
    );
  }
  return (
    <MaybeButton
      // A label replaces the whole content, also the figure at the right.
      label={onPress && label}
      // Left out if the label already ends with the value.
      value={value && label.endsWith(value) ? undefined : value}
      onPress={onPress}
      pressedOpacity={0.7}
      style={[styles.row, last && styles.last]}
    >
      {content}
    </MaybeButton>
  );
}

interface ValueRowProps {
  label: string;
  value: string | number;
  /** For the total at the end. */
  strong?: boolean;
  /** The colour of the value. */
  color?: string;
  /** For a reference that members copy. Not inside a button: Android would ignore its presses. */
  selectable?: boolean;
}

/** A name at the left with its value at the right. */
export function ValueRow({ label, value, strong, color, selectable }: ValueRowProps) {
  const styles = stylesFor(usePalette());
  return (
    <View accessible aria-label={`${label}: ${value}`} style={styles.pair}>
      <Text style={[styles.name, strong && styles.strong]}>{label}</Text>
      <Text
        selectable={selectable}
        style={[styles.value, strong && styles.sum, color !== undefined && { color }]}
      >
        {value}
      </Text>
    </View>
  );
}

const stylesFor = paletteStyles((p) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 56,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: p.border,
  },
  last: { borderBottomWidth: 0 },
  sign: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 12,
    backgroundColor: p.goodSoft,
  },
  dangerSign: { backgroundColor: p.badSoft },
  emoji: { fontSize: 19 },
  words: { flex: 1, minWidth: 0 },
  title: { fontSize: 15, fontWeight: '600', color: p.text },
  text: { marginTop: 2, fontSize: 13, lineHeight: 18, color: p.muted },
  below: { fontWeight: '600', color: p.soft },
  danger: { color: p.bad },
  chosen: { maxWidth: '34%', fontSize: 13, textAlign: 'right', color: p.soft },
  pair: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    gap: space.md,
    paddingVertical: 6,
  },
  // A long value would break a short name in the middle of a word.
  name: { flexShrink: 0, maxWidth: '58%', fontSize: 14, color: p.soft },
  value: {
    flexShrink: 1,
    minWidth: 0,
    fontSize: 14,
    fontWeight: '600',
    textAlign: 'right',
    color: p.text,
  },
  strong: { flexShrink: 1, maxWidth: '100%', fontWeight: '700', color: p.text },
  // An amount never wraps. Its name does instead.
  sum: { flexShrink: 0, fontSize: 17, fontWeight: '800' },
}));
