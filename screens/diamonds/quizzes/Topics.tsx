/*
 * Lets the member narrow the quizzes to one topic through a row of chips, of which the first few
 * show until the list is opened. Whether the list is open is local state, but the chosen topic
 * belongs to the parent, which must pass it back for a chip to look selected.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Chip, Section } from '@/member-frame/kit';
import { Touch } from '@/platform/Touch';
import { c } from '@/theme/tokens';

const INITIAL_COUNT = 4;

interface TopicsProps {
  topics: string[];
  selectedTopic: string | undefined;
  /**
   * Receives undefined when the filter is cleared, either by "All topics" or by pressing the
   * selected topic again.
   */
  onChoose: (topic: string | undefined) => void;
}

/**
 * Topics serve as React keys, so they must be unique. The "See all" switch appears from five
 * topics on; with four or fewer, the slice already shows the whole list.
 */
export function Topics({ topics, selectedTopic, onChoose }: TopicsProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <Section
      title="Browse topics"
      action={
        topics.length > INITIAL_COUNT && (
          <Touch
            role="button"
            aria-label={isOpen ? 'Show fewer topics' : `See all ${topics.length} topics`}
            hitSlop={12}
            onPress={() => setOpen(!isOpen)}
          >
            <Text style={styles.more}>{isOpen ? 'Show fewer' : `See all ${topics.length} →`}</Text>
          </Touch>
        )
      }
    >
      <View style={styles.chips}>
        <Chip
          label="All topics"
          selected={selectedTopic === undefined}
          onPress={() => onChoose(undefined)}
        />
        {(isOpen ? topics : topics.slice(0, INITIAL_COUNT)).map((topic) => (
          <Chip
            key={topic}
            label={topic}
            selected={topic === selectedTopic}
            onPress={() => onChoose(topic === selectedTopic ? undefined : topic)}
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
