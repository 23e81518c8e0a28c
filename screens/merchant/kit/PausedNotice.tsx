/*
 * Shows a warning card with a button to the support page. It doesn't check the shop's state
 * itself, so the parent must render it only while the shop is paused.
 */
import { StyleSheet, Text } from 'react-native';
import { Button, Card, Heading } from '@/member-frame/kit';
import { space, type } from '@/theme/tokens';
import type { Navigate } from '@/utils/routes';

/** The notice at the top of a page that the shop is paused. */
export const PausedNotice = ({ onNavigate }: { onNavigate: Navigate }) => (
  <Card tone="warn" style={styles.card}>
    <Heading style={type.h2}>Your shop is paused</Heading>
    <Text style={type.body}>
      Customers can’t see your shop or its listings. To reopen it, contact Brivano support.
    </Text>
    <Button title="Contact Brivano support" onPress={() => onNavigate('support')} />
  </Card>
);

const styles = StyleSheet.create({ card: { gap: space.sm } });
