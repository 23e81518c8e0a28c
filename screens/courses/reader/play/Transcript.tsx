import { useState } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';
import { Card } from '../../../../member-frame/kit';
import { Icon } from '../../../../platform/Icon';
import { c, type } from '../../../../theme/tokens';

/** Shows the transcript of a lesson. */
export function Transcript({ text = '' }: { text?: string }) {
  const [open, setOpen] = useState(false);
  if (text.trim() === '') return null;
  return (
    <Card>
      <Pressable
        role="button"
        aria-label={open ? 'Hide transcript' : 'Show transcript'}
        aria-expanded={open}
        onPress={() => setOpen(!open)}
        style={styles.head}
      >
        <Text style={type.h3}>Transcript</Text>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} size={20} color={c.muted} />
      </Pressable>
      {open && (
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
