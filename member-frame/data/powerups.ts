import { api } from '@/api/backend';
import { firstFilled, number, text } from '@/utils/json';
import { requireReply } from '@/utils/reply';
import { rowsIn } from './unwrap';

/** How many power-ups of one kind the member has. */
export interface PowerupStock {
  id: number;
  code: string;
  quantity: number;
}

export async function readPowerups(): Promise<PowerupStock[]> {
  return rowsIn(await api.getPowerupInventory()).map(({ id, code, quantity }) => ({
    id: number(id),
    code: text(code),
    quantity: number(quantity),
  }));
}

/** A power-up for sale. */
interface Powerup {
  id: number;
  code: string;
  icon: string;
  name: string;
  about: string;
  /** In diamonds. */
  price: number;
}

export async function readPowerupShop(): Promise<Powerup[]> {
  return rowsIn(await api.getShopPowerups()).map((powerup) => ({
    id: number(powerup.id),
    code: text(powerup.code),
    icon: text(powerup.icon),
    name: text(powerup.name),
    about: text(powerup.description),
    price: number(firstFilled(powerup.price, powerup.coin_cost)),
  }));
}

export const POWERUP_USED = 'Power-up used!';

/**
 * Uses a power-up on the question at `index`, counted from 0. Returns the server's text about what
 * it did.
 */
export async function spendPowerup(code: string, configId: number, index: number): Promise<string> {
  const reply = requireReply(await api.spendPowerup(code, configId, index), 'Could not use');
  return text(reply.description) || POWERUP_USED;
}
