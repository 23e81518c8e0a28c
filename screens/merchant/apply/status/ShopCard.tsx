/*
 * Draws a card with the shop's name and a status pill in one row, and whatever the caller passes
 * as children below it.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/member-frame/kit';
import { StatusPill } from '@/member-frame/kit/StatusPill';
import { type } from '@/theme/tokens';

interface ShopCardProps {
  name: string;
  tone: 'good' | 'warn';
  state: string;
  children: ReactNode;
}

export const ShopCard = ({ name, tone, state, children }: ShopCardProps) => (
  <Card style={styles.card}>
    <View style={styles.head}>
      <Text style={styles.name}>{name}</Text>
      <StatusPill tone={tone} label={state} />
    </View>
    {children}
  </Card>
);

/**
 * The name takes the free width, so a long one wraps beside the pill, which stays at the top.
 */
const styles = StyleSheet.create({
  card: { gap: 4 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 10 },
  name: { ...type.h3, flex: 1 },
});
