/*
 * Draws the recorder's buttons in a column at the right edge and passes each press to the
 * recording service. Two flags of the shared state choose the buttons: while armed, the camera
 * modes and Start are shown; during a recording, a press on the clock opens the modes again, with
 * Stop, Flip and Mic. The clock and its warning are a separate component with their own
 * subscription to the seconds. The functions that can leave the recorder, close and stop, receive
 * the navigation function.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Disc } from '@/member-frame/kit/Disc';
import { pressedState } from '@/member-frame/kit/pressed';
import { Eased } from '@/platform/Eased';
import { Icon, type IconName } from '@/platform/Icon';
import {
  type CameraMode,
  changeRecording,
  closeRecorder,
  globalSeconds,
  recording,
  startRecording,
  stopRecording,
} from '@/services/videos/recording';
import { colors } from '@/theme/colors';
import { minutesAndSeconds } from '@/utils/dates';
import type { Navigate } from '@/utils/routes';
import { useStore } from '@/utils/store';
import { flipCamera } from './actions';

const RED = '#FF7B72';
const YELLOW = '#FACC15';

/**
 * The order here is the order of the buttons. Exactly one is marked as selected, the one whose
 * mode equals the state's cameraMode.
 */
const MODES: { label: string; mode: CameraMode; icon: IconName }[] = [
  { label: 'Face', mode: 'full', icon: 'happy-outline' },
  { label: 'Both', mode: 'bubble', icon: 'phone-portrait-outline' },
  { label: 'Screen', mode: 'off', icon: 'desktop-outline' },
];

/** The recorder's controls at the edge of the screen. While it records, only the clock is shown. */
export function RecorderPanel({ go }: { go: Navigate }) {
  // While this is true, the modes and Start are shown and the clock can't be pressed. It also
  // keeps Stop, Flip and Mic hidden, whatever panelExpanded says.
  const recArmed = useStore(recording, (state) => state.recArmed);
  const panelExpanded = useStore(recording, (state) => state.panelExpanded);
  const cameraMode = useStore(recording, (state) => state.cameraMode);
  const micOn = useStore(recording, (state) => state.micOn);
  return (
    <View style={styles.panel}>
      <Pressable
        role="button"
        aria-label="Close the recorder"
        onPress={() => void closeRecorder(go)}
        style={styles.close}
      >
        <Disc size={26} background={GROUND}>
          <Icon name="close" size={16} color="#FFFFFF" />
        </Disc>
      </Pressable>
      <TimerPill />
      {(panelExpanded || recArmed) &&
        MODES.map(({ label, mode, icon }) => (
          <PanelButton
            key={mode}
            label={label}
            icon={icon}
            selected={cameraMode === mode}
            color={cameraMode === mode ? colors.green : undefined}
            onPress={() => changeRecording({ cameraMode: mode })}
          />
        ))}
      {recArmed && (
        <PanelButton
          label="Start"
          icon="play"
          color={colors.green}
          onPress={() => void startRecording(recording.get().topic)}
        />
      )}
      {panelExpanded && !recArmed && (
        <>
          <PanelButton
            label="Stop"
            icon="stop"
            color={RED}
            onPress={() => void stopRecording(go)}
          />
          <PanelButton label="Flip" icon="camera-reverse-outline" onPress={flipCamera} />
          {/* The recorder can't mute, so this only shows whether there is sound. */}
          <PanelButton
            label="Mic"
            icon={micOn ? 'mic' : 'mic-off'}
            selected={micOn}
            color={micOn ? RED : undefined}
          />
        </>
      )}
    </View>
  );
}

/**
 * Shows the seconds and opens or closes the controls. It reads the seconds itself, so that the
 * panel around it doesn't have to subscribe to a value that changes during the whole recording.
 */
