import { storage } from '../platform/storage';
import { record, type Wire } from '../utils/json';

/** A record that outlives the app; empty where the phone keeps nothing. */
export async function readStored(key: string): Promise<Wire> {
  try {
    return record(JSON.parse((await storage.get(key)) ?? 'null'));
  } catch {
    return {};
  }
}

/** Takes the place of the one before; what can't be kept is done without. */
export async function writeStored(key: string, value: object | undefined): Promise<void> {
  try {
    await (value ? storage.set(key, JSON.stringify(value)) : storage.remove(key));
  } catch {
    // Nothing waits for it.
  }
}
