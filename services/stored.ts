import { storage } from '@/platform/storage';
import { record, type Wire } from '@/utils/json';

/** Returns a record that is stored on the phone. Empty if there is none. */
export async function readStored(key: string): Promise<Wire> {
  try {
    return record(JSON.parse((await storage.get(key)) ?? 'null'));
  } catch {
    return {};
  }
}

/** Replaces the stored record. `undefined` deletes it. Never throws. */
export async function writeStored(key: string, value: object | undefined): Promise<void> {
  try {
    await (value ? storage.set(key, JSON.stringify(value)) : storage.remove(key));
  } catch {
    // The app works without it.
  }
}
