/**
 * How many characters texts may have. Fields accept no more, and the local server refuses longer
 * texts.
 */
export const MAX_LENGTHS = {
  /** Any text without its own limit. */
  text: 5_000,
  /** Any text of one line without its own limit. */
  line: 200,
  link: 2_000,
  phone: 30,
  name: 80,
  title: 120,
  username: 30,
  /** Where a member lives. */
  city: 80,
  /** A member's work or education. */
  fact: 120,
  /** A chat message. */
  message: 4_000,
  /** A message in the older chat. */
  olderMessage: 2_000,
  /** The description of a paid task. */
  task: 2_000,
  /** Work that is submitted as text, and the comments on it. */
  work: 2_000,
  /** The reason for collecting money. */
  story: 2_000,
  /** A comment on something that a member posted. */
  comment: 1_000,
  /** An offer to help. */
  offer: 1_000,
  /** The title of a quiz for friends. */
  quizTitle: 100,
  /** The names of friends in games that are shared as links. */
  nickname: 50,
  pollOption: 50,
  /** A question for anonymous answers. The next limit is for the answers. */
  spill: 280,
  spillMessage: 500,
} as const;
