const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';
/** Long files are encoded in pieces of this many bytes. It must be a multiple of three. */
const PIECE_LENGTH = 3 * 0x2000;

/** Encodes bytes as base64, as not every phone's engine can do that. */
export function bytesToBase64(bytes: Uint8Array): string {
  const pieces: string[] = [];
  for (let start = 0; start < bytes.length; start += PIECE_LENGTH) {
    const codes: number[] = [];
    for (let index = start; index < Math.min(start + PIECE_LENGTH, bytes.length); index += 3) {
      const threeBytes =
        ((bytes[index] ?? 0) << 16) | ((bytes[index + 1] ?? 0) << 8) | (bytes[index + 2] ?? 0);
      for (const shift of [18, 12, 6, 0])
        codes.push(ALPHABET.charCodeAt((threeBytes >> shift) & 63));
    }
    pieces.push(String.fromCharCode(...codes));
  }
  const padding = (3 - (bytes.length % 3)) % 3;
  const text = pieces.join('');
  return text.slice(0, text.length - padding) + '='.repeat(padding);
}

/** Returns how many bytes a base64 text contains. */
export function base64Size(base64: string): number {
  const padding = base64.endsWith('==') ? 2 : base64.endsWith('=') ? 1 : 0;
  return Math.floor((base64.length * 3) / 4) - padding;
}
