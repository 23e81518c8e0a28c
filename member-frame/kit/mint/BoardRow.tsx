/*
 * Lays out one leaderboard row from left to right: the rank, a disc, the name with its line, and
 * the value with its note. Parts without content are left out, so the same row serves lists with
 * and without ranks or values. The whole row is one `MaybeButton`, whose label joins the parts
 * that are shown.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MaybeButton } from '@/member-frame/kit/MaybeButton';
import { FitText } from '@/platform/FitText';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { LetterDisc } from './LetterDisc';

/**
 * Has three entries, so index 3 gives undefined. Passed on as `rankColor`, that selects the row's
 * default colour.
 */
export const MEDAL_COLORS = ['#A16207', '#64748B', '#9A5B2C'] as const;

interface BoardRowProps {
  /** "#4", or a medal. */
  rank?: string;
  /**
   * Without it, the rank is green on the member's own row and `text2` on others.
   */
  rankColor?: string;
  /**
   * May be empty: the row then says "Member", while the disc gets the empty name.
   */
  name: string;
  /** Shown in the disc instead of the name's first letter. */
  symbol?: string;
  color: string;
  /** A line under the name. */
  sub?: string;
  value?: string;
  /** Shown under the value. */
  note?: string;
  noteColor?: string;
  /** The colour of the row's left edge. */
  edge?: string;
  /**
   * Gives the row gold colours. If `isOwn` is set too, green wins, as its style comes later in the
   * list.
   */
  isTinted?: boolean;
  /** The row is the member's own. */
  isOwn?: boolean;
  onPress?: () => void;
}

/** A member on a leaderboard of the mint pages. */
export function BoardRow(props: BoardRowProps) {
  // For rank "#4", name "Asha" and value "120", the label is "#4, Asha, 120".
  const { rank, name, symbol, color, sub, value, note, edge, isTinted, isOwn, onPress } = props;
  return (
    <MaybeButton
      label={[rank, name || 'Member', sub, value, note].filter(Boolean).join(', ')}
      onPress={onPress}
      pressedOpacity={0.7}
      style={[
        styles.row,
        edge && { borderLeftWidth: 4, borderLeftColor: edge },
        isTinted && styles.tinted,
        isOwn && styles.own,
      ]}
    >
      {rank && (
        <Text
          maxFontSizeMultiplier={1.2}
          style={[
            styles.place,
            { color: props.rankColor ?? (isOwn ? colors.greenVal : colors.text2) },
          ]}
        >
          {rank}
        </Text>
      )}
      <LetterDisc name={name} symbol={symbol} color={color} />
      <View style={styles.words}>
        <FitText size={15} maxLines={2} style={styles.name}>
          {name || 'Member'}
        </FitText>
        {sub && <Text style={styles.line}>{sub}</Text>}
      </View>
      {(value || note) && (
        <View style={styles.end}>
          {value && <Text style={styles.value}>{value}</Text>}
          {note && (
            <Text style={[styles.note, { color: props.noteColor ?? colors.text2 }]}>{note}</Text>
          )}
        </View>
      )}
    </MaybeButton>
  );
}

/**
 * `tinted` and `own` set `borderColor`, but a row's `edge` stays visible on them, because
 * `borderLeftColor` takes precedence over it.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 60,
    marginBottom: space.sm,
    padding: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  tinted: { borderColor: colors.goldBorder, backgroundColor: colors.goldBg },
  own: { borderColor: colors.greenBorder, backgroundColor: colors.greenBg },
  place: { minWidth: 30, fontSize: 16, fontWeight: '800', textAlign: 'center' },
  words: { flex: 1, minWidth: 0 },
  name: { fontWeight: '700', color: colors.text1 },
  line: { ...mintType.small, marginTop: 1 },
  end: { maxWidth: '36%', alignItems: 'flex-end' },
  value: { fontSize: 15, fontWeight: '800', textAlign: 'right', color: colors.greenVal },
  note: { fontSize: 12, fontWeight: '600' },
});
