/*
 * Draws sample figures, cards and rails from fixed values, so every visit shows the same states.
 * The only thing that changes is the text of one card, which flips when pressed. Many samples are
 * there for an edge: long text, a percentage beyond 100, a picture without a source and a rail
 * that has no list yet.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  Badge,
  Card,
  Diamonds,
  Progress,
  Rail,
  ResponsiveGrid,
  Row,
  Section,
  SeeAll,
  Stat,
} from '@/member-frame/kit';
import { Gem } from '@/member-frame/kit/Gem';
import { Picture } from '@/platform/Picture';
import { c, space, type } from '@/theme/tokens';
import { LONG, TOWNS } from './examples';

export function Display() {
  return (
    <>
      <Figures />
      <Cards />
      <Rails />
    </>
  );
}

/**
 * The bars get 0, 35 and 130 percent, which covers the empty bar, a usual one and a value past the
 * end. The tone list is `as const` so that each entry keeps its literal type and fits the `tone`
 * prop; plain strings would not.
 */
function Figures() {
  return (
    <Section title="Figures" action={<Gem size={22} />}>
      <Card>
        <Row>
          <Stat label="Diamonds" value="12,500" tone="green" />
          <Stat label="Orders this month" value={3} />
          <Stat label="Rank" value="#1,204" />
        </Row>
      </Card>
      <View style={styles.stack}>
        <Diamonds amount={1_234_567} size="lg" showWorth />
        <Diamonds amount={250} />
        <Diamonds amount={40} size="sm" showWorth />
        <Progress pct={0} />
        <Progress pct={35} accessibilityLabel="Course finished" />
        <Progress pct={130} color={c.goldDark} />
        <Row style={styles.wrap}>
          {(['green', 'purple', 'orange', 'red', 'blue', 'grey'] as const).map((tone) => (
            <Badge key={tone} label={tone} tone={tone} />
          ))}
        </Row>
      </View>
    </Section>
  );
}

/**
 * The three pictures differ in what they are given: a source with a label, a source with a
 * fallback to draw in its place, and no source and no fallback at all.
 */
function Cards() {
  const [isPressed, setPressed] = useState(false);
  return (
    <Section title="Card, grid and picture">
      <ResponsiveGrid>
        <Card>
          <Text style={type.h3}>Java Corner</Text>
          <Text style={type.small}>A card that only shows something.</Text>
        </Card>
        <Card onPress={() => setPressed(!isPressed)}>
          <Text style={type.h3}>{LONG}</Text>
          <Text style={type.small}>{isPressed ? 'Pressed.' : 'A card to press.'}</Text>
        </Card>
        <Card>
          <Row style={styles.pair}>
            <Picture
              source={{ uri: '/favicon.ico' }}
              style={styles.picture}
              accessibilityLabel="A picture"
            />
            <Picture
              source={{ uri: '/no-such-picture.png' }}
              style={styles.picture}
              fallback={<Text style={type.h2}>W</Text>}
            />
            <Picture source={undefined} style={[styles.picture, styles.round]} />
          </Row>
        </Card>
      </ResponsiveGrid>
    </Section>
  );
}

/**
 * Town names serve as keys, so `TOWNS` must not repeat a name. The second rail is held in its
 * loading state without a list, so its child function has no town to draw and returns null.
 */
function Rails() {
  // Shared by both rails, so that the loaded and the loading one are given the same measure and
  // can be compared.
  const height = { fixed: 52, text: 20 };
  return (
    <Section title="Rail" action={<SeeAll listName="towns" onPress={() => {}} />}>
      <Rail load={{ loading: false }} list={TOWNS} height={height}>
        {(town) => (
          <Card key={town} style={styles.town}>
            <Text style={type.h3}>{town}</Text>
          </Card>
        )}
      </Rail>
      <Rail load={{ loading: true }} list={undefined} height={height}>
        {() => null}
      </Rail>
    </Section>
  );
}

/**
 * `round` must follow `picture` in a style array to replace its radius of 12. Its 32 is half of
 * the 64-point side, which turns the square into a circle.
 */
const styles = StyleSheet.create({
  stack: { gap: space.sm },
  pair: { gap: space.sm, marginBottom: space.sm },
  wrap: { flexWrap: 'wrap', gap: space.xs },
  picture: { width: 64, height: 64, borderRadius: 12 },
  round: { borderRadius: 32 },
  town: { width: 130, marginRight: space.sm },
});
