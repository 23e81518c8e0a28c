/*
 * Draws a member as a row with a disc, the name and the number of followers, and leaves room at
 * the right for a control passed as children. That control stands beside the pressable part and
 * not inside it, so each handles its own presses.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { colors, mintType } from '@/theme/colors';
import { radius, space } from '@/theme/tokens';
import { pluralize } from '@/utils/pluralize';
import type { Person } from './follows';

interface MemberRowProps {
  person: Person;
  color: string;
  onPress: () => void;
  /** Shown on the right. */
  children?: ReactNode;
}

export function MemberRow({ person, color, onPress, children }: MemberRowProps) {
  const { name, followerCount } = person;
  // Shared by the visible text and the spoken label, so the two can't differ.
  const line = pluralize(followerCount, 'follower');
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={`${name || 'Member'}, ${line}`}
        onPress={onPress}
        style={({ pressed }) => [styles.person, pressed && styles.pressed]}
      >
        <LetterDisc name={name} color={color} />
        <View style={styles.words}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          <Text style={styles.line}>{line}</Text>
        </View>
      </Pressable>
      <View style={styles.end}>{children}</View>
    </View>
  );
}

/**
 * `person` asks for 150 and grows from there. In a row with 300 inside, a control up to 300 - 150
 * - 8 = 142 wide stays on the same line. A wider one wraps, and its automatic left margin keeps it
 * at the right edge.
 */
const styles = StyleSheet.create({
  // With large text, the button moves below the name.
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.sm,
    marginBottom: space.sm,
    paddingRight: 10,
    borderWidth: StyleSheet.hairlineWidth,
    borderColor: colors.border,
    borderRadius: radius.sm,
    backgroundColor: colors.bg1,
  },
  person: {
    flexGrow: 1,
    flexBasis: 150,
    minHeight: 60,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingVertical: 10,
    paddingLeft: 10,
  },
  end: { marginLeft: 'auto', paddingVertical: 7 },
  pressed: { opacity: 0.7 },
  words: { flex: 1, minWidth: 0 },
  name: mintType.label,
  line: { marginTop: 1, fontSize: 13, color: colors.text2 },
});
