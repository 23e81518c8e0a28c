/**
 * Computes a WAV file sample by sample, repeating twelve half-second notes every six seconds.
 */
const RATE = 8_000;
const NOTE_S = 0.5;
const NOTES = [262, 330, 392, 440, 392, 330, 294, 349, 440, 392, 330, 262];

/** Returns a quiet tune as a WAV file, for audio lessons. */
export function tuneOf(seconds: number): Buffer {
  const size = seconds * RATE;
  const file = Buffer.alloc(44 + size);
  file.write('RIFF', 0, 'latin1');
  file.writeUInt32LE(36 + size, 4);
  file.write('WAVEfmt ', 8, 'latin1');
  file.writeUInt32LE(16, 16);
  // One channel of plain samples, one byte each.
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE, 28);
  file.writeUInt16LE(1, 32);
  file.writeUInt16LE(8, 34);
  file.write('data', 36, 'latin1');
  file.writeUInt32LE(size, 40);
  for (let index = 0; index < size; index += 1) {
    const time = index / RATE;
    const note = NOTES[Math.floor(time / NOTE_S) % NOTES.length] ?? 0;
    // Fades each note from 1 to about 0.007, so the change to the next isn't heard as a click.
    const volume = Math.exp((-5 * (time % NOTE_S)) / NOTE_S);
    // Samples of one byte are unsigned, with silence at 128. These stay between 68 and 188.
    file[44 + index] = Math.round(128 + 60 * volume * Math.sin(2 * Math.PI * note * time));
  }
  return file;
}
