/*
 * Draws a card with the skills a member was endorsed for: the total at the top, then a row for
 * each skill with its count and up to three overlapping discs for the endorsers. It works only
 * from the list it is given, and draws nothing for an empty one.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Badge, Card, Heading, Row } from '@/member-frame/kit';
import { discColor, LetterDisc } from '@/member-frame/kit/mint/LetterDisc';
import { colors, mintType } from '@/theme/colors';
import { space } from '@/theme/tokens';
import { formatCount } from '@/utils/currency';
import type { readEndorsements } from './follows';

interface EndorsementsProps {
  /**
   * Taken from the loader, so the card follows a change to its records without a second type to
   * maintain.
   */
  endorsements: Awaited<ReturnType<typeof readEndorsements>>;
}

/** The skills that other members have confirmed. */
export function Endorsements({ endorsements }: EndorsementsProps) {
  if (endorsements.length === 0) return null;
  // Adds up the counts and not the endorsers listed, which can be fewer. Skills with 3 and 4 give
  // 7.
  const total = endorsements.reduce((sum, { count }) => sum + count, 0);
  return (
    <Card>
      <Row style={styles.head}>
        <Heading style={styles.title}>Endorsements</Heading>
        <Badge label={formatCount(total)} />
      </Row>
      {endorsements.map(({ skill, count, endorsers }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two skills can have the same name
        <Row key={place} style={styles.row}>
          <Text aria-hidden>⭐</Text>
          <View style={styles.words}>
            <Text style={styles.skill}>{skill}</Text>
            <Text style={styles.count}>
              {`${formatCount(count)} endorsement${count === 1 ? '' : 's'}`}
            </Text>
          </View>
          <Row style={styles.faces}>
            {endorsers.slice(0, 3).map(({ name }, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: they only have names, which can repeat
              <View key={index} style={styles.face}>
                <LetterDisc name={name} color={discColor(index)} size={28} />
              </View>
            ))}
          </Row>
        </Row>
      ))}
    </Card>
  );
}

/**
 * A disc of 28 with a border of 2 on both sides is 32 wide, so a radius of 16 makes it round. The
 * margin of -8 lets each face cover part of the one before, and the padding of 8 in `faces` makes
 * up for the first. Three faces take 8 + 3 × 24 = 80.
 */
const styles = StyleSheet.create({
  head: { justifyContent: 'space-between', gap: space.sm },
  title: { ...mintType.h3, flexShrink: 1 },
  row: { gap: 10, paddingTop: 12 },
  words: { flex: 1, minWidth: 0 },
  skill: mintType.label,
  count: { fontSize: 13, color: colors.text2 },
  faces: { paddingLeft: 8 },
  face: { marginLeft: -8, borderWidth: 2, borderRadius: 16, borderColor: colors.bg1 },
});
