/*
 * Tells the member about a newer version, either on a page that blocks the app or in a banner that
 * can be closed. `isForced` picks the form, and both get the same download action. Only the banner
 * depends on the open state, so the forced page stays even after its download has started.
 */
import { useState } from 'react';
import { Modal, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Heading } from '@/member-frame/kit/Heading';
import { Icon } from '@/platform/Icon';
import { LiveRegion } from '@/platform/LiveRegion';
import { APP_VERSION } from '@/platform/settings';
import { useLayer } from '@/platform/tapRule';
import { openDownload, packageAddress } from '@/services/download';
import { colors } from '@/theme/colors';

export interface Update {
  /** The installed version may no longer be used. */
  isForced: boolean;
  /**
   * Has no leading "v", as the texts add one.
   */
  latestVersion: string;
  /**
   * If this is empty, both forms leave out its text.
   */
  changelog: string;
  /** The package's address. Empty for the usual one. */
  url: string;
}

export default function UpdateNotice(update: Update) {
  // Isn't stored anywhere, so a closed banner can come back at the next start. As a hook, it has
  // to run before the early returns, even though the forced page doesn't use it.
  const [isOpen, setOpen] = useState(true);
  const download = () => void openDownload(packageAddress(update.url));
  if (update.isForced) return <ForcedUpdate {...update} onUpdate={download} />;
  if (!isOpen) return null;
  const close = () => setOpen(false);
  return (
    <UpdateBanner
      {...update}
      onUpdate={() => {
        // The banner closes without waiting for the download, and doesn't come back if that fails.
        close();
        download();
      }}
      onClose={close}
    />
  );
}

/** Members can't close this, not even with the back button. */
function ForcedUpdate({ latestVersion, changelog, onUpdate }: Update & { onUpdate: () => void }) {
  useLayer(latestVersion);
  // Android's back button calls `onRequestClose`, which does nothing here. The button stays
  // usable, so a member who returns without having installed the update can start the download
  // again.
  return (
    <Modal transparent statusBarTranslucent animationType="fade" onRequestClose={() => {}}>
      <View style={styles.backdrop}>
        <View style={styles.page} aria-modal>
          <Text style={styles.sign} aria-hidden>
            🔄
          </Text>
          <Heading style={styles.heading} level={1}>
            Update Required
          </Heading>
          <Text style={styles.words}>
            A critical update is available. Please update to continue using Brivano.
          </Text>
          <Text style={styles.version}>
            v{APP_VERSION} → v{latestVersion}
          </Text>
          {changelog !== '' && (
            <ScrollView style={styles.changes}>
              <Text style={styles.words}>{changelog}</Text>
            </ScrollView>
          )}
          <Pressable
            onPress={onUpdate}
            role="button"
            style={({ pressed }) => [styles.button, styles.wide, pressed && styles.pressed]}
          >
            <Text style={styles.label}>Update Now</Text>
          </Pressable>
        </View>
      </View>
    </Modal>
  );
}

/**
 * The open state belongs to UpdateNotice, so the banner can only ask to be closed.
 */
interface UpdateBannerProps extends Update {
  onUpdate: () => void;
  onClose: () => void;
}

function UpdateBanner({ latestVersion, changelog, onUpdate, onClose }: UpdateBannerProps) {
  const { top } = useSafeAreaInsets();
  // Stays 8 below the top inset, but at least 40 from the top: an inset of 24 gives 40, and one of
  // 50 gives 58.
  return (
    <LiveRegion style={[styles.banner, { top: Math.max(40, top + 8) }]} urgent>
      <Text style={styles.smallSign} aria-hidden>
        🔄
      </Text>
      <View style={styles.middle}>
        <Text style={styles.title}>Update available — v{latestVersion}</Text>
        {changelog !== '' && (
          <Text style={styles.change} numberOfLines={1}>
            {changelog}
          </Text>
        )}
      </View>
      <View style={styles.actions}>
        <Pressable
          onPress={onUpdate}
          role="button"
          style={({ pressed }) => [styles.button, pressed && styles.pressed]}
        >
          <Text style={styles.label}>Update</Text>
        </Pressable>
        <Pressable onPress={onClose} role="button" aria-label="Close" style={styles.close}>
          <Icon name="close" size={20} color={colors.text2} />
        </Pressable>
      </View>
    </LiveRegion>
  );
}

/**
 * `changes` can shrink but not grow: a short changelog takes its own height, and a long one
 * scrolls, so that it doesn't push the button off the page. In a narrow banner, `actions` wraps
 * below `middle`, and its auto margin keeps it on the right. `pressed` has to follow `button` in a
 * style list, because the later background wins.
 */
const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: 24,
    backgroundColor: 'rgba(0,0,0,0.9)',
  },
  page: { width: '100%', maxWidth: 400, maxHeight: '100%', alignItems: 'center', gap: 12 },
  sign: { fontSize: 48 },
  heading: { color: '#FFFFFF', fontSize: 24, fontWeight: '800', textAlign: 'center' },
  words: { color: '#E5E7EB', fontSize: 15, lineHeight: 22, textAlign: 'center' },
  version: { color: colors.mint, fontSize: 14, fontWeight: '700' },
  changes: { flexGrow: 0, flexShrink: 1 },
  banner: {
    position: 'absolute',
    left: 12,
    right: 12,
    maxWidth: 616,
    marginHorizontal: 'auto',
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: 8,
    paddingVertical: 8,
    paddingLeft: 14,
    borderRadius: 16,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.bg1,
    boxShadow: '0 6px 20px rgba(11,31,22,0.18)',
  },
  smallSign: { fontSize: 20 },
  middle: { flexGrow: 1, flexBasis: 100 },
  actions: { flexDirection: 'row', marginLeft: 'auto' },
  title: { color: colors.text1, fontSize: 14, fontWeight: '700' },
  change: { marginTop: 2, color: colors.text2, fontSize: 12 },
  button: {
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 16,
    borderRadius: 12,
    backgroundColor: colors.btnBg,
  },
  wide: { alignSelf: 'stretch', marginTop: 8 },
  pressed: { backgroundColor: colors.btnBgHover },
  label: { color: colors.btnInk, fontSize: 15, fontWeight: '700' },
  close: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
