/*
 * Lays out a panel on the right of an Overlay: a head with a title and a cross, scrolling content,
 * and a fixed footer. The parent controls it through open, and the cross and the overlay both ask
 * for closing through onClose. The panel sets its own width and keeps its content clear of the
 * system bars.
 */
import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '@/platform/Icon';
import { space, type } from '@/theme/tokens';
import { Heading } from './Heading';
import { Overlay } from './Overlay';
import { paletteStyles, usePalette } from './palette';

interface SidePanelProps {
  open: boolean;
  onClose: () => void;
  /**
   * Used as the heading and as the overlay's label, and in lower case for the cross: "Filters"
   * gives "Close filters".
   */
  title: string;
  /** The maximum width, and the share of a narrow window that the panel takes. */
  maxWidth: number;
  widthShare: number;
  /** Buttons that stay in place under the content. */
  footer: ReactNode;
  children: ReactNode;
}

/** A panel that slides in from the right. A part of the page stays visible. */
export function SidePanel({
  open,
  onClose,
  title,
  maxWidth,
  widthShare,
  ...panel
}: SidePanelProps) {
  const palette = usePalette();
  const styles = stylesFor(palette);
  // The overlay runs edge to edge, so the panel adds these insets itself. Its background still
  // reaches the window's edges.
  const { top, bottom } = useSafeAreaInsets();
  // The smaller value wins. With a maxWidth of 400 and a share of 0.9, a window of 360 gives 324,
  // while one of 1000 would give 900 and is held to 400. The hook makes it follow a rotation or
  // resize.
  const width = Math.min(maxWidth, useWindowDimensions().width * widthShare);
  return (
    <Overlay
      open={open}
      onClose={onClose}
      accessibilityLabel={title}
      from="right"
      edgeToEdge
      style={styles.layer}
    >
      <View style={[styles.panel, { width, paddingTop: top, paddingBottom: bottom }]}>
        <View style={styles.head}>
          <Heading level={1} style={[type.h2, styles.title]}>
            {title}
          </Heading>
          <Pressable
            role="button"
            aria-label={`Close ${title.toLowerCase()}`}
            onPress={onClose}
            style={styles.cross}
          >
            <Icon name="close" size={24} color={palette.text} />
          </Pressable>
        </View>
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
          {panel.children}
        </ScrollView>
        <View style={styles.footer}>{panel.footer}</View>
      </View>
    </Overlay>
  );
}

/**
 * The panel fills the height, and the footer stands outside the ScrollView, so its buttons stay
 * put while the content scrolls.
 */
const stylesFor = paletteStyles((p) => ({
  layer: { alignItems: 'flex-end' },
  panel: { flex: 1, backgroundColor: p.card },
  head: { flexDirection: 'row', alignItems: 'center', minHeight: 60, paddingLeft: space.lg },
  title: { flex: 1, color: p.text },
  cross: { width: 52, height: 52, alignItems: 'center', justifyContent: 'center' },
  content: { paddingHorizontal: space.lg, paddingBottom: space.lg },
  footer: {
    flexDirection: 'row',
    gap: 10,
    padding: space.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: p.border,
  },
}));
