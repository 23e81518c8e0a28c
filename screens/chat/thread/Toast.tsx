/*
 * Provides a brief notice in two parts: `useToast` holds the text and its timer, and `Toast` draws
 * it. The caller renders `Toast` while `toast` is defined.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useEffectWhen } from '@/member-frame/kit/useEffectWhen';
import { LiveRegionText } from '@/platform/LiveRegion';
import { c } from '@/theme/tokens';

const SHOWN_MS = 1_800;

/**
 * A short message that disappears automatically. Calling `showToast` with the same text again
 * starts the time again.
 */
export function useToast() {
  // The text is wrapped in an object because each call then stores a new reference, even for equal
  // text, and the effect sees a change.
  const [toast, setToast] = useState<{ text: string }>();
  useEffectWhen(toast, () => setToast(undefined), SHOWN_MS);
  return { toast: toast?.text, showToast: (text: string) => setToast({ text }) };
}

/**
 * The layer spans the full width but ignores touches, so the content beneath it stays usable.
 */
export function Toast({ text }: { text: string }) {
  return (
    <View style={styles.layer}>
      <LiveRegionText role="status" style={styles.toast}>
        {text}
      </LiveRegionText>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    right: 0,
    bottom: 96,
    left: 0,
    alignItems: 'center',
    pointerEvents: 'none',
  },
  toast: {
    paddingHorizontal: 16,
    paddingVertical: 9,
    borderRadius: 18,
    overflow: 'hidden',
    fontSize: 14,
    color: c.white,
    backgroundColor: 'rgba(20,24,32,0.9)',
  },
});
