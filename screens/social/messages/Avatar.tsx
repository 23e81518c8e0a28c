import { StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../../platform/Icon';
import { colors } from '../../../theme/colors';

const DISCS = [
  colors.greenVal,
  colors.cyan,
  colors.goldVal,
  colors.blueVal,
  colors.coral,
  colors.green,
  colors.orange,
];

/** The same for a name wherever it stands. */
export const getColor = (name: string): string =>
  DISCS[name.charCodeAt(0) % DISCS.length] ?? colors.greenVal;

interface AvatarProps {
  name: string;
  isGroup?: boolean;
  online?: boolean;
  size?: number;
}

/** The first letter of a name, or a sign for a group. */
export function Avatar({ name, isGroup, online, size = 46 }: AvatarProps) {
  const round = { width: size, height: size, borderRadius: size / 2 };
  return (
    <View aria-hidden>
      <View style={[styles.disc, round, { backgroundColor: getColor(name) }]}>
        {isGroup ? (
          <Icon name="people" size={size / 2} color={colors.btnInk} />
        ) : (
          <Text allowFontScaling={false} style={[styles.letter, { fontSize: size * 0.42 }]}>
            {[...name][0]?.toUpperCase()}
          </Text>
        )}
      </View>
      {online && <View style={styles.online} />}
    </View>
  );
}

const styles = StyleSheet.create({
  disc: { alignItems: 'center', justifyContent: 'center' },
  letter: { fontWeight: '800', color: colors.btnInk },
  online: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 13,
    height: 13,
    borderWidth: 2,
    borderColor: colors.bg1,
    borderRadius: 7,
    backgroundColor: colors.green,
  },
});
