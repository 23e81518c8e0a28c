import { bvAlert } from '../../../services/alert';

/**
 * Asks before a member creates a game: they pay their own entry at once. `fee` is in US dollars.
 */
export function askToCreate(what: string, fee: number, create: () => void, more = ''): void {
  const price = `$${fee.toFixed(2)}`;
  const words = `Your entry of ${price} leaves My Deposits right away. ${more}`.trim();
  bvAlert(`Create this ${what}?`, words, [
    { text: 'Cancel', style: 'cancel' },
    { text: `Pay ${price} & Create`, onPress: create },
  ]);
}
