/*
 * Shows a merchant's name, category, address and copyable ID on a card, with room for extra
 * content above the ID.
 */
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { Card } from '@/member-frame/kit';
import type { MerchantRow } from '@/screens/staff/calls';
import { CopyId } from '@/screens/staff/kit/result';
import { type } from '@/theme/tokens';

/**
 * Asking for just the four fields that are drawn lets callers pass any object that has them, not a
 * whole row.
 */
interface MerchantCardProps {
  merchant: Pick<MerchantRow, 'name' | 'category' | 'addressText' | 'code'>;
  children?: ReactNode;
}

/** Shows which merchant a result is about. */
export function MerchantCard({ merchant, children }: MerchantCardProps) {
  const { name, category, addressText, code } = merchant;
  return (
    <Card>
      <Text style={type.h3}>{name}</Text>
      <Text style={type.small}>{[category, addressText].filter(Boolean).join(' · ')}</Text>
      {children}
      <CopyId label="Merchant ID" value={code} />
    </Card>
  );
}
