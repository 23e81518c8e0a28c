import { bvAlert } from '@/services/alert';

/**
 * Asks before a member creates a game: they pay their own entry at once. `fee` is in US dollars.
 */
export function askToCreate(
  gameName: string,
  fee: number,
  create: () => void,
  extraText = '',
): void {
  const price = `$${fee.toFixed(2)}`;
  const message = `Your entry of ${price} leaves My Deposits right away. ${extraText}`.trim();
  bvAlert(`Create this ${gameName}?`, message, [
    { text: 'Cancel', style: 'cancel' },
    { text: `Pay ${price} & Create`, onPress: create },
  ]);
}
