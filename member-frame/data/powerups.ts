import { api } from '../../api/backend';
import { filled, number, records, text } from '../../utils/json';
import { answered } from '../../utils/reply';

/** What a member owns of one kind of power-up. */
export interface PowerupStock {
  id: number;
  code: string;
  quantity: number;
}

export async function readPowerups(): Promise<PowerupStock[]> {
  return records(await api.getPowerupInventory()).map(({ id, code, quantity }) => ({
    id: number(id),
    code: text(code),
    quantity: number(quantity),
  }));
}

/** One for sale. */
export interface Powerup {
  id: number;
  code: string;
  icon: string;
  name: string;
  about: string;
  /** In diamonds. */
  price: number;
}

export async function readPowerupShop(): Promise<Powerup[]> {
  return records(await api.getShopPowerups()).map((sent) => ({
    id: number(sent.id),
    code: text(sent.code),
    icon: text(sent.icon),
    name: text(sent.name),
    about: text(sent.description),
    price: number(filled(sent.price, sent.coin_cost)),
  }));
}

/** Uses one up on a question, by its place from 0; gives the server's words for what it did. */
export async function usePowerup(code: string, configId: number, place: number): Promise<string> {
  const reply = answered(await api.usePowerup(code, configId, place), 'Could not use');
  return text(reply.description) || 'Power-up used!';
}
