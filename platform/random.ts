import { getRandomBytes } from 'expo-crypto';

/** Returns 32 hexadecimal digits that nobody can guess. */
export function randomId(): string {
  return Array.from(getRandomBytes(16), (byte) => byte.toString(16).padStart(2, '0')).join('');
}
