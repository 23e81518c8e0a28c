/*
 * Shows one invariant as a card with its code, name, optional description and enforcement details,
 * and the number of features that touch it.
 */
import { StyleSheet, Text } from 'react-native';
import { Card, Row } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';
import { number, text, type Wire } from '@/utils/json';

export function InvariantCard({ invariant }: { invariant: Wire }) {
  // Left as the raw value and judged by truthiness, for the pill's colour and for the ENFORCED
  // label alike. The label needs the Boolean call: a bare 0 before && would be rendered as a child
  // outside a Text, which React Native rejects.
  const { code, name, enforced } = invariant;
  const description = text(invariant.description);
  const details = text(invariant.enforcement_details);
  return (
    <Card>
      <Row style={styles.head}>
        <StatusPill
          tone={enforced ? colors.greenVal : colors.orange}
          label={text(code)}
          dot={false}
        />
        <Text style={styles.name}>{text(name)}</Text>
        {Boolean(enforced) && <Text style={styles.enforced}>ENFORCED</Text>}
      </Row>
      {description !== '' && <Text style={styles.text}>{description}</Text>}
      {details !== '' && <Text style={[styles.text, styles.details]}>{details}</Text>}
      <Text style={styles.count}>
        {`${number(invariant.feature_count)} features touch this invariant`}
      </Text>
    </Card>
  );
}

/**
 * The head wraps, and the name asks for 170 before it grows. On a narrow card it therefore moves
 * below the code pill instead of being squeezed beside it.
 */
const styles = StyleSheet.create({
  head: { flexWrap: 'wrap', gap: 8 },
  name: { ...mintType.label, flexGrow: 1, flexBasis: 170 },
  enforced: { fontSize: 12, fontWeight: '800', color: colors.greenVal },
  text: { marginTop: 8, fontSize: 14, lineHeight: 20, color: colors.text1 },
  details: { fontStyle: 'italic', color: colors.text2 },
  count: { marginTop: 8, fontSize: 13, color: colors.text2 },
});
