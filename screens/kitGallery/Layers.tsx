/*
 * Shows what can lie on top of a page: an overlay, a sheet and the alerts. The overlay and the
 * sheet are driven by one piece of state and share one way to close, while the alerts are opened
 * by a call and keep nothing in this component.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Overlay, Row, Section, Sheet } from '@/member-frame/kit';
import { bvAlert } from '@/services/alert';
import { space, type } from '@/theme/tokens';
import { LONG } from './examples';
import { TypedField } from './Form';

export function Layers() {
  // One value for both layers means that they cannot be open together; undefined means that
  // neither is. Two booleans would allow both at once.
  const [layer, setLayer] = useState<'overlay' | 'sheet'>();
  const close = () => setLayer(undefined);
  return (
    <>
      <Section title="Overlay and sheet">
        <Row style={[styles.pair, styles.wrap]}>
          <Button title="Open overlay" variant="secondary" onPress={() => setLayer('overlay')} />
          <Button title="Open sheet" variant="secondary" onPress={() => setLayer('sheet')} />
        </Row>
        <Overlay
          open={layer === 'overlay'}
          onClose={close}
          accessibilityLabel="A box"
          dim={0.22}
          style={styles.centre}
        >
          <Card style={styles.box}>
            <Text style={type.h3}>A box in a layer</Text>
            <Button title="Done" onPress={close} />
          </Card>
        </Overlay>
        <Sheet open={layer === 'sheet'} onClose={close} title="A sheet with a field">
          <TypedField label="Phone number or email" />
          <Button title="Send" onPress={close} />
        </Sheet>
      </Section>
      <Alerts />
    </>
  );
}

/**
 * The three buttons show a plain message, a question with a destructive choice, and an offer of
 * three choices with a long text. The cancelling choices have no handler, so no answer follows
 * them.
 */
function Alerts() {
  // Returns a handler instead of showing the alert. The calls below run while the list of choices
  // is being built, so without the second arrow the answer would appear together with the
  // question.
  const showAnswer = (answer: string) => () => bvAlert(answer);
  return (
    <Section title="Alerts">
      <Row style={[styles.pair, styles.wrap]}>
        <Button title="Tell" variant="secondary" onPress={() => bvAlert('Your clip is saved')} />
        <Button
          title="Ask"
          variant="secondary"
          onPress={() =>
            bvAlert('Delete this clip?', 'It is gone for everyone who has the link.', [
              { text: 'Cancel', style: 'cancel' },
              { text: 'Delete', style: 'destructive', onPress: showAnswer('Deleted') },
            ])
          }
        />
        <Button
          title="Offer"
          variant="secondary"
          onPress={() =>
            bvAlert('Add a photo', LONG, [
              { text: 'Take a photo', onPress: showAnswer('Camera') },
              { text: 'Choose from the gallery', onPress: showAnswer('Gallery') },
              { text: 'Not now', style: 'cancel' },
            ])
          }
        />
      </Row>
    </Section>
  );
}

/**
 * `wrap` comes after `pair` in the style arrays, so its smaller gap wins while the bottom margin
 * of `pair` remains. The box fills a narrow phone and stops growing at 320.
 */
const styles = StyleSheet.create({
  pair: { gap: space.sm, marginBottom: space.sm },
  wrap: { flexWrap: 'wrap', gap: space.xs },
  centre: { alignItems: 'center', justifyContent: 'center', padding: space.lg },
  box: { width: '100%', maxWidth: 320, gap: space.md },
});
