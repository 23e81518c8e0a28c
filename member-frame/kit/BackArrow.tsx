import { createContext, useContext } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/platform/Icon';
import { usePalette } from './palette';

/** Goes back from a page that is shown without the header and the tabs. */
export const BarePageBack = createContext<(() => void) | undefined>(undefined);

/**
 * Returns what the back button beside a page's title does. Without the header and the tabs, every
 * title needs one.
 */
export function useTitleBack(title?: string, onBack?: () => void): (() => void) | undefined {
  const goBack = useContext(BarePageBack);
  return onBack ?? (title ? goBack : undefined);
}

interface BackArrowProps {
  onPress: () => void;
  /** For a dark page, such as a photo. */
  color?: string;
}

/** The back button at the top of a page. */
export function BackArrow({ onPress, color }: BackArrowProps) {
  const { text } = usePalette();
  return (
    <Pressable role="button" aria-label="Go back" style={styles.arrow} onPress={onPress}>
      <Icon name="arrow-back" size={24} color={color ?? text} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  arrow: { width: 44, height: 44, marginLeft: -10, alignItems: 'center', justifyContent: 'center' },
});
