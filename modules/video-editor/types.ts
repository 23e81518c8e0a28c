/** Every step reads one file and writes another. The result contains the new file's address. */
export interface Edited {
  success?: boolean;
  outputUri?: string;
  error?: string;
}

/** Times are in milliseconds. */
export interface VideoEditor {
  trimVideo: (input: string, output: string, start: number, end: number) => Promise<Edited>;
  burnCode: (input: string, output: string, code: string, text: string) => Promise<Edited>;
  applyEffect: (input: string, output: string, effect: string) => Promise<Edited>;
  extractCover: (
    input: string,
    output: string,
    at: number,
  ) => Promise<{ success?: boolean; coverUri?: string }>;
  getVideoInfo: (uri: string) => Promise<{ duration?: number; width?: number; height?: number }>;
}
