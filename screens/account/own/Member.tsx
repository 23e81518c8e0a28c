import { StyleSheet, Text, View } from 'react-native';
import { withFlair } from '../../../member-frame/data/cosmetics';
import { Badge, Heading, Row } from '../../../member-frame/kit';
import { colors } from '../../../theme/colors';
import { Avatar } from './Avatar';
import { joinedIn, type Me } from './me';

/** The member's name and level, at the top of a card. */
export function Member({ me }: { me: Me }) {
  const color = me.cosmetics?.nameColor || colors.text1;
  return (
    <Row style={styles.row}>
      <Avatar me={me} />
      <View style={styles.words}>
        <Heading style={[styles.name, { color }]}>{withFlair(me.name, me.cosmetics)}</Heading>
        {me.isVerified && <Badge label="Verified" />}
        <Text style={styles.line}>{`${me.tier} · Level ${me.level} · Joined ${joinedIn(me)}`}</Text>
      </View>
    </Row>
  );
}

const styles = StyleSheet.create({
  row: { gap: 14 },
  words: { flex: 1, minWidth: 0, gap: 4 },
  name: { fontSize: 20, fontWeight: '800' },
  line: { fontSize: 13, lineHeight: 18, color: colors.text2 },
});
