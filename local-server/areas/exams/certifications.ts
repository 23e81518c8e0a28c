/**
 * Holds the fixed catalogue of exams, with their fees, time limits and questions. The questions
 * are written as short rows grouped by lesson, and `questionsFrom` turns each group of rows into
 * numbered questions when the module loads. `CERTIFICATIONS` joins them with the other facts of
 * each exam, and the rest of the area reads from that list. A member's sitting stores only
 * question ids and option positions and looks up texts, lessons and right answers here. The order
 * of rows and options is therefore part of what stored sittings depend on.
 */
interface Question {
  id: number;
  /** The lesson that it was taken from. */
  area: string;
  text: string;
  /** The first one is right. */
  options: string[];
}

/**
 * Sittings refer to an exam by `id` and copy none of its fields, so a change here also affects
 * attempts that were made earlier.
 */
export interface Certification {
  /** The same id as the course for the exam. */
  id: number;
  /**
   * Appears in the payment's reason, in notifications, in refusals and as the title of a
   * certificate. The tests find the payment for exam 5 by the word “software” in this name.
   */
  name: string;
  /**
   * Counted from the moment the fee is paid: 20 gives an `endsAt` that is 1,200,000 ms after the
   * start.
   */
  minutes: number;
  /** For the first attempt, in cents of a dollar. All three together cost $100. */
  fee: number;
  /**
   * Each question weighs the same in the score. With ten of them, one answer is worth 10 points,
   * so a pass at 80 allows two mistakes.
   */
  questions: Question[];
  /** Invented earlier attempts, so that the pass rates look realistic. */
  history: { sat: number; passed: number; satPrepared: number; passedPrepared: number };
}

/**
 * The tuple type demands a text and a right answer, while the number of wrong ones is open.
 * Position alone marks the right answer, so a row whose options are reordered compiles but is
 * graded wrongly.
 */
type Row = [text: string, right: string, ...wrong: string[]];

/**
 * The keys become the `area` of each question, by which results are grouped. Two lessons with five
 * rows each make an exam of ten questions, and a member's result then lists two areas with a total
 * of 5 each.
 */
const LISTEN_QUESTIONS: Record<string, Row[]> = {
  'A day behind the counter': [
    [
      'You visit a shop for the first time. What do you do before you recommend anything?',
      'Spend an hour there and watch',
      'Show the price list',
      'Ask for the owner’s signature',
      'Install the software',
    ],
    [
      'What do you write down while you watch?',
      'What the owner does twice',
      'What the neighbours sell',
      'How old the counter is',
      'The names of the customers',
    ],
    [
      'The queue is longest at six in the evening. What does that tell you?',
      'When a faster way to sell would help most',
      'That the shop should close at five',
      'That prices are too low',
      'Nothing that an agent needs',
    ],
    [
      'Prices stand only in the owner’s head. Which problem follows first?',
      'Nobody else can sell while the owner is away',
      'The shop pays more tax',
      'Customers buy too much',
      'The goods go bad sooner',
    ],
    [
      'The owner has no time for you today. What is best?',
      'Agree on a quieter hour and come back then',
      'Wait at the counter until there is time',
      'Explain everything to a customer',
      'Leave a form to sign',
    ],
  ],
  'Five questions': [
    [
      'Which question shows whether the owner knows the shop’s earnings?',
      '“How do you know what you earned last week?”',
      '“Are you rich?”',
      '“What does your neighbour earn?”',
      '“When did you open?”',
    ],
    [
      'How do you write down the answers?',
      'In the owner’s own words',
      'In technical words',
      'Only as numbers',
      'Not at all',
    ],
    [
      'An owner says: “Many people owe me, I forget who.” What do you note?',
      'A list of debts would help this shop',
      'The owner should stop selling',
      'The customers are dishonest',
      'The shop needs a loan',
    ],
    [
      'Why do you ask what the owner would do with two free hours?',
      'It shows what saved time is worth to them',
      'To fill the silence',
      'To offer them a job',
      'To find out when the shop is empty',
    ],
    [
      'What runs out every Friday in the same shop?',
      'Something to order earlier in the week',
      'Something to take off the shelf',
      'Something to sell for less',
      'Something that nobody wants',
    ],
  ],
};

/**
 * Rows may differ in length, as the one-line row below shows. The options are shown in the order
 * stored with the sitting, so the right answer doesn't need to be moved around here.
 */
