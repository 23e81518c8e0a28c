/*
 * Shows the old and new text of each change, then an optional warning and the two buttons that end
 * the review. It keeps no state and saves nothing itself: the caller works out the rows and the
 * warning, and its callbacks decide what going back and saving mean. While a save is running both
 * buttons are disabled, so the merchant can neither return to the fields nor send the changes a
 * second time.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card, Heading, Row } from '@/member-frame/kit';
import { PortalNotice } from '@/member-frame/kit/portal';
import { c, type } from '@/theme/tokens';
import type { Change } from './changes';

interface ChangeListProps {
  /**
   * The label doubles as the React key of its row, so two changes must not share one. An empty
   * side is drawn as a dash, as when a description is cleared.
   */
  changes: readonly Change[];
  /** What else the changes will do, or an empty text. */
  warning: string;
  busy: boolean;
  onBack: () => void;
  onSave: () => void;
}

/** Lists the changes before they are saved. */
export function ChangeList({ changes, warning, busy, onBack, onSave }: ChangeListProps) {
  return (
    <>
      <Heading level={1} style={type.h1}>
        Review changes
      </Heading>
      <Text style={styles.sub}>These go live as soon as you save.</Text>
      <Card>
        {changes.map(({ label, from, to }) => (
          <View key={label} style={styles.change}>
            <Text style={type.h3}>{label}</Text>
            <Text numberOfLines={3} style={styles.from}>
              {from || '—'}
            </Text>
            <Text numberOfLines={3} style={styles.to}>
              {to || '—'}
            </Text>
          </View>
        ))}
      </Card>
      {warning !== '' && <PortalNotice icon="pause-circle-outline" text={warning} />}
      <Row style={styles.buttons}>
        <Button
          title="Back"
          variant="secondary"
          disabled={busy}
          onPress={onBack}
          style={styles.half}
        />
        <Button
          title={busy ? 'Saving…' : 'Save changes'}
          disabled={busy}
          onPress={onSave}
          style={styles.half}
        />
      </Row>
    </>
  );
}

const styles = StyleSheet.create({
  sub: { ...type.small, marginVertical: 8 },
  change: { gap: 3, paddingVertical: 10 },
  from: { ...type.body, color: c.muted, textDecorationLine: 'line-through' },
  to: { ...type.body, fontWeight: '600', color: c.green },
  buttons: { alignItems: 'stretch', gap: 10 },
  half: { flex: 1 },
});
