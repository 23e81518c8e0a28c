import { StyleSheet, Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import { copyText } from '@/member-frame/kit/copy';
import { colors } from '@/theme/colors';

interface CopyCardProps {
  label?: string;
  text: string;
  /** The message after the text was copied. */
  copiedMessage: string;
  /** Cuts the text after one line. */
  isOneLine?: boolean;
}

/** Shows a text that the member can copy with a tap. */
export function CopyCard({ label, text, copiedMessage, isOneLine }: CopyCardProps) {
  return (
    <Card
      accessibilityLabel={`Copy ${text}`}
      onPress={() => void copyText(text, 'Copied!', copiedMessage)}
    >
      {label && <Text style={styles.label}>{label}</Text>}
      <Text numberOfLines={isOneLine ? 1 : undefined} style={styles.text}>
        {text}
      </Text>
      <Text style={styles.tap}>{label ? 'Tap to copy' : 'Copy'}</Text>
    </Card>
  );
}

const styles = StyleSheet.create({
  label: { marginBottom: 4, fontSize: 12, fontWeight: '700', color: colors.text3 },
  text: { fontSize: 15, lineHeight: 22, color: colors.text1 },
  tap: { marginTop: 6, fontSize: 13, fontWeight: '700', color: colors.greenVal },
});
