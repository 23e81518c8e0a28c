/*
 * Shows one photo at the size of the window and turns touches into zoom. Touches reach the zoom
 * object by two routes: the pan responder passes on moving fingers, and the pressable passes on
 * taps with their time. The zoom object answers with a transform and whether it has settled, which
 * become state and are drawn by the animated wrapper. The parent hears only about settled changes.
 */
import { type ReactNode, useState } from 'react';
import {
  ActivityIndicator,
  PanResponder,
  Pressable,
  StyleSheet,
  Text,
  View,
  type ViewStyle,
} from 'react-native';
import type { ChatAttachment } from '@/api/chat';
import { Eased } from '@/platform/Eased';
import { Icon } from '@/platform/Icon';
import { RemoteImage } from '@/platform/RemoteImage';
import { useAttachmentCopy } from '@/services/chat/attachments';
import { c } from '@/theme/tokens';
import { createZoom, isZoomed, NO_ZOOM, type Transform } from './zoom';

interface ZoomablePageProps {
  attachment: ChatAttachment;
  /** The width and height of the window. */
  width: number;
  height: number;
  onZoomChange: (isZoomedIn: boolean) => void;
}

/** Shows one photo. Members zoom in with two fingers or a double tap. */
export function ZoomablePage({ attachment, width, height, onZoomChange }: ZoomablePageProps) {
  const { uri, isRefused, onShown, onShowFailed } = useAttachmentCopy(attachment.id);
  return (
    <View style={[styles.page, { width, height }]}>
      {isRefused ? (
        <>
          <Icon name="image-outline" size={44} color="rgba(255,255,255,0.5)" />
          <Text style={styles.unavailable}>Image unavailable</Text>
        </>
      ) : uri ? (
        // The key resets the zoom when the size of the window changes.
        <Zoomable key={`${width}x${height}`} width={width} height={height} onZoom={onZoomChange}>
          <RemoteImage source={{ uri }} fit="contain" onLoad={onShown} onError={onShowFailed} />
        </Zoomable>
      ) : (
        <ActivityIndicator size="large" color={c.white} />
      )}
    </View>
  );
}

interface ZoomableProps {
  width: number;
  height: number;
  onZoom: (isZoomedIn: boolean) => void;
  children: ReactNode;
}

function Zoomable({ width, height, onZoom, children }: ZoomableProps) {
  const [{ transform, isSettled }, setView] = useState({ transform: NO_ZOOM, isSettled: true });
  // The initialiser runs once for each mount, so renders during a pinch keep the same zoom object
  // and its progress. It also keeps the first page size and the first `onZoom`. A new size
  // therefore needs a new mount, which the key on this component brings about.
  const [{ responder, tap }] = useState(() =>
    createGestures({ width, height }, (next, hasSettled) => {
      setView({ transform: next, isSettled: hasSettled });
      // Steps in the middle of a gesture aren't reported, so the viewer and its list don't render
      // again for each movement of a finger.
      if (hasSettled) onZoom(isZoomed(next));
    }),
  );
  // Otherwise a browser would zoom or scroll the whole page.
  const touchStyle = { touchAction: isZoomed(transform) ? 'none' : 'pan-x' } as ViewStyle;
  return (
    <View {...responder.panHandlers} style={[styles.fill, touchStyle]}>
      <Pressable
        role="img"
        aria-label="Photo"
        onPress={() => tap(Date.now())}
        style={[styles.fill, touchStyle]}
      >
        <Eased to={transform} ms={isSettled ? 220 : 0} spring={isSettled} style={styles.fill}>
          {children}
        </Eased>
      </Pressable>
    </View>
  );
}

/**
 * Connects React Native's gesture callbacks to one zoom object. A grant begins a gesture and moves
 * update it. Release and termination both end it, so a gesture that the system interrupts doesn't
 * stay open.
 */
function createGestures(
  page: { width: number; height: number },
  show: (transform: Transform, isSettled: boolean) => void,
) {
  const zoom = createZoom({ ...page, show });
  const responder = PanResponder.create({
    onMoveShouldSetPanResponder: ({ nativeEvent }, travel) =>
      zoom.handlesMove(nativeEvent.touches, travel),
    // Captures two fingers, so that they don't count as a tap on the photo.
    onMoveShouldSetPanResponderCapture: ({ nativeEvent }, travel) =>
      zoom.handlesMove(nativeEvent.touches, travel),
    onPanResponderGrant: ({ nativeEvent }) => zoom.begin(nativeEvent.touches),
    onPanResponderMove: ({ nativeEvent }, travel) => zoom.move(nativeEvent.touches, travel),
    onPanResponderRelease: ({ nativeEvent }, travel) => zoom.end(nativeEvent.touches, travel),
    onPanResponderTerminate: ({ nativeEvent }, travel) => zoom.end(nativeEvent.touches, travel),
    // Another responder that asks for the gesture is refused, so a drag or pinch isn't taken over
    // halfway.
    onPanResponderTerminationRequest: () => false,
  });
  // `tap` is handed over without its object, so it must work without `this`.
  return { responder, tap: zoom.tap };
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  fill: { width: '100%', height: '100%' },
  unavailable: { marginTop: 10, fontSize: 15, color: 'rgba(255,255,255,0.8)' },
});
