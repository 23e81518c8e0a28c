/*
 * Lays the camera picture, the controls and a watermark over the current screen, according to the
 * shared recording state. Changes in that state decide which parts are mounted, and the navigation
 * function is only handed on to the panel. The layer itself lets touches through, so the screen
 * below stays usable between the parts.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PUBLIC_WEB_ORIGIN } from '@/platform/settings';
import { figures } from '@/services/headerFigures';
import { recording } from '@/services/videos/recording';
import type { Navigate, RouteKey } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { FaceBubble } from './FaceBubble';
import { FullFace } from './FullFace';
import { RecorderPanel } from './RecorderPanel';

interface RecorderOverlayProps {
  routeKey: RouteKey;
  go: Navigate;
}

/**
 * Renders everything that a recording shows above the screens. Each part subscribes to the state
 * itself.
 */
export default function RecorderOverlay({ routeKey, go }: RecorderOverlayProps) {
  const isGlobalRecording = useStore(recording, (state) => state.isGlobalRecording);
  const cameraMode = useStore(recording, (state) => state.cameraMode);
  const Camera = useStore(recording, (state) => state.Camera);
  // No camera is mounted before the recording starts, even if the state already holds a component
  // for it. The value is then false, which React renders as nothing.
  const FaceCamera = isGlobalRecording && Camera;
  return (
    <View style={styles.layer}>
      {FaceCamera && cameraMode === 'full' && <FullFace Camera={FaceCamera} />}
      {FaceCamera && cameraMode === 'bubble' && <FaceBubble Camera={FaceCamera} />}
      {routeKey !== 'studio-record' && <RecorderPanel go={go} />}
      {isGlobalRecording && <Watermark />}
    </View>
  );
}

/** Shows the member's referral code, so that viewers of the video can join with it. */
function Watermark() {
  const code = useStore(figures, (state) => state.referralCode);
  // Without a code there is nothing to join with, so the site's address is left out as well.
  if (!code) return null;
  return (
    <View style={styles.watermark}>
      <Text allowFontScaling={false} style={[styles.mark, styles.code]}>
        {code}
      </Text>
      <Text allowFontScaling={false} style={[styles.mark, styles.site]}>
        {PUBLIC_WEB_ORIGIN.replace(/^https?:\/\//, '')}
      </Text>
    </View>
  );
}

/**
 * The layer covers everything but passes on touches that miss its children. The watermark takes
 * none at all, so buttons under it can still be pressed.
 */
const styles = StyleSheet.create({
  layer: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  watermark: {
    position: 'absolute',
    right: 12,
    bottom: 80,
    alignItems: 'flex-end',
    pointerEvents: 'none',
  },
  mark: {
    color: '#FFFFFF',
    textShadowColor: 'rgba(0,0,0,0.85)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 4,
  },
  code: { fontSize: 24, fontWeight: '900', letterSpacing: 1 },
  site: { fontSize: 11, fontWeight: '600' },
});
