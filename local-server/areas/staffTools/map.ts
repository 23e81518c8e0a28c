/** What the app can do, in the order in which members meet it. */

export interface Feature {
  name: string;
  /**
   * May be left out, as in "Lessons without a connection"; the reply then carries undefined, which
   * JSON leaves out.
   */
  status?: 'open' | 'locked' | 'in_build' | 'live' | 'deferred' | 'removed' | 'fix_needed';
  /**
   * The code of a journey, such as ORD-01. Staff can search for it, and a feature without one can
   * still be found by its name or its epic.
   */
  journey?: string;
  /**
   * Words for display, such as "Diamonds" or "M-Pesa", not an amount. It goes out as currency_in.
   */
  costs?: string;
  /**
   * The counterpart of costs, sent as currency_out. Sending diamonds to another member has the
   * same word in both.
   */
  gives?: string;
  /** The levels in which it moves members up, such as "Skills". */
  ladder?: string;
  /** Codes of the invariants that it must not break. */
  keeps?: string[];
}

/**
 * A chapter has epics and an epic has features; this nesting is what the ids are built from. Only
 * the positions count, so moving an entry changes its id and those of the neighbours that it
 * passes.
 */
interface Chapter {
  name: string;
  description: string;
  epics: { name: string; features: Feature[] }[];
}

/**
 * The codes are the keys by which features refer to these rules. A feature's keeps holds plain
 * strings, so the compiler doesn't notice a misspelled code: it would still go out with the
 * feature but count for no invariant here. A code must appear once, or both entries would show the
 * same count. CHAT-1, for example, is kept by three features and gets a feature_count of 3.
 */
export const INVARIANTS = [
  {
    code: 'PAY-1',
    name: 'One confirmation moves money once',
    description: 'A repeated tap or a lost reply never causes a second payment.',
    enforced: true,
    enforcement_details: 'Each confirmation has a key; the same key gets the same payment back.',
  },
  {
    code: 'PAY-2',
    name: 'Work is paid from money that is held',
    description: 'Nobody can join a task whose budget is not there.',
    enforced: true,
    enforcement_details: 'Pay and fee for every place are set aside when a task is posted.',
  },
  {
    code: 'DIA-1',
    name: 'A balance is the sum of its movements',
    description: 'Diamonds never appear or vanish without a line in the history.',
    enforced: true,
    enforcement_details: 'No balance is stored; it is added up when it is asked for.',
  },
  {
    code: 'SHOP-1',
    name: 'Members only see approved shops',
    description: 'A shop and its listings show once staff have checked its papers.',
    enforced: true,
    enforcement_details: '',
  },
  {
    code: 'CHAT-1',
    name: 'A message is delivered or says that it is not',
    description: 'What a member wrote stays on the phone until the server has it.',
    enforced: false,
    enforcement_details: '',
  },
];

/**
 * Order matters twice: the reply keeps it, and the ids come from it. "Redeem an offer at the
 * counter" is the first feature of the second epic in the second chapter, so its id is 20201;
 * another epic put before its own would make it 20301. An id has two digits for the epic and two
 * for the feature, so ids stay distinct up to 99 of each.
 */
export const CHAPTERS: Chapter[] = [
  {
    name: 'Community',
    description: 'Members find each other, meet at events and talk.',
    epics: [
      {
        name: 'Chat',
        features: [
          {
            name: 'Write to another member',
            status: 'live',
            journey: 'CHAT-01',
            keeps: ['CHAT-1'],
          },
          { name: 'Groups with an owner', status: 'live', journey: 'CHAT-02', keeps: ['CHAT-1'] },
          {
            name: 'Voice notes and files on a slow connection',
            status: 'fix_needed',
            journey: 'CHAT-03',
            keeps: ['CHAT-1'],
          },
        ],
      },
      {
        name: 'Events',
        features: [
          { name: 'Join an event nearby', status: 'live', journey: 'EVT-01' },
          { name: 'Share the photos of an event with those who came', status: 'in_build' },
        ],
      },
    ],
  },
  {
    name: 'Diamonds',
    description: 'Earned in the app, spent as discounts at local merchants.',
    epics: [
      {
        name: 'Earn',
        features: [
          {
            name: 'Play a quiz for diamonds',
            status: 'live',
            journey: 'DIA-01',
            gives: 'Diamonds',
            ladder: 'Skills',
            keeps: ['DIA-1'],
          },
          {
            name: 'Bonus for chatting with invited friends',
            status: 'live',
            gives: 'Cash',
            keeps: ['PAY-1'],
          },
        ],
      },
      {
        name: 'Spend and send',
        features: [
          {
            name: 'Redeem an offer at the counter',
            status: 'live',
            journey: 'DIA-02',
            costs: 'Diamonds',
            gives: 'Discount',
            keeps: ['DIA-1', 'SHOP-1'],
          },
          {
            name: 'Send diamonds to another member',
            status: 'live',
            journey: 'DIA-03',
            costs: 'Diamonds',
            gives: 'Diamonds',
            keeps: ['DIA-1', 'PAY-1'],
          },
          { name: 'Turn diamonds into airtime', status: 'deferred', costs: 'Diamonds' },
        ],
      },
    ],
  },
  {
    name: 'Marketplace',
    description: 'Shops in the neighbourhood, orders paid by M-Pesa.',
    epics: [
      {
        name: 'Orders',
        features: [
          {
            name: 'Pay an order by M-Pesa',
            status: 'live',
            journey: 'ORD-01',
            costs: 'M-Pesa',
            keeps: ['PAY-1', 'SHOP-1'],
          },
          { name: 'Collect an order with a six-digit code', status: 'live', journey: 'ORD-02' },
          { name: 'Delivery by rider', status: 'locked' },
        ],
      },
      {
        name: 'Shops',
        features: [
          { name: 'Apply as a merchant', status: 'live', journey: 'SHOP-01', keeps: ['SHOP-1'] },
          { name: 'Weekly figures for shop owners', status: 'open' },
        ],
      },
    ],
  },
  {
    name: 'Work',
    description: 'Paid tasks for members, posted by employers.',
    epics: [
      {
        name: 'Tasks',
        features: [
          {
            name: 'Join a task and submit work',
            status: 'live',
            journey: 'TASK-01',
            gives: 'Cash',
            ladder: 'Task levels',
            keeps: ['PAY-2'],
          },
          {
            name: 'Post a task with its budget',
            status: 'live',
            journey: 'TASK-02',
            costs: 'Cash',
            keeps: ['PAY-1', 'PAY-2'],
          },
          { name: 'Bidding on large jobs', status: 'removed' },
        ],
      },
      {
        name: 'Learning',
        features: [
          {
            name: 'Sit an exam for a certificate',
            status: 'live',
            journey: 'EXAM-01',
            costs: 'Cash',
            ladder: 'Task levels',
            keeps: ['PAY-1'],
          },
          { name: 'Lessons without a connection' },
        ],
      },
    ],
  },
];
