/*
 * Loads the preferences, saves each change and draws the switches. A press shows its new value at
 * once as a pending one. When the save succeeds, the local copy is updated and onChanged tells the
 * inbox; when it fails, an alert appears and the copy stays as it was. The state lives in
 * usePreferences, which the screen calls itself, because it must know isNeeded even while
 * Preferences isn't rendered.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { memberRepository, type NotificationPref } from '@/member-frame/data/members';
import { Async, Card, Toggle } from '@/member-frame/kit';
import { showFailure } from '@/member-frame/kit/showFailure';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { Icon } from '@/platform/Icon';
import { c, radius, space, type } from '@/theme/tokens';

/**
 * Derived from the hook, so the component's prop follows whatever the hook returns.
 */
type PreferencesState = ReturnType<typeof usePreferences>;

/** The switches, one for each kind of notification. The inbox hides the kinds that are off. */
export function usePreferences(onChanged: () => void) {
  const load = useAsync(memberRepository.notificationPrefs, []);
  // A copy that a save can edit, so that the switches needn't be loaded again after each change.
  const [prefs, setPrefs] = useLocalCopy(load.data);
  const [isOpen, setOpen] = useState(false);

  const { pendingValueOf, change } = useOptimisticChanges<boolean>(async (kind, isEnabled) => {
    try {
      const kinds = await memberRepository.setNotificationPref(String(kind), isEnabled);
      // The server's answer wins over the requested value, which is used only if the reply doesn't
      // contain this kind. It must be ?? and not ||, since false is a valid answer: with ||, a
      // kind that was to be turned on but stayed off would show as on.
      const enabled = kinds.find((pref) => pref.kind === kind)?.enabled ?? isEnabled;
      // Builds on the previous list, not on prefs from the render, so that a save of another kind
      // that ended in the meantime isn't lost.
      setPrefs((previous) =>
        previous?.map((pref) => (pref.kind === kind ? { ...pref, enabled } : pref)),
      );
      // Called only after a successful save. Any earlier, the inbox could be loaded with the old
      // setting.
      onChanged();
    } catch (error) {
      // The error ends here, so a caller of change can ignore its promise. As the copy is
      // unchanged, the switch goes back once its value is no longer pending.
      showFailure(
        'Could not save',
        error,
        'We could not update that preference. Please try again.',
      );
    }
  });

  // A pending value comes first, even if it is false: a kind that is stored as on but is being
  // turned off shows as off. Without a pending value, the stored one counts.
  const isOn = ({ kind, enabled }: NotificationPref) => pendingValueOf(kind) ?? enabled;
  // Counts a switch as off while its save is still pending. Before the preferences have loaded,
  // this is false.
  const hasDisabledKind = prefs?.some((pref) => !isOn(pref)) ?? false;
  /**
   * Whether to show the switches even if the inbox is empty, because the member may have turned
   * some off.
   */
  const isNeeded = hasDisabledKind || Boolean(load.error);
  // The data must come after the spread, or the switches would show the loaded values instead of
  // the edited copy.
  return { load: { ...load, data: prefs }, isOpen, setOpen, isOn, isNeeded, change };
}

/** A button that opens the switches. */
export function Preferences({ prefs }: { prefs: PreferencesState }) {
  // The open state comes from the hook, so the panel is still open if the footer goes away and
  // returns.
  const { load, isOpen, setOpen, isOn, change } = prefs;
  return (
    <View>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={() => setOpen(!isOpen)}
        style={styles.bar}
      >
        <Icon name="options-outline" size={22} color={c.green} />
        <View style={styles.words}>
          <Text style={[type.body, styles.strong]}>Control what you receive</Text>
          <Text style={[type.small, styles.dark]}>Manage notification preferences</Text>
        </View>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={20} color={c.green} />
      </Pressable>
      {isOpen && (
        <Card>
          <Async load={load}>
            {(kinds) => (
              <>
                {kinds.map((pref, index) => (
                  <View key={pref.kind} style={[styles.pref, index > 0 && styles.divided]}>
                    <Text aria-hidden style={[type.body, styles.words]}>
                      {pref.label}
                    </Text>
                    <Toggle
                      accessibilityLabel={pref.label}
                      value={isOn(pref)}
                      onChange={(isEnabled) => void change(pref.kind, isEnabled)}
                    />
                  </View>
                ))}
                <Text style={[type.tiny, styles.note]}>
                  Turning a category off hides those notifications from your inbox. Account and
                  security notices always come through.
                </Text>
              </>
            )}
          </Async>
        </Card>
      )}
    </View>
  );
}

/**
 * The rows use divided from the second one on, so lines appear only between kinds.
 */
const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: space.sm,
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: c.greenSoft,
  },
  words: { flex: 1 },
  strong: { fontWeight: '700' },
  dark: { color: c.textSoft },
  pref: { flexDirection: 'row', alignItems: 'center', gap: space.sm, minHeight: 52 },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: c.border },
  note: { marginTop: space.sm },
});
