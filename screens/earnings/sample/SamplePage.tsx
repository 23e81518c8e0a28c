/*
 * Wraps preview content in a MintPage and puts a "COMING SOON" pill with a sample-data notice
 * above it. Screens that use the wrapper therefore need not add the notice themselves, and
 * SampleTitle gives their sections a matching heading.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Heading, Row } from '@/member-frame/kit';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { colors, mintType } from '@/theme/colors';

interface SamplePageProps {
  title: string;
  onBack: () => void;
  /** An arrow by default. */
  backLabel?: string;
  children: ReactNode;
}

/** Shows what a future page will look like. Says that the figures are examples. */
export function SamplePage({ children, ...head }: SamplePageProps) {
  return (
    <MintPage {...head}>
      <Row style={styles.soon}>
        <StatusPill tone={colors.orange} label="COMING SOON" dot={false} />
        <Text style={styles.text}>Sample data preview</Text>
      </Row>
      {children}
    </MintPage>
  );
}

export function SampleTitle({ title }: { title: string }) {
  return <Heading style={styles.title}>{title}</Heading>;
}

const styles = StyleSheet.create({
  soon: { flexWrap: 'wrap', gap: 8, marginBottom: 14 },
  text: { fontSize: 13, color: colors.text2 },
  title: { ...mintType.h3, marginTop: 8, marginBottom: 10 },
});
