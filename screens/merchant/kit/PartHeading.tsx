import { StyleSheet } from 'react-native';
import { Heading } from '@/member-frame/kit/Heading';
import { type } from '@/theme/tokens';

/** The heading of one part of a page. */
export const PartHeading = ({ text }: { text: string }) => (
  <Heading style={styles.heading}>{text}</Heading>
);

const styles = StyleSheet.create({ heading: { ...type.h3, marginVertical: 8 } });
