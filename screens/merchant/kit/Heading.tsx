import { StyleSheet, Text } from 'react-native';
import { type } from '../../../theme/tokens';

/** Stands over the cards of one part of a page. */
export const Heading = ({ text }: { text: string }) => (
  <Text role="heading" aria-level={2} style={styles.heading}>
    {text}
  </Text>
);

const styles = StyleSheet.create({ heading: { ...type.h3, marginVertical: 8 } });
