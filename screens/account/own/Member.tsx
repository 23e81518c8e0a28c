/*
 * Draws the head of a profile card: the avatar beside the name with its flair, a row of badges,
 * and a line with level and join date. The tier appears once, either as a badge or at the start of
 * that line, as the caller's flag decides.
 */
import { StyleSheet, Text, View } from 'react-native';
import { withFlair } from '@/member-frame/data/cosmetics';
import { Badge, Heading, Row } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { Avatar } from './Avatar';
import { joinedIn, type Me } from './me';

interface MemberProps {
  me: Me;
  /** Shows the tier as a badge, not in the line below. */
  hasTierBadge?: boolean;
}

/** The member's name and level, at the top of a card. */
export function Member({ me, hasTierBadge }: MemberProps) {
  // The || also replaces an empty text, which ?? would let through, so the name then gets the
  // normal text colour.
  const color = me.cosmetics?.nameColor || colors.text1;
  return (
    <Row style={styles.row}>
      <Avatar me={me} />
      <View style={styles.words}>
        <Heading style={[styles.name, { color }]}>{withFlair(me.name, me.cosmetics)}</Heading>
        <Row style={styles.badges}>
          {me.isVerified && <Badge label="Verified" />}
          {hasTierBadge && <Badge label={me.tier} />}
        </Row>
        <Text style={styles.line}>
          {`${hasTierBadge ? '' : `${me.tier} · `}Level ${me.level} · Joined ${joinedIn(me)}`}
        </Text>
      </View>
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { gap: 14 },
  words: { flex: 1, minWidth: 0, gap: 4 },
  name: { fontSize: 20, fontWeight: '800' },
  badges: { flexWrap: 'wrap', gap: 6 },
  line: mintType.small,
});
