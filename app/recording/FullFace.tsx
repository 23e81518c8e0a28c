/*
 * Fills the screen, except for a margin, with the camera preview and puts a label and two buttons
 * over it. The buttons don't change anything here: they write the camera mode or direction to the
 * shared recording state, and the overlay that subscribes to it replaces this view with the
 * bubble. A camera that fails switches the mode to off, which removes this view too.
 */
import type { ComponentType } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { CameraPreviewProps } from '@/platform/types';
import { changeRecording, recording } from '@/services/videos/recording';
import { colors } from '@/theme/colors';
import { useStore } from '@/utils/store';
import { flipCamera, hideFace } from './actions';

/** Shows the member's face instead of the screen. */
export function FullFace({ Camera }: { Camera: ComponentType<CameraPreviewProps> }) {
  // Selects one field, because nothing else of the recording state is drawn here.
  const facing = useStore(recording, (state) => state.facing);
  return (
    <View style={styles.frame}>
      <Camera facing={facing} onFail={hideFace} />
      <Text style={styles.label}>Full Face Mode</Text>
      <Pressable
        role="button"
        aria-label="Shrink to a bubble"
        onPress={() => changeRecording({ cameraMode: 'bubble' })}
        style={[styles.button, styles.left]}
      >
        <Text style={styles.sign}>○</Text>
      </Pressable>
      <Pressable
        role="button"
        aria-label="Flip camera"
        onPress={flipCamera}
        style={[styles.button, styles.right]}
      >
        <Text style={styles.sign}>🔄</Text>
      </Pressable>
    </View>
  );
}

/**
 * The hidden overflow clips the camera picture to the rounded frame. The radius of 22 is half of
 * the buttons' 44, which makes them round.
 */
const styles = StyleSheet.create({
  frame: {
    position: 'absolute',
    top: 16,
    right: 16,
    bottom: 16,
    left: 16,
    overflow: 'hidden',
    borderWidth: 3,
    borderColor: colors.green,
    borderRadius: 24,
    backgroundColor: '#000000',
  },
  label: {
    position: 'absolute',
    top: 14,
    alignSelf: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderRadius: 16,
    overflow: 'hidden',
    fontSize: 13,
    fontWeight: '700',
    color: '#FFFFFF',
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  button: {
    position: 'absolute',
    bottom: 12,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  left: { left: 16 },
  right: { right: 16 },
  sign: { fontSize: 19, color: '#FFFFFF' },
});
