import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Icon } from '../../platform/Icon';
import { colors, HEADER_TOP } from '../../theme/colors';
import { space } from '../../theme/tokens';

interface BackRowProps {
  onBack: () => void;
  label?: string;
  right?: ReactNode;
}

/** The first row of what the settings lead to. */
export function BackRow({ onBack, label = 'Settings', right }: BackRowProps) {
  return (
    <View style={styles.row}>
      <Pressable role="button" onPress={onBack} style={styles.back}>
        <Icon name="chevron-back" size={22} color={colors.greenVal} />
        <Text maxFontSizeMultiplier={1.2} style={styles.word}>
          {label}
        </Text>
      </Pressable>
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: HEADER_TOP - 8,
    paddingHorizontal: space.lg,
  },
  back: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 44, marginLeft: -6 },
  word: { fontSize: 15, fontWeight: '700', color: colors.greenVal },
});
