/*
 * Shows the caller's text in a card, with a button below it only if `onMembership` is passed, so a
 * page that has nowhere to lead can leave it out.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';

interface NoTierProps {
  text: string;
  onMembership?: () => void;
}

export function NoTier({ text, onMembership }: NoTierProps) {
  return (
    <Card>
      <Text style={type.body}>{text}</Text>
      {onMembership && (
        <Button
          title="See membership"
          variant="secondary"
          onPress={onMembership}
          style={styles.button}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({ button: { marginTop: space.md } });