function TimerPill() {
  const { recArmed, panelExpanded, isGlobalRecording, filming } = useStore(recording);
  const seconds = useStore(globalSeconds);
  // The recording counts as running, but no video is being made. Before the start both flags may
  // be false, and that needs no warning.
  const isSilent = isGlobalRecording && !filming;
  // The clock is also the button's accessible name, for example "0:07", or "No video, 0:07" if
  // nothing is filmed.
  const clock = minutesAndSeconds(seconds);
  return (
    <Pressable
      role="button"
      aria-label={`${isSilent ? 'No video, ' : ''}${clock}`}
      aria-expanded={panelExpanded}
      aria-disabled={recArmed}
      disabled={recArmed}
      onPress={() => changeRecording({ panelExpanded: !panelExpanded })}
      style={styles.pill}
    >
      <View style={styles.row}>
        <View style={styles.dot} />
        {isGlobalRecording && !panelExpanded && <BouncingChevron />}
        {panelExpanded && <Icon name="chevron-up" size={14} color="#FFFFFF" />}
      </View>
      <Text allowFontScaling={false} style={styles.clock}>
        {clock}
      </Text>
      {isSilent && (
        <Text allowFontScaling={false} style={styles.silent}>
          No video
        </Text>
      )}
    </Pressable>
  );
}

/**
 * Shows that the closed clock can be opened. It is mounted only during a recording with closed
 * controls, so the movement ends as soon as they open.
 */
function BouncingChevron() {
  // Each rest flips the target between 6 and 0, which starts the next movement of 500 ms, so the
  // bounce goes on until the component is unmounted.
  const [isDown, setDown] = useState(true);
  return (
    <Eased from={{ y: 0 }} to={{ y: isDown ? 6 : 0 }} ms={500} onRest={() => setDown(!isDown)}>
      <Icon name="chevron-down" size={14} color="#FFFFFF" />
    </Eased>
  );
}

/**
 * What one button of the column needs. The colour is used for the icon and the label alike, and
 * white is the default.
 */
interface PanelButtonProps {
  label: string;
  icon: IconName;
  color?: string;
  /**
   * Left out for buttons that aren't a choice, such as Start and Stop, so that it differs from
   * false.
   */
  selected?: boolean;
  /** `undefined` if the button can't be pressed. */
  onPress?: () => void;
}

/**
 * A button without onPress is disabled for touches and for screen readers, but it keeps its full
 * colour. Mic uses this to show a state that can't be changed.
 */
function PanelButton({ label, icon, color = '#FFFFFF', selected, onPress }: PanelButtonProps) {
  return (
    <Pressable
      role="button"
      aria-label={label}
      {...pressedState(selected)}
      aria-disabled={!onPress}
      disabled={!onPress}
      onPress={onPress}
      style={({ pressed }) => [styles.button, pressed && styles.pressed]}
    >
      <Icon name={icon} size={20} color={color} />
      <Text allowFontScaling={false} style={[styles.label, { color }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Declared below the components that use it. That works because they read it only when they
 * render, after the whole module has run; the styles below read it at once, so it must stay above
 * them.
 */
const GROUND = 'rgba(11,31,22,0.88)';

/**
 * The column reaches from 80 below the top to the bottom of the window, and its height decides
 * when the buttons wrap. The panel takes no touches itself, so the empty part below the buttons
 * doesn't block the page.
 */
const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: 80,
    right: 4,
    bottom: 0,
    width: 64,
    // In low windows, the last buttons are in a second column on the left.
    flexWrap: 'wrap-reverse',
    gap: 2,
    pointerEvents: 'box-none',
  },
  // As small as it looks, because it may cover a button of the page.
  close: { alignSelf: 'flex-start', marginTop: 18 },
  pill: {
    width: 64,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 16,
    paddingVertical: 6,
    backgroundColor: GROUND,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6, height: 18 },
  dot: { width: 10, height: 10, borderRadius: 5, backgroundColor: RED },
  clock: { fontSize: 14, fontWeight: '800', fontVariant: ['tabular-nums'], color: '#FFFFFF' },
  silent: { fontSize: 10, fontWeight: '700', color: YELLOW },
  button: {
    width: 64,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 14,
    backgroundColor: GROUND,
  },
  pressed: { opacity: 0.7 },
  label: { fontSize: 11, fontWeight: '700' },
});