const SET_UP_QUESTIONS: Record<string, Row[]> = {
  'Start with ten products': [
    [
      'Which products do you enter first?',
      'The ten that sell most',
      'The ten that cost most',
      'All of them',
      'Those that nobody buys',
    ],
    ['Who types?', 'The owner', 'You', 'A customer', 'Whoever is fastest'],
    [
      'The owner makes a mistake while typing. What do you do?',
      'Point at it and let them mend it',
      'Take the phone and mend it',
      'Say nothing',
      'Start again from the beginning',
    ],
    [
      'When do the other products follow?',
      'Once the owner is used to the first ten',
      'The same night',
      'Never',
      'After a year',
    ],
    [
      'Two products have the same name but different sizes. How do you enter them?',
      'As two products with the size in the name',
      'As one product with the higher price',
      'As one product with the lower price',
      'Only the larger one',
    ],
  ],
  'The first week': [
    [
      'On which day do you call for the first time?',
      'On the second',
      'On the seventh',
      'After a month',
      'Only when the owner calls',
    ],
    [
      'What do you do on the visit on day five?',
      'Look at one report together',
      'Sell a second product',
      'Collect the phone',
      'Enter the sales yourself',
    ],
    [
      'What should follow from the first report?',
      'One change in the shop',
      'Ten changes in the shop',
      'A higher rent',
      'Nothing',
    ],
    [
      'The owner has entered nothing since day two. What do you ask first?',
      'What got in the way',
      'Why they are so slow',
      'For the money back',
      'Who else could run the shop',
    ],
    [
      'The report shows that bread sells out by nine. Which change fits?',
      'Order more bread',
      'Stop selling bread',
      'Open at ten',
      'Hide the bread',
    ],
  ],
};

/**
 * New rows belong at the end of the last lesson. A row added further up shifts the ids of all rows
 * after it, and stored sittings would then point to different questions.
 */
const STAY_QUESTIONS: Record<string, Row[]> = {
  'The visit after a month': [
    [
      'What do you bring to the visit after a month?',
      'One figure that got better',
      'A new contract',
      'A list of complaints',
      'Nothing, and no plan',
    ],
    [
      'The owner uses two of ten features. What is that?',
      'Fine, if those two help',
      'A reason to end the contract',
      'A reason for a long training',
      'The owner’s fault',
    ],
    [
      'A helper sells in the shop now. What do you offer?',
      'To show the helper the same first steps',
      'To replace the helper',
      'To lock the phone',
      'A higher price',
    ],
    [
      'When do you agree on the next visit?',
      'Before you leave',
      'When something breaks',
      'Never',
      'By letter',
    ],
    [
      'The figures are wrong because sales were left out. What is the best next step?',
      'Find the hour in which they are forgotten',
      'Invent the missing sales',
      'Delete the report',
      'Tell the owner to try harder',
    ],
  ],
  'When a shop wants to stop': [
    [
      'An owner wants to stop. What do you do first?',
      'Ask why, and listen to the end',
      'Name the notice period',
      'Offer half the price',
      'Hang up',
    ],
    [
      'The reason is a problem that you can solve today. What now?',
      'Solve it, then ask again',
      'Promise it for next month',
      'Explain that others have it too',
      'Ask for a payment first',
    ],
    [
      'The owner still wants to stop. What is right?',
      'Show how, and hand over the shop’s data',
      'Keep the data',
      'Come back every day',
      'Charge a fee that was never agreed',
    ],
    [
      'What do you promise about next year’s earnings?',
      'Nothing that you can’t know',
      'That they double',
      'That they stay the same',
      'That you pay the difference',
    ],
    [
      'Why do you write down the reason?',
      'The next shop may have the same problem',
      'To use it against the owner',
      'To fill the form',
      'To tell the neighbours',
    ],
  ],
};

/**
 * Flattens the lessons into one list and numbers it across lessons, not within each. For exam 5,
 * the first lesson gets the ids 501 to 505 and the second 506 to 510. Ids stay unique between
 * exams as long as none has more than 100 questions.
 */
function questionsFrom(certificationId: number, areas: Record<string, Row[]>): Question[] {
  // `Object.entries` keeps the order in which the lessons are written, because their names aren't
  // whole numbers. The rest pattern below drops the text from the row, which leaves the right
  // answer at index 0 of `options`.
  return Object.entries(areas)
    .flatMap(([area, rows]) => rows.map(([text, ...options]) => ({ area, text, options })))
    .map((question, index) => ({ id: certificationId * 100 + index + 1, ...question }));
}

/**
 * Being a certified agent takes a pass in every entry of this list, so a further exam would also
 * be required of members who are agents already. The figures in `history` are added to the real
 * results: 251 of 412 starts exam 4 at a pass rate of about 60.9%. They also keep the divisors of
 * both rates above zero while nobody has sat the exam.
 */
export const CERTIFICATIONS: Certification[] = [
  {
    id: 4,
    name: 'Understanding local merchants',
    minutes: 20,
    fee: 3_400,
    questions: questionsFrom(4, LISTEN_QUESTIONS),
    history: { sat: 412, passed: 251, satPrepared: 208, passedPrepared: 164 },
  },
  {
    id: 5,
    name: 'Setting up a shop’s software',
    minutes: 20,
    fee: 3_300,
    questions: questionsFrom(5, SET_UP_QUESTIONS),
    history: { sat: 287, passed: 149, satPrepared: 131, passedPrepared: 97 },
  },
  {
    id: 6,
    name: 'Keeping shops as customers',
    minutes: 20,
    fee: 3_300,
    questions: questionsFrom(6, STAY_QUESTIONS),
    history: { sat: 96, passed: 58, satPrepared: 60, passedPrepared: 45 },
  },
];
