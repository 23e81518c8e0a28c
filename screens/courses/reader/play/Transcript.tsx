/*
 * Shows a lesson's transcript in a card that starts closed and is toggled by its head.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { Icon } from '@/platform/Icon';
import { c, type } from '@/theme/tokens';

/** Shows the transcript of a lesson. */
export function Transcript({ text = '' }: { text?: string }) {
  const [isOpen, setOpen] = useState(false);
  // Has to stay below `useState`, because hooks must run in the same order in each render, even if
  // the text becomes empty later. A text of only spaces gives no card.
  if (text.trim() === '') return null;
  return (
    <Card>
      <Pressable
        role="button"
        aria-label={isOpen ? 'Hide transcript' : 'Show transcript'}
        aria-expanded={isOpen}
        onPress={() => setOpen(!isOpen)}
        style={styles.head}
      >
        <Text style={type.h3}>Transcript</Text>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={20} color={c.muted} />
      </Pressable>
      {isOpen && (
        <Text selectable style={styles.text}>
          {text.trim()}
        </Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 32,
  },
  text: { ...type.body, marginTop: 8, lineHeight: 22 },
});
