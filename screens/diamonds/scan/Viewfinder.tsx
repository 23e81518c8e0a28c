/*
 * Draws the camera's picture with a status pill on top, the aiming frame in the middle and a bar
 * of controls below. Codes go from `QrCamera` straight to `scan.handleCode`, which drops repeats
 * and codes that arrive during a check, so nothing is filtered here. This component keeps just the
 * camera's own progress and the flash; whether a code is being checked, read or was refused comes
 * from `scan`, which the typed code shares.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { Icon, type IconName } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { QrCamera } from '@/platform/qrCamera';
import { Touch } from '@/platform/Touch';
import { c, radius, space } from '@/theme/tokens';
import { FRAME_SIZE, ScanLine } from './ScanLine';
import type { Scan } from './useScan';

const HEIGHT = 380;
/**
 * The placeholder and the aiming frame both end this far above the bottom, so they are centred in
 * the part that the bar leaves free. That part is 380 - 84 = 296 high, which puts the 190-high
 * frame 53 from its top and bottom.
 */
const BAR = 84;
/**
 * `ScanLine` has its own copy of this colour, so change both together.
 */
const BRIGHT = '#3DFF9B';

/** Shows the camera's picture, with buttons for the flash and the gallery. */
export function Viewfinder({ scan, hasCamera }: { scan: Scan; hasCamera: boolean }) {
  // Moves from "starting" to "ready" or "failed" as the camera reports. A failure takes `QrCamera`
  // off the screen, so nothing here leaves "failed" until the viewfinder is mounted again.
  const [camera, setCamera] = useState<'starting' | 'ready' | 'failed'>('starting');
  const [isTorchOn, setTorch] = useState(false);
  // The status shows the most urgent fact: a running check hides an older refusal, and a refusal
  // hides the camera's own state. A photo stays "reading" until its code has been checked, so the
  // gallery button can say "Reading…" while the pill says "Checking the code…".
  return (
    <View style={styles.finder}>
      {hasCamera && camera !== 'failed' ? (
        <QrCamera
          isTorchOn={isTorchOn}
          onReady={() => setCamera('ready')}
          onCode={scan.handleCode}
          onFail={() => setCamera('failed')}
        />
      ) : (
        <View style={styles.instead}>
          <Icon name="qr-code-outline" size={96} color="rgba(255,255,255,0.35)" />
        </View>
      )}
      <Status state={scan.isChecking ? 'checking' : scan.problem ? 'refused' : camera} />
      <View style={styles.aim}>
        <View style={styles.frame}>
          {CORNERS.map((corner, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: four corners stay four corners
            <View key={index} style={[styles.corner, corner]} />
          ))}
          <ScanLine />
        </View>
      </View>
      <View style={styles.bar}>
        <Control
          icon={isTorchOn ? 'flash' : 'flash-outline'}
          caption={isTorchOn ? 'Flash on' : 'Flash'}
          label={isTorchOn ? 'Flash on. Tap to turn off.' : 'Flash off. Tap to turn on.'}
          onPress={() => setTorch(!isTorchOn)}
        />
        <Text style={styles.hint}>Align the merchant QR inside the frame</Text>
        <Control
          icon="images-outline"
          caption={scan.isReading ? 'Reading…' : 'Gallery'}
          label="Choose a photo of the code from your gallery"
          busy={scan.isReading}
          disabled={scan.isReading || scan.isChecking}
          onPress={scan.choosePhoto}
        />
      </View>
    </View>
  );
}

/**
 * The first three keys are the values of the `camera` state, and the other two come from the scan.
 * `Status` takes its type from these keys, so a new camera state without an entry here fails to
 * compile.
 */
const STATES = {
  starting: { text: 'Starting camera…', dot: '#9AA3AF' },
  ready: { text: 'Camera ready', dot: BRIGHT },
  failed: { text: 'No camera', dot: '#9AA3AF' },
  checking: { text: 'Checking the code…', dot: '#FFB020' },
  // On a small phone, the reason is out of sight.
  refused: { text: 'That didn’t work. See below.', dot: '#FFB020' },
} as const;

function Status({ state }: { state: keyof typeof STATES }) {
  const { text, dot } = STATES[state];
  return (
    <LiveRegion role="status" style={styles.state}>
      <View style={[styles.dot, { backgroundColor: dot }]} />
      <Text style={styles.stateText}>{text}</Text>
    </LiveRegion>
  );
}

interface ControlProps {
  icon: IconName;
  caption: string;
  /** The label for screen readers. */
  label: string;
  /**
   * Swaps the icon for a spinner of the same size, so the caption doesn't move. It doesn't block
   * taps; pass `disabled` for that.
   */
  busy?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/**
 * The caption is cut to one line in a narrow button, so the full meaning goes into `label`, which
 * is what a screen reader gets.
 */
function Control({ icon, caption, label, busy, disabled, onPress }: ControlProps) {
  return (
    <Touch
      role="button"
      aria-label={label}
      aria-disabled={Boolean(disabled)}
      disabled={disabled}
      onPress={onPress}
      style={[styles.control, disabled && styles.off]}
    >
      {busy ? (
        <ActivityIndicator size={22} color={c.white} />
      ) : (
        <Icon name={icon} size={22} color={c.white} />
      )}
      <Text numberOfLines={1} style={styles.caption}>
        {caption}
      </Text>
    </Touch>
  );
}

const LINE = 4;
/**
 * Each corner is a small square pinned to two edges of the frame, with borders on those two sides
 * alone. `borderColor` and the size come from `styles.corner`, so an entry here holds just what
 * differs.
 */
const CORNERS = [
  { top: 0, left: 0, borderTopWidth: LINE, borderLeftWidth: LINE, borderTopLeftRadius: 14 },
  { top: 0, right: 0, borderTopWidth: LINE, borderRightWidth: LINE, borderTopRightRadius: 14 },
  {
    bottom: 0,
    left: 0,
    borderBottomWidth: LINE,
    borderLeftWidth: LINE,
    borderBottomLeftRadius: 14,
  },
  {
    bottom: 0,
    right: 0,
    borderBottomWidth: LINE,
    borderRightWidth: LINE,
    borderBottomRightRadius: 14,
  },
] as const;

/**
 * `aim` lies over the whole picture and lets touches through with `pointerEvents`. `finder` hides
 * its overflow so that the picture and the bar follow the rounded corners.
 */
const styles = StyleSheet.create({
  finder: {
    height: HEIGHT,
    marginBottom: space.md,
    borderRadius: radius.lg,
    overflow: 'hidden',
    backgroundColor: '#0B1512',
  },
  instead: {
    ...StyleSheet.absoluteFill,
    bottom: BAR,
    alignItems: 'center',
    justifyContent: 'center',
  },
  state: {
    position: 'absolute',
    top: 12,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    paddingHorizontal: 12,
    paddingVertical: 6,
    borderRadius: radius.pill,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  stateText: { fontSize: 13, fontWeight: '600', color: c.white },
  aim: {
    ...StyleSheet.absoluteFill,
    bottom: BAR,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  frame: { width: FRAME_SIZE, height: FRAME_SIZE },
  corner: { position: 'absolute', width: 34, height: 34, borderColor: BRIGHT },
  bar: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    height: BAR,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.sm,
    backgroundColor: 'rgba(0,0,0,0.6)',
  },
  control: { width: 76, minHeight: 60, gap: 4, alignItems: 'center', justifyContent: 'center' },
  off: { opacity: 0.5 },
  caption: { fontSize: 12, fontWeight: '600', color: c.white },
  hint: { flex: 1, fontSize: 13, lineHeight: 17, textAlign: 'center', color: c.white },
});
