import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Chip, Section } from '../../../member-frame/kit';
import { Touch } from '../../../platform/Touch';
import { c } from '../../../theme/tokens';

const AT_FIRST = 4;

interface TopicsProps {
  topics: string[];
  chosen: string | undefined;
  onChoose: (topic: string | undefined) => void;
}

export function Topics({ topics, chosen, onChoose }: TopicsProps) {
  const [whole, setWhole] = useState(false);
  return (
    <Section
      title="Browse topics"
      action={
        topics.length > AT_FIRST && (
          <Touch
            role="button"
            aria-label={whole ? 'Show fewer topics' : `See all ${topics.length} topics`}
            hitSlop={12}
            onPress={() => setWhole(!whole)}
          >
            <Text style={styles.more}>{whole ? 'Show fewer' : `See all ${topics.length} →`}</Text>
          </Touch>
        )
      }
    >
      <View style={styles.chips}>
        <Chip
          label="All topics"
          selected={chosen === undefined}
          onPress={() => onChoose(undefined)}
        />
        {(whole ? topics : topics.slice(0, AT_FIRST)).map((topic) => (
          <Chip
            key={topic}
            label={topic}
            selected={topic === chosen}
            onPress={() => onChoose(topic === chosen ? undefined : topic)}
          />
        ))}
      </View>
    </Section>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', marginBottom: -14 },
  more: { fontSize: 14, fontWeight: '700', color: c.green },
});
