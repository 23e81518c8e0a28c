import { StyleSheet, Text } from 'react-native';
import { Disc } from '../../../member-frame/kit/Disc';
import { Page } from '../../../member-frame/kit/older/Page';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';

export function StartingIn({ seconds }: { seconds: number }) {
  return (
    <Page centred>
      <Text role="heading" style={styles.title}>
        Pool starting in...
      </Text>
      <Disc
        accessible
        role="timer"
        aria-label={`${seconds} seconds`}
        size={150}
        ground={colors.greenVal}
        style={styles.disc}
      >
        <Text allowFontScaling={false} adjustsFontSizeToFit numberOfLines={1} style={styles.count}>
          {seconds}
        </Text>
      </Disc>
      <Text style={styles.ready}>Get ready!</Text>
    </Page>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 22, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  disc: { alignSelf: 'center', marginVertical: space.lg },
  count: { fontSize: 60, fontWeight: '800', color: colors.btnInk },
  ready: { fontSize: 17, fontWeight: '700', textAlign: 'center', color: colors.text2 },
});
