import { api } from '../../api/backend';
import { number, records, text } from '../../utils/json';
import { answered } from '../../utils/reply';

/** What a member owns of one kind of power-up. */
export interface PowerupStock {
  code: string;
  quantity: number;
}

export async function readPowerups(): Promise<PowerupStock[]> {
  return records(await api.getPowerupInventory()).map(({ code, quantity }) => ({
    code: text(code),
    quantity: number(quantity),
  }));
}

/** Uses one up on a question, by its place from 0; gives the server's words for what it did. */
export async function usePowerup(code: string, configId: number, place: number): Promise<string> {
  const reply = answered(await api.usePowerup(code, configId, place), 'Could not use');
  return text(reply.description) || 'Power-up used!';
}
