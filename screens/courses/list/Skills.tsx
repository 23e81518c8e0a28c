/*
 * Renders what surrounds the skills courses: a heading with topic chips, a card for an empty
 * result, and a closing note. The chosen topic and the search text live in the parent, which gets
 * changes through callbacks.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { SectionHead } from '@/member-frame/kit/SectionHead';
import { space, type } from '@/theme/tokens';

interface SkillsHeadProps {
  topics: readonly string[];
  topic: string;
  /**
   * Gets the key of the pressed chip. Pressing the chosen chip again gives the key of "All"
   * instead, which removes the filter.
   */
  onTopic: (topic: string) => void;
}

export function SkillsHead({ topics, topic, onTopic }: SkillsHeadProps) {
  // The added first key is falsy, so its label falls back to "All". Two topics give three chips.
  const chips = ['', ...topics].map((key) => ({ key, label: key || 'All' }));
  return (
    <View style={styles.head}>
      <SectionHead title="Skills courses" />
      {topics.length > 1 && (
        <Chips
          value={topic}
          options={chips}
          onChange={(key) => onTopic(key === topic ? '' : key)}
        />
      )}
    </View>
  );
}

interface NoSkillsProps {
  /** The search text. Empty if the member only chose a topic. */
  query: string;
  onClear: () => void;
}

/**
 * The clear button appears only with a search text, since a topic alone leaves no search to clear.
 */
export function NoSkills({ query, onClear }: NoSkillsProps) {
  return (
    <Card>
      <Text style={type.body}>
        {query ? `Nothing matched “${query}”.` : 'No skills courses in this topic yet.'}
      </Text>
      {query !== '' && (
        <Button title="Clear search" variant="secondary" onPress={onClear} style={styles.clear} />
      )}
    </Card>
  );
}

export function SkillsEnd() {
  return (
    <Text style={styles.note}>
      Skills courses are included in your membership. A skill badge attempt is charged separately
      and is paid in diamonds.
    </Text>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.md, marginTop: space.sm, marginBottom: space.sm },
  clear: { marginTop: space.md },
  note: { ...type.small, lineHeight: 19 },
});
