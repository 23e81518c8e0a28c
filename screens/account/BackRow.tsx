/*
 * Puts a back button at the start of a row and an optional element at its end, below the top space
 * that HEADER_TOP reserves.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Back } from '@/member-frame/kit/mint/Back';
import { HEADER_TOP } from '@/theme/colors';
import { space } from '@/theme/tokens';

interface BackRowProps {
  onBack: () => void;
  label?: string;
  /**
   * When this is left out, the back button still stays at the start.
   */
  right?: ReactNode;
}

/** The first row of the pages that the settings open. */
export function BackRow({ onBack, label = 'Settings', right }: BackRowProps) {
  return (
    <View style={styles.row}>
      <Back label={label} onPress={onBack} />
      {right}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingTop: HEADER_TOP,
    paddingHorizontal: space.lg,
  },
});
