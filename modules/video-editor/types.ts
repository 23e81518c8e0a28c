/** Every step reads one file and writes another. The result contains the new file's address. */
export interface EditResult {
  success?: boolean;
  outputUri?: string;
  error?: string;
}

/** Times are in milliseconds. */
export interface VideoEditor {
  trimVideo: (input: string, output: string, start: number, end: number) => Promise<EditResult>;
  burnCode: (input: string, output: string, code: string, text: string) => Promise<EditResult>;
  applyEffect: (input: string, output: string, effect: string) => Promise<EditResult>;
  extractCover: (
    input: string,
    output: string,
    at: number,
  ) => Promise<{ success?: boolean; coverUri?: string }>;
  getVideoInfo: (uri: string) => Promise<{ duration?: number; width?: number; height?: number }>;
}
