import { StyleSheet, Text } from 'react-native';
import { mediaUrl } from '../../../api/media';
import { Card } from '../../../member-frame/kit';
import { openOutside } from '../../../member-frame/kit/openOutside';
import { colors } from '../../../theme/colors';
import { isWebAddress } from '../../../utils/url';
import { CardLabel, Labelled } from './Labelled';

const LABEL = 'Proof URL';

/** Another member typed it: only a web page is opened, anything else is plain text. */
export function ProofLink({ address }: { address: string }) {
  // An uploaded file lies on our own server.
  const full = address.startsWith('/') ? (mediaUrl(address) ?? '') : address;
  if (!isWebAddress(full)) return <Labelled label={LABEL}>{address}</Labelled>;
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
