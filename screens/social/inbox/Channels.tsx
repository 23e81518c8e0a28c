/*
 * Draws a card with a Do Not Disturb switch and a table of push and email switches, one row for
 * each kind of notification. The values live in `useSwitches`: the card hands its load to Async,
 * reads each switch with isOn, and passes a tap on to change. A string key is all that ties a
 * switch to its setting.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Async, Card, Toggle } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import { Glyph } from './styles';
import { useSwitches } from './useSwitches';

/**
 * `type` becomes part of the setting keys and is also the React key of the row, so it must be
 * unique and renaming it points the switches at other settings. `label` is only text.
 */
const CHANNELS = [
  { label: 'Tasks', type: 'task' },
  { label: 'Money', type: 'money' },
  { label: 'Test', type: 'test' },
  { label: 'Badges', type: 'badge' },
  { label: 'Account', type: 'account' },
];

/** Switches for the notifications that also come by push or email. */
export function Channels({ onSettings }: { onSettings: () => void }) {
  const { load, isOn, change } = useSwitches();
  // Called as a function and not used as a component, because a component defined in here would be
  // a new one at each render and mount its switches again. The row for 'task' uses the keys
  // push_task and email_task. `void` drops the promise, so a failed change has to be handled in
  // the hook.
  const renderToggle = (key: string, label: string, color?: string) => (
    <Toggle
      accessibilityLabel={label}
      value={isOn(key)}
      color={color}
      onChange={(isEnabled) => void change(key, isEnabled)}
    />
  );
  // The heading, the explanation and the link stand outside Async, so they don't depend on the
  // switches being loaded.
  return (
    <Card>
      <Text style={styles.heading}>CHANNELS</Text>
      <Text style={styles.text}>
        This inbox always holds everything. Push and email are per-event and set separately.
      </Text>
      <Async load={load}>
        {() => (
          <>
            <View style={styles.row}>
              <Glyph name="moon" color={colors.text2} />
              <Text style={styles.label}>Do Not Disturb</Text>
              {renderToggle('dnd_enabled', 'Do Not Disturb', colors.red)}
            </View>
            <Text style={styles.title}>Notification channels</Text>
            <View style={styles.row}>
              <Text style={styles.label} />
              <Text style={styles.column}>PUSH</Text>
              <Text style={styles.column}>EMAIL</Text>
            </View>
            {CHANNELS.map(({ label, type }) => (
              <View key={type} style={styles.row}>
                <Text style={styles.label}>{label}</Text>
                <View style={styles.cell}>{renderToggle(`push_${type}`, `${label}: Push`)}</View>
                <View style={styles.cell}>{renderToggle(`email_${type}`, `${label}: Email`)}</View>
              </View>
            ))}
          </>
        )}
      </Async>
      <Pressable role="link" onPress={onSettings} style={styles.row}>
        <Text style={styles.link}>Notification settings →</Text>
      </Pressable>
    </Card>
  );
}

/**
 * `column` and `cell` must keep the same width. With the empty label in the header row filling the
 * space that the labels fill below, this puts PUSH and EMAIL right above their switches.
 */
const styles = StyleSheet.create({
  heading: { fontSize: 12, fontWeight: '800', letterSpacing: 0.6, color: colors.text2 },
  text: { marginTop: 4, fontSize: 13, lineHeight: 19, color: colors.text2 },
  title: { ...mintType.label, marginTop: 8 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, minHeight: 44 },
  label: { flex: 1, fontSize: 14, fontWeight: '600', color: colors.text1 },
  column: { width: 60, fontSize: 11, fontWeight: '700', textAlign: 'center', color: colors.text2 },
  cell: { width: 60, alignItems: 'center' },
  link: { fontSize: 14, fontWeight: '700', color: colors.greenVal },
});
