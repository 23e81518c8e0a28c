import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { c, radius, space, type } from '../../theme/tokens';
import { Overlay } from './Overlay';

interface SheetProps {
  open: boolean;
  onClose: () => void;
  title: string;
  children: ReactNode;
}

/** A panel at the bottom of the window; the keyboard pushes it up. */
export function Sheet({ open, onClose, title, children }: SheetProps) {
  const { bottom } = useSafeAreaInsets();
  return (
    <Overlay
      open={open}
      onClose={onClose}
      accessibilityLabel={title}
      from="bottom"
      edgeToEdge
      style={styles.layer}
    >
      <View style={[styles.panel, { paddingBottom: bottom + space.lg }]}>
        <View style={styles.handle} />
        <Text role="heading" aria-level={2} style={[type.h3, styles.title]}>
          {title}
        </Text>
        {children}
      </View>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  layer: { alignItems: 'center', justifyContent: 'flex-end' },
  panel: {
    width: '100%',
    maxWidth: 600,
    maxHeight: '80%',
    paddingTop: space.sm,
    paddingHorizontal: space.lg,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
    backgroundColor: c.white,
  },
  handle: {
    alignSelf: 'center',
    width: 40,
    height: 4,
    marginBottom: space.md,
    borderRadius: 2,
    backgroundColor: c.border,
  },
  title: { marginBottom: space.sm },
});
