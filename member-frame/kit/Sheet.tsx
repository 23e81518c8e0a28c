import type { ReactNode } from 'react';
import { type DimensionValue, Pressable, ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '@/platform/Icon';
import { radius, space, type } from '@/theme/tokens';
import { Heading } from './Heading';
import { Overlay } from './Overlay';
import { paletteStyles, usePalette } from './palette';

interface SheetProps {
  open: boolean;
  onClose: () => void;
  title: string;
  /** Only screen readers get the title, if the content shows what the sheet is for. */
  untitled?: boolean;
  /** Cuts off a long title, such as one that contains a name. */
  oneLine?: boolean;
  /** A line under the title. */
  hint?: string;
  /** Shows a cross beside the title, for a sheet without a close button of its own. */
  withCross?: boolean;
  /** How dark the window behind the sheet gets, from 0 to 1. */
  dim?: number;
  /** The maximum height of the sheet. */
  maxHeight?: DimensionValue;
  /** Narrower and not at the edge, for wide windows. */
  isFloating?: boolean;
  /** Scrolls the whole content if there is no room for it, such as above the keyboard. */
  scroll?: boolean;
  children: ReactNode;
}

/** A panel at the bottom of the window, above the keyboard. */
export function Sheet(props: SheetProps) {
  const {
    open,
    onClose,
    title,
    untitled,
    oneLine,
    hint,
    withCross,
    dim,
    maxHeight,
    isFloating,
    scroll,
    children,
  } = props;
  const palette = usePalette();
  const styles = stylesFor(palette);
  const { bottom } = useSafeAreaInsets();
  const content = (
    <>
      {hint ? <Text style={[type.small, styles.hint]}>{hint}</Text> : null}
      {children}
    </>
  );
  return (
    <Overlay
      open={open}
      onClose={onClose}
      accessibilityLabel={title}
      dim={dim}
      from="bottom"
      edgeToEdge
      style={styles.layer}
    >
      <View
        style={[
          styles.panel,
          { paddingBottom: scroll ? bottom : bottom + space.lg },
          maxHeight !== undefined && { maxHeight },
          isFloating && styles.afloat,
        ]}
      >
        <View style={styles.handle} />
        {!untitled && (
          <View style={styles.head}>
            <Heading numberOfLines={oneLine ? 1 : undefined} style={[type.h3, styles.title]}>
              {title}
            </Heading>
            {withCross && (
              <Pressable role="button" aria-label="Close" onPress={onClose} style={styles.cross}>
                <Icon name="close" size={22} color={palette.muted} />
              </Pressable>
            )}
          </View>
        )}
        {scroll ? (
          <ScrollView
            keyboardShouldPersistTaps="handled"
            style={styles.scroll}
            contentContainerStyle={styles.content}
          >
            {content}
          </ScrollView>
        ) : (
          content
        )}
      </View>
    </Overlay>
  );
}

const stylesFor = paletteStyles((p) => ({
  layer: { alignItems: 'center', justifyContent: 'flex-end' },
  panel: {
    width: '100%',
    maxWidth: 600,
    maxHeight: '80%',
    paddingTop: space.sm,
    paddingHorizontal: space.lg,
    borderTopLeftRadius: radius.lg,
    borderTopRightRadius: radius.lg,
    backgroundColor: p.card,
  },
  afloat: {
    maxWidth: 460,
    marginBottom: 40,
    paddingBottom: space.lg,
    borderBottomLeftRadius: radius.lg,
    borderBottomRightRadius: radius.lg,
  },
  handle: {
    alignSelf: 'center',
    width: 40,
    height: 4,
    marginBottom: space.md,
    borderRadius: 2,
    backgroundColor: p.border,
  },
  head: { flexDirection: 'row', alignItems: 'center', marginBottom: space.sm },
  title: { flex: 1, color: p.text },
  cross: {
    width: 44,
    height: 44,
    marginVertical: -10,
    marginRight: -11,
    alignItems: 'center',
    justifyContent: 'center',
  },
  hint: { marginBottom: space.sm },
  scroll: { flexGrow: 0 },
  content: { paddingBottom: space.lg },
}));
