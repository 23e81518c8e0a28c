import { StyleSheet, Text } from 'react-native';
import { proofPage } from '../../../member-frame/cards/task/proofPage';
import { Card } from '../../../member-frame/kit';
import { openOutside } from '../../../member-frame/kit/openOutside';
import { colors } from '../../../theme/colors';
import { CardLabel, Labelled } from './Labelled';

const LABEL = 'Proof URL';

/** What leads to no web page is plain text. */
export function ProofLink({ address }: { address: string }) {
  const full = proofPage(address);
  if (!full) return <Labelled label={LABEL}>{address}</Labelled>;
  return (
    <Card
      accessibilityLabel={`Open the proof: ${full}`}
      onPress={() => void openOutside(full, { title: 'That link could not be opened.' })}
    >
      <CardLabel label={LABEL} />
      <Text numberOfLines={2} style={styles.link}>
        {full}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  link: { fontSize: 15, lineHeight: 22, fontWeight: '600', color: colors.greenVal },
});
