/*
 * Draws one earning programme from a ready-made description: what it pays, its rule, how far the
 * member is, and a button. It decides nothing about the programme itself; the texts, the status
 * and the button's action all come with the card.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Badge, Button, Card, Heading, Progress, Row } from '@/member-frame/kit';
import { c, space, type } from '@/theme/tokens';
import { RoundIcon } from './Head';
import type { Programme } from './programmes';

export function ProgrammeCard({ card }: { card: Programme }) {
  // The two kinds of emphasis are independent: status 'ready' adds the green outline, while
  // isPrimary picks the button's variant. Without progress the whole block with the bar is left
  // out, and without toGo just its right-hand text. A share of 0.4 becomes 40 for the bar.
  const { icon, title, reward, rule, status, progress, pill, cta, isPrimary, onPress } = card;
  return (
    <Card style={[styles.card, status === 'ready' && styles.ready]}>
      <Row style={styles.head}>
        <RoundIcon icon={icon} />
        <View style={styles.words}>
          <Heading>{title}</Heading>
          <Badge label={reward} />
        </View>
      </Row>
      <Text style={styles.rule}>{rule}</Text>
      {progress && (
        <View style={styles.progress}>
          <Progress pct={progress.share * 100} accessibilityLabel={title} />
          <Row style={styles.figures}>
            <Text style={type.small}>{progress.label}</Text>
            {progress.toGo && <Text style={type.small}>{progress.toGo}</Text>}
          </Row>
        </View>
      )}
      {pill && <Badge tone="grey" label={pill} />}
      <Button title={cta} variant={isPrimary ? 'primary' : 'secondary'} onPress={onPress} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  ready: { borderWidth: 1.5, borderColor: c.green },
  head: { gap: 12 },
  words: { flex: 1, gap: 5 },
  rule: { ...type.body, lineHeight: 20, color: c.textSoft },
  progress: { gap: 6 },
  figures: { flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.md },
});
