import { StyleSheet, Text, View } from 'react-native';
import { Page } from '../../../member-frame/kit/older/Page';
import { colors } from '../../../theme/colors';
import { space } from '../../../theme/tokens';

export function StartingIn({ seconds }: { seconds: number }) {
  return (
    <Page centred>
      <Text role="heading" style={styles.title}>
        Pool starting in...
      </Text>
      <View accessible role="timer" aria-label={`${seconds} seconds`} style={styles.disc}>
        <Text allowFontScaling={false} adjustsFontSizeToFit numberOfLines={1} style={styles.count}>
          {seconds}
        </Text>
      </View>
      <Text style={styles.ready}>Get ready!</Text>
    </Page>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 22, fontWeight: '800', textAlign: 'center', color: colors.text1 },
  disc: {
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: 150,
    height: 150,
    marginVertical: space.lg,
    borderRadius: 75,
    backgroundColor: colors.greenVal,
  },
  count: { fontSize: 60, fontWeight: '800', color: colors.btnInk },
  ready: { fontSize: 17, fontWeight: '700', textAlign: 'center', color: colors.text2 },
});
