/** What a video must meet to be paid. */
export const RULES = [
  'It is at least 15 seconds long',
  'It includes #BrivanoChallenge',
  "It tags Brivano's account",
  'It shows the Brivano app',
] as const;
