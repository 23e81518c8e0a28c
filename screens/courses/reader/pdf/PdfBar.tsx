/*
 * Renders the toolbar of a PDF lesson: page number, zoom, an optional save button and a menu that
 * switches between pages and text. Page and zoom come from `position`, and the other state comes
 * from the caller, so the bar only shows values and reports taps. In text mode the zoom controls
 * are disabled and show a dash, because zoom has no effect there.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card, pressedState } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { PlayerButton } from '@/screens/courses/reader/play/PlayerButton';
import { ZOOM_MAX, ZOOM_MIN } from '@/screens/courses/reader/positions';
import { c, space, type } from '@/theme/tokens';
import type { usePdfPosition } from './usePdfPosition';

interface PdfBarProps {
  position: ReturnType<typeof usePdfPosition>;
  /** Undefined until the document is open. */
  pageCount?: number;
  isTextMode: boolean;
  /**
   * Held by the caller. `onMenu` asks to open or close the menu, and choosing a mode calls
   * `onTextMode` without closing it here.
   */
  isMenuOpen: boolean;
  onMenu: () => void;
  onTextMode: () => void;
  /**
   * Without it, the save button is left out instead of being disabled.
   */
  onSave?: () => void;
}

export function PdfBar(props: PdfBarProps) {
  const { position, pageCount, isTextMode, isMenuOpen, onMenu, onTextMode, onSave } = props;
  const { page, zoom, zoomOut, zoomIn } = position;
  // Zoom is a factor, so 1.25 shows as "125%". The buttons compare the factor itself with ZOOM_MIN
  // and ZOOM_MAX, not this rounded number.
  const pct = Math.round(zoom * 100);
  // Until there is a page count, a dash stands in for the numbers and screen readers hear just
  // "Page". With one, they hear "Page 2 of 10" rather than "2 / 10".
  return (
    <>
      <View style={styles.bar}>
        <Text aria-label={pageCount ? `Page ${page} of ${pageCount}` : 'Page'} style={styles.page}>
          {pageCount ? `${page} / ${pageCount}` : '—'}
        </Text>
        <PlayerButton
          label="Zoom out"
          icon="remove-circle-outline"
          disabled={isTextMode || zoom <= ZOOM_MIN}
          onPress={zoomOut}
        />
        <Text
          aria-label={isTextMode ? 'Zoom does not apply in text mode' : `Zoom ${pct} percent`}
          style={[styles.zoom, isTextMode && styles.faint]}
        >
          {isTextMode ? '—' : `${pct}%`}
        </Text>
        <PlayerButton
          label="Zoom in"
          icon="add-circle-outline"
          disabled={isTextMode || zoom >= ZOOM_MAX}
          onPress={zoomIn}
        />
        {onSave && <PlayerButton label="Save a copy" icon="download-outline" onPress={onSave} />}
        <PlayerButton
          label="More options"
          icon="ellipsis-vertical"
          expanded={isMenuOpen}
          onPress={onMenu}
        />
      </View>
      {isMenuOpen && (
        <Card>
          <Pressable
            role="button"
            {...pressedState(isTextMode)}
            onPress={onTextMode}
            style={styles.choice}
          >
            <Icon name={isTextMode ? 'document-outline' : 'text'} size={20} color={c.green} />
            <Text style={styles.words}>{isTextMode ? 'Show the pages' : 'Read as text'}</Text>
          </Pressable>
          <Text style={type.small}>
            Text mode uses the words stored in the document. A scanned page has none.
          </Text>
        </Card>
      )}
    </>
  );
}

/**
 * Tabular digits all have the same width, so the page number doesn't shift while it counts. The
 * minimum width of the zoom text keeps the buttons beside it in place when "90%" becomes "100%" or
 * a dash.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', marginTop: 4 },
  page: { flex: 1, fontSize: 14, fontWeight: '700', fontVariant: ['tabular-nums'], color: c.text },
  zoom: { minWidth: 44, fontSize: 13, textAlign: 'center', color: c.muted },
  faint: { opacity: 0.5 },
  choice: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 44 },
  words: { ...type.body, fontWeight: '700' },
});
