/*
 * Draws two sections of sample controls that respond to touch. The buttons share one press
 * counter, shown in the heading of their section, while the search field, chips and switch each
 * keep a small state of their own. All of it is local, so nothing reaches a server and the samples
 * start afresh when the gallery is mounted again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button, Chip, Row, SearchField, Section, Toggle } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import { LONG, TOWNS } from './examples';

export function Controls() {
  return (
    <>
      <Buttons />
      <Selectors />
    </>
  );
}

function Buttons() {
  const [pressCount, setPressCount] = useState(0);
  // The updater form adds to the latest count, so quick presses before a render are all counted.
  // The disabled and busy buttons get this handler too, which makes a press that slips through
  // them visible in the heading.
  const press = () => setPressCount((count) => count + 1);
  return (
    <Section title="Button" action={<Text style={type.small}>{`Pressed ${pressCount}`}</Text>}>
      <View style={styles.stack}>
        <Button title="Primary" onPress={press} />
        <Button title="Diamond" variant="diamond" icon="diamond-outline" onPress={press} />
        <Button title="Secondary" variant="secondary" icon="share-outline" onPress={press} />
        <Button title="Danger" variant="danger" icon="trash-outline" onPress={press} />
        <Button title="Disabled" disabled onPress={press} />
        <Button title="Busy" busy onPress={press} />
        <Button title={`Send 12,500 diamonds to ${LONG}`} icon="send" onPress={press} />
        <Row style={styles.pair}>
          <Button title="Not now" variant="secondary" style={styles.grow} onPress={press} />
          <Button title="Continue" style={styles.grow} onPress={press} />
        </Row>
      </View>
    </Section>
  );
}

function Selectors() {
  // A chip is selected when its name equals this value. Pressing the selected chip sets the same
  // name again, so a choice can be moved but not cleared.
  const [town, setTown] = useState('Nairobi');
  // Feeds only the search field; the chips below are not filtered by it.
  const [search, setSearch] = useState('');
  const [isNear, setNear] = useState(true);
  return (
    <Section title="Search, chips and switch">
      <SearchField value={search} onChange={setSearch} placeholder="Find a town" />
      <Row style={styles.chips}>
        {[...TOWNS, LONG].map((name) => (
          <Chip
            key={name}
            label={name}
            icon={name === 'Kisumu' ? '🎣' : undefined}
            selected={name === town}
            onPress={() => setTown(name)}
          />
        ))}
      </Row>
      <Row style={styles.pair}>
        <Text style={[type.body, styles.grow]}>Show what is near me</Text>
        <Toggle value={isNear} onChange={setNear} accessibilityLabel="Show what is near me" />
        <Toggle value disabled onChange={() => {}} accessibilityLabel="Always on" />
      </Row>
    </Section>
  );
}

const styles = StyleSheet.create({
  stack: { gap: space.sm },
  pair: { gap: space.sm, marginBottom: space.sm },
  chips: { flexWrap: 'wrap', marginTop: space.md },
  grow: { flex: 1 },
});
