/*
 * Words a listing's stock through stockText, and sets it in bold gold when the state is low or
 * out. The warning follows stockState alone, so this component knows no threshold for the
 * quantity.
 */
import { StyleSheet, Text } from 'react-native';
import { stockText } from '@/member-frame/kit/portal';
import type { ListingRow } from '@/screens/staff/calls';
import { c, type } from '@/theme/tokens';

type Stock = Pick<ListingRow, 'stockState' | 'stockQty' | 'unit'>;

/** How much is left, with a warning if there is too little. */
export function StockText({ listing: { stockState, stockQty, unit } }: { listing: Stock }) {
  const isLow = stockState === 'low' || stockState === 'out';
  return (
    <Text style={[type.small, isLow && styles.short]}>{stockText(stockState, stockQty, unit)}</Text>
  );
}

const styles = StyleSheet.create({ short: { fontWeight: '700', color: c.goldDark } });
