/*
 * Draws a closing card with two buttons, which lead to the home and badges screens through the
 * caller's onNavigate. It holds no state and loads nothing.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Button, Card } from '@/member-frame/kit';
import { colors, mintType } from '@/theme/colors';
import type { ScreenProps } from '@/utils/routes';

/** Suggests what to do next if the member finds no suitable task. */
export function Closing({ onNavigate }: Pick<ScreenProps, 'onNavigate'>) {
  return (
    <Card tone="good" style={styles.card}>
      <Text style={styles.title}>Nothing here you can apply to yet?</Text>
      <Text style={styles.text}>
        Test a round in your domain to bank the diamonds, then sit the assessment that unlocks the
        tier above.
      </Text>
      <View style={styles.buttons}>
        <Button title="Start testing" onPress={() => onNavigate('home')} style={styles.button} />
        <Button
          title="How badges work"
          variant="secondary"
          onPress={() => onNavigate('badges')}
          style={styles.button}
        />
      </View>
    </Card>
  );
}

/**
 * The button row may wrap on a narrow screen. Because the buttons can grow, they fill the row when
 * side by side, and a button that wraps takes the full width of its own row.
 */
const styles = StyleSheet.create({
  card: { marginTop: 6 },
  title: { fontSize: 16, fontWeight: '800', color: colors.text1 },
  text: { ...mintType.body, marginTop: 4 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, marginTop: 12 },
  button: { flexGrow: 1 },
});
