import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card, pressedState } from '../../../../member-frame/kit';
import { Icon } from '../../../../platform/Icon';
import { c, space, type } from '../../../../theme/tokens';
import { PlayerButton } from '../play/PlayerButton';
import { ZOOM_MAX, ZOOM_MIN } from '../positions';
import type { usePdfPlace } from './usePdfPlace';

interface PdfBarProps {
  place: ReturnType<typeof usePdfPlace>;
  /** Undefined until the document is open. */
  pageCount?: number;
  asText: boolean;
  menu: boolean;
  onMenu: () => void;
  onAsText: () => void;
  onSave?: () => void;
}

export function PdfBar(props: PdfBarProps) {
  const { place, pageCount, asText, menu, onMenu, onAsText, onSave } = props;
  const { page, zoom, zoomOut, zoomIn } = place;
  const pct = Math.round(zoom * 100);
  return (
    <>
      <View style={styles.bar}>
        <Text aria-label={pageCount ? `Page ${page} of ${pageCount}` : 'Page'} style={styles.page}>
          {pageCount ? `${page} / ${pageCount}` : '—'}
        </Text>
        <PlayerButton
          label="Zoom out"
          icon="remove-circle-outline"
          disabled={asText || zoom <= ZOOM_MIN}
          onPress={zoomOut}
        />
        <Text
          aria-label={asText ? 'Zoom does not apply in text mode' : `Zoom ${pct} percent`}
          style={[styles.zoom, asText && styles.faint]}
        >
          {asText ? '—' : `${pct}%`}
        </Text>
        <PlayerButton
          label="Zoom in"
          icon="add-circle-outline"
          disabled={asText || zoom >= ZOOM_MAX}
          onPress={zoomIn}
        />
        {onSave && <PlayerButton label="Save a copy" icon="download-outline" onPress={onSave} />}
        <PlayerButton
          label="More options"
          icon="ellipsis-vertical"
          expanded={menu}
          onPress={onMenu}
        />
      </View>
      {menu && (
        <Card>
          <Pressable
            role="button"
            {...pressedState(asText)}
            onPress={onAsText}
            style={styles.choice}
          >
            <Icon name={asText ? 'document-outline' : 'text'} size={20} color={c.green} />
            <Text style={styles.words}>{asText ? 'Show the pages' : 'Read as text'}</Text>
          </Pressable>
          <Text style={type.small}>
            Text mode uses the words stored in the document. A scanned page has none.
          </Text>
        </Card>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', marginTop: 4 },
  page: { flex: 1, fontSize: 14, fontWeight: '700', fontVariant: ['tabular-nums'], color: c.text },
  zoom: { minWidth: 44, fontSize: 13, textAlign: 'center', color: c.muted },
  faint: { opacity: 0.5 },
  choice: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 44 },
  words: { ...type.body, fontWeight: '700' },
});
