/*
 * Shows photos as a full-screen row of pages, with a bar to close and save, and a hint at the
 * bottom. The outer component decides when the overlay opens, and the inner one holds the current
 * index, the zoom flag and the saving flag. Scrolling sets the index, which gives the counter its
 * number and the save button its photo. A page reports its zoom upwards, and while that flag is
 * true the list can't scroll and the hint is hidden.
 */
import { useEffect, useState } from 'react';
import {
  ActivityIndicator,
  FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ChatAttachment } from '@/api/chat';
import { Overlay } from '@/member-frame/kit/Overlay';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { Icon, type IconName } from '@/platform/Icon';
import { LightStatusBar } from '@/platform/StatusBar';
import { Touch } from '@/platform/Touch';
import { c } from '@/theme/tokens';
import { saveAttachment } from './saveAttachment';
import { ZoomablePage } from './ZoomablePage';

interface ImageViewerProps {
  visible: boolean;
  items: readonly ChatAttachment[];
  /** The index of the photo that is shown first. */
  startIndex: number;
  onClose: () => void;
}

/** Shows the photos of a chat in full screen, one on each page. */
export function ImageViewer({ visible, onClose, ...photos }: ImageViewerProps) {
  const [isReady, setReady] = useState(false);
  // An overlay keeps the colour that the status bar had when it opened. So change the colour first,
  // and open the overlay a frame later.
  useEffect(() => {
    // On closing, `visible` alone already makes `open` false, and `isReady` follows a frame later.
    // The cleanup cancels a frame that is still waiting, so opening and closing quickly can't
    // leave an outdated value behind.
    const frame = requestAnimationFrame(() => setReady(visible));
    return () => cancelAnimationFrame(frame);
  }, [visible]);
  return (
    <>
      {visible && <LightStatusBar />}
      <Overlay
        open={visible && isReady}
        onClose={onClose}
        accessibilityLabel="Photos"
        dim={1}
        edgeToEdge
        style={styles.layer}
      >
        <Pages key={photos.startIndex} onClose={onClose} {...photos} />
      </Overlay>
    </>
  );
}

/** Mounted each time the viewer opens, so its state starts again. */
function Pages({ items, startIndex, onClose }: Omit<ImageViewerProps, 'visible'>) {
  const { width, height } = useWindowDimensions();
  const { top, bottom } = useSafeAreaInsets();
  // `startIndex` gives only the first value. A different one takes effect through the key that the
  // viewer puts on this component, which mounts it again.
  const [index, setIndex] = useState(startIndex);
  // Repeats what the zoomed page knows itself. When a page loses its zoom without reporting it,
  // this flag has to be cleared here, or the list would stay locked.
  const [isZoomed, setZoomed] = useState(false);
  const [isSaving, setSaving] = useState(false);
  // This is undefined if the index lies outside the list, for example when the list is empty, so
  // `save` checks it first.
  const photo = items[index];
  // A new size of the window ends the zoom.
  useEffectWhen(`${width}x${height}`, () => setZoomed(false));

  function handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): void {
    // Rounding picks the page that fills more than half of the window. At a width of 400, an
    // offset of 190 gives page 0 and one of 210 gives page 1.
    const newIndex = Math.round(nativeEvent.contentOffset.x / width);
    // Both scroll callbacks end up here, often for the page that is already current. Without this
    // return, such an event would clear the flag while that page is still zoomed in.
    if (newIndex === index) return;
    setIndex(newIndex);
    setZoomed(false);
  }

  function save(): void {
    if (!photo) return;
    setSaving(true);
    // `saveAttachment` turns a failed download into an alert and still resolves, so the spinner
    // stops then too. The photo is taken at the moment of the tap, so a swipe during the download
    // doesn't change what is saved.
    void saveAttachment(photo).then(() => setSaving(false));
  }

  return (
    <View style={styles.fill}>
      <FlatList
        data={items}
        keyExtractor={({ id }) => String(id)}
        renderItem={({ item }) => (
          <ZoomablePage attachment={item} width={width} height={height} onZoomChange={setZoomed} />
        )}
        horizontal
        pagingEnabled
        scrollEnabled={!isZoomed}
        showsHorizontalScrollIndicator={false}
        initialScrollIndex={startIndex}
        getItemLayout={(_, itemIndex) => ({
          length: width,
          offset: width * itemIndex,
          index: itemIndex,
        })}
        initialNumToRender={1}
        // Each page that is rendered downloads a photo.
        windowSize={3}
        // Browsers don't call `onMomentumScrollEnd`.
        onScroll={handleScroll}
        scrollEventThrottle={100}
        onMomentumScrollEnd={handleScroll}
      />
      <View style={[styles.bar, { top: Math.max(28, top + 4) }]}>
        <RoundButton icon="close" label="Close" onPress={onClose} />
        {items.length > 1 && (
          <Text style={styles.counter}>{`${index + 1} of ${items.length}`}</Text>
        )}
        <RoundButton
          icon="download-outline"
          label="Download photo"
          busy={isSaving}
          onPress={save}
        />
      </View>
      {!isZoomed && (
        <Text style={[styles.hint, { bottom: Math.max(34, bottom + 10) }]}>
          {items.length > 1 ? 'Swipe for more · double-tap to zoom' : 'Double-tap to zoom'}
        </Text>
      )}
    </View>
  );
}

interface RoundButtonProps {
  icon: IconName;
  label: string;
  busy?: boolean;
  onPress: () => void;
}

/**
 * While `busy` is true, a spinner replaces the icon and presses are ignored. The close button
 * never gets `busy`, so members can leave the viewer during a save.
 */
function RoundButton({ icon, label, busy, onPress }: RoundButtonProps) {
  return (
    <Touch
      role="button"
      aria-label={label}
      aria-busy={busy}
      disabled={busy}
      hitSlop={10}
      onPress={onPress}
      style={styles.button}
    >
      {busy ? (
        <ActivityIndicator size="small" color={c.white} />
      ) : (
        <Icon name={icon} size={22} color={c.white} />
      )}
    </Touch>
  );
}

const styles = StyleSheet.create({
  layer: { backgroundColor: 'black' },
  fill: { flex: 1 },
  bar: {
    position: 'absolute',
    left: 14,
    right: 14,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  button: {
    width: 42,
    height: 42,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 21,
    backgroundColor: 'rgba(40,40,40,0.7)',
  },
  counter: { fontSize: 15, fontWeight: '600', color: c.white, pointerEvents: 'none' },
  hint: {
    position: 'absolute',
    left: 0,
    right: 0,
    fontSize: 13,
    textAlign: 'center',
    color: 'rgba(255,255,255,0.75)',
    pointerEvents: 'none',
  },
});
