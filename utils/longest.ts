/** How many characters texts may have: their fields take no more, and the local server refuses more. */
export const LONGEST = {
  /** What has no limit of its own. */
  text: 5_000,
  /** The same on one line. */
  line: 200,
  link: 2_000,
  phone: 30,
  name: 80,
  title: 120,
  username: 30,
  /** Where a member lives. */
  city: 80,
  /** What a member does or has learnt. */
  fact: 120,
  /** In a chat. */
  message: 4_000,
  /** In the older messages. */
  olderMessage: 2_000,
  /** What there is to do for pay. */
  task: 2_000,
  /** Work that is handed in as a text, and what is wrong with it. */
  work: 2_000,
  /** Why money is collected. */
  story: 2_000,
  /** Under what a member did. */
  comment: 1_000,
  /** An offer to help. */
  offer: 1_000,
  /** The title of a quiz for friends. */
  quizTitle: 100,
  /** What friends call themselves and each other in games by link. */
  nickname: 50,
  pollOption: 50,
  /** A question to be answered anonymously, and an answer to it. */
  spill: 280,
  spillMessage: 500,
} as const;
