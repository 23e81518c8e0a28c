import type { Past } from '../../kernel/area';
import { DAY, HOUR } from '../../kernel/days';
import { newId } from '../../kernel/ids';
import type { State, World } from '../../kernel/world';
import { isBot } from '../accounts/seeds';
import { move } from '../money';
import { addCash } from '../wallet';
import { costOf, earningsOf, escrowOf, taskById } from './funds';
import { expire, post } from './life';
import { type Activity, type Place, type Task, type Tier, USUAL } from './state';

const [SAVANNA, COAST, MEDIA, PAGES] = [15, 14, 107, 102];

type Row = [
  name: string,
  summary: string,
  category: string,
  dollars: number,
  spots: number,
  platform: string,
  more?: Partial<Task>,
];

/** From oldest to newest. Their ids start at 3001. */
const ROWS: Row[] = [
  [
    'Photos of the shelves in ten kiosks',
    'Walk past ten kiosks near you and photograph the soap shelf.',
    'Photography',
    12.5,
    1,
    'Phone',
    { location: 'onsite' },
  ],
  [
    'Translate a price list into Kiswahili',
    'Sixty lines from a hardware shop, short and clear.',
    'Translation',
    18,
    3,
    'Google Docs',
  ],
  [
    'Write captions for five posts',
    'A bakery in Nakuru wants captions that sound like its customers.',
    'Social Media',
    10,
    4,
    'Instagram',
  ],
  [
    'Ask twenty farmers about seed prices',
    'By phone, with a form of six questions.',
    'Market Surveys',
    40,
    5,
    'Phone',
  ],
  [
    'Tag product photos',
    'Post a photo of something you bought with tags that say what it is, and paste the link.',
    'Data Entry',
    0.1,
    900,
    'Web',
  ],
  [
    'Check the opening hours of a shop',
    'Post a photo of the hours on its door, and paste the link of your post.',
    'Research',
    0.1,
    600,
    'Phone',
  ],
  [
    'Read a sentence aloud in Kiswahili',
    'Post a recording of one proverb, made in a quiet room, and paste the link.',
    'Transcription',
    0.1,
    800,
    'Web',
    { employerId: MEDIA },
  ],
  [
    'Share an event in your group',
    'Post the card of an event and paste the link of your post.',
    'Social Media',
    0.1,
    500,
    'Facebook',
    { employerId: PAGES },
  ],
  [
    'Answer customers on Saturdays',
    'Questions about deliveries, with answers prepared for you.',
    'Customer Support',
    45,
    6,
    'WhatsApp',
    { format: 'job', payType: 'retainer' },
  ],
  [
    'Type up a handwritten stock book',
    'Eighty pages from a shop in Mombasa; the photos are clear.',
    'Data Entry',
    35,
    4,
    'Google Sheets',
  ],
  [
    'Draw a menu for a café',
    'Two pages for print, with prices that are easy to change.',
    'Graphic Design',
    60,
    2,
    'Canva',
  ],
  [
    'Find the email addresses of fifty schools',
    'Public addresses only, with the page where you found them.',
    'Research',
    25,
    5,
    'Web',
  ],
  [
    'Cut three clips from a talk',
    'Up to a minute each, with subtitles.',
    'Video Editing',
    55,
    3,
    'TikTok',
  ],
  [
    'Write a page about saving with a chama',
    'For readers who have never been in one.',
    'Content Writing',
    30,
    4,
    'Google Docs',
  ],
  [
    'Try a new app for matatu fares',
    'Go through twelve steps and write down what goes wrong.',
    'App Testing',
    15,
    20,
    'Android',
  ],
  [
    'Tutor a Form Two pupil in maths',
    'One hour on fractions and equations.',
    'Tutoring',
    12,
    3,
    'Video call',
    { format: 'job', payType: 'hourly' },
  ],
  [
    'Hand out flyers at the Saturday market',
    'Four hours; the flyers are at the gate.',
    'Event Support',
    14,
    8,
    'On site',
    { location: 'onsite', hot: true },
  ],
  [
    'Write down an interview',
    'Forty minutes in English and Sheng.',
    'Transcription',
    22,
    3,
    'Google Docs',
  ],
  [
    'Sort the receipts of a salon',
    'Three months of photos into one sheet.',
    'Bookkeeping',
    38,
    2,
    'Google Sheets',
  ],
  [
    'Reply to comments for a week',
    'A phone shop wants an answer within two hours.',
    'Social Media',
    50,
    3,
    'Facebook',
    { format: 'job', payType: 'retainer', standard: true },
  ],
  [
    'Deliver samples in Westlands',
    'Fifteen small parcels, on foot or by bicycle.',
    'Deliveries',
    20,
    5,
    'On site',
    { location: 'onsite' },
  ],
  [
    'Plan a month of newsletters',
    'Four mails for a travel office, with subject lines.',
    'Email Marketing',
    70,
    2,
    'Mail',
  ],
  ['Make a shop easier to find', 'Titles and descriptions for forty pages.', 'SEO', 90, 2, 'Web'],
  [
    'Keep the calendar of a clinic',
    'Two hours each morning of a week, from home or in the clinic.',
    'Virtual Assistant',
    65,
    2,
    'Google Calendar',
    { location: 'hybrid', format: 'job', payType: 'retainer' },
  ],
  [
    'Translate an app into Kiswahili',
    'Nine hundred short texts and a word list.',
    'Translation',
    180,
    2,
    'Google Sheets',
    { badge: 'Tech' },
  ],
  [
    'Clean up a list of 9,000 customers',
    'Find doubles, mend phone numbers, keep a log of what you changed.',
    'Data Entry',
    150,
    3,
    'Google Sheets',
    { badge: 'Tech' },
  ],
  [
    'Design the packaging of a tea',
    'Three sizes, ready for print.',
    'Graphic Design',
    260,
    1,
    'Print',
    { badge: 'Science' },
  ],
  [
    'Build a booking page for a barber',
    'One page, works on old phones, sends an SMS.',
    'Web Development',
    320,
    1,
    'Web',
    { badge: 'Tech' },
  ],
  [
    'Film a day at a flower farm',
    'A film of two minutes, from shooting to music.',
    'Video Editing',
    290,
    1,
    'YouTube',
    { badge: 'Geography', location: 'onsite' },
  ],
  [
    'Bring the books of a shop up to date',
    'A year of sales and purchases, with a report for the owner.',
    'Bookkeeping',
    240,
    1,
    'Google Sheets',
    { badge: 'Tech', location: 'hybrid' },
  ],
  [
    'Write ten guides for new sellers',
    'Eight hundred words each, with pictures.',
    'Content Writing',
    400,
    1,
    'Web',
    { badge: 'Geography' },
  ],
  [
    'Run the support of an online shop',
    'A team of three, for a week, with a report at its end.',
    'Customer Support',
    480,
    1,
    'WhatsApp',
    { badge: 'Tech', format: 'job', payType: 'retainer' },
  ],
  [
    'Build the website of a school',
    'Thirty pages, news, a calendar and forms.',
    'Web Development',
    900,
    1,
    'Web',
    { badge: 'Tech' },
  ],
  [
    'Plan a campaign for a solar firm',
    'From the first idea to the figures at the end.',
    'Social Media',
    650,
    1,
    'Instagram',
    { badge: 'Science', location: 'hybrid' },
  ],
  [
    'Study the market for baby food',
    'In four towns, with a report of forty pages.',
    'Market Surveys',
    1_100,
    1,
    'On site',
    { badge: 'Geography', location: 'onsite' },
  ],
  [
    'Compare phone prices in five shops',
    'Ten models; a photo of each price tag.',
    'Research',
    16,
    6,
    'Phone',
    { location: 'onsite' },
  ],
  [
    'Record ten greetings in Luo',
    'Clear and friendly, one file each.',
    'Transcription',
    9,
    8,
    'Phone',
  ],
  [
    'Help at a run for charity',
    'Water station, six in the morning to noon.',
    'Event Support',
    18,
    10,
    'On site',
    { location: 'onsite' },
  ],
  [
    'Test the checkout of a shop',
    'Buy for KSh 1 with three phones and tell what you saw.',
    'App Testing',
    11,
    12,
    'Web',
  ],
  [
    'Write product texts for kitenge bags',
    'Twenty bags, forty words each.',
    'Content Writing',
    28,
    3,
    'Google Docs',
  ],
  [
    'Put a paper survey into a sheet',
    'Three hundred forms with ten answers.',
    'Data Entry',
    32,
    3,
    'Google Sheets',
  ],
  [
    'Take photos of a new menu',
    'Eight dishes by daylight.',
    'Photography',
    45,
    2,
    'Phone',
    { location: 'onsite' },
  ],
  [
    'Collect reviews of a water filter',
    'Ask fifteen buyers by phone; the questions are ready.',
    'Market Surveys',
    24,
    4,
    'Phone',
  ],
  [
    'Turn a voice note into a letter',
    'Three minutes, to a landlord, polite and firm.',
    'Virtual Assistant',
    6,
    3,
    'WhatsApp',
    { hot: true },
  ],
  [
    'Label 500 photos of fruit',
    'Ripe, unripe or spoilt. Most people take a day.',
    'Data Entry',
    30,
    9,
    'Web',
    { queues: true },
  ],
  [
    'Enter 200 receipts into a sheet',
    'Date, shop, amount and category, from photos of a Nairobi shop.',
    'Data Entry',
    12.4,
    5,
    'Google Sheets',
    { hot: true },
  ],
];

const FIRST_ID = 3001;

const LEAST: [Tier, dollars: number][] = [
  ['L3', 500],
  ['L2', 100],
  ['L1', 5],
];

const STEPS = [
  'Read the brief',
  'Do a small part first and check it',
  'Finish the rest and check it against the brief',
  'Put it where the client can open it, and submit the link',
];
const MICRO_STEPS = ['Do what the description says', 'Submit the link of your post'];

const EMPLOYER = [SAVANNA, COAST, SAVANNA, MEDIA, PAGES];

function taskOf(now: number, row: Row, at: number): Task {
  const [name, summary, category, dollars, spots, platform, more] = row;
  const tier = LEAST.find(([, least]) => dollars >= least)?.[0] ?? 'L0';
  const room = '<p>Once you have the task, you can ask questions in its <b>task room</b>.</p>';
  return {
    ...USUAL,
    id: FIRST_ID + at,
    employerId: at < 4 || at > 43 ? SAVANNA : (EMPLOYER[at % EMPLOYER.length] ?? SAVANNA),
    tier,
    name,
    summary,
    // Microtasks have no task room.
    description: `<p>${summary}</p>${tier === 'L0' ? '' : `\n${room}`}`,
    steps: tier === 'L0' ? MICRO_STEPS : STEPS,
    skills: [category, 'English'],
    category,
    platform,
    cents: Math.round(dollars * 100),
    spots,
    hours: dollars >= 100 || more?.payType === 'retainer' ? 240 : 48,
    postedAt: now,
    closesAt: now + (20 + (at % 9)) * DAY,
    ...more,
  };
}

/** Adds the money that the tasks need to the deposits of their employers, then posts them. */
function postFunded(world: World, tasks: Task[]): void {
  for (const employerId of new Set(tasks.map((task) => task.employerId))) {
    const own = tasks.filter((task) => task.employerId === employerId);
    const needed = own.reduce((sum, task) => sum + costOf(task, task.spots), 0);
    addCash(world, employerId, 'deposit', needed, 'M-Pesa top-up');
  }
  for (const task of tasks) post(world, task);
}

/**
 * Ends a task that has expired, or whose work is all paid. Employers without a login post it again.
 */
export function end(world: World, task: Task): void {
  expire(world, task);
  if (!isBot(task.employerId)) return;
  const now = world.now();
  const { queueMovedAt: _, ...same } = task;
  const closesAt = now + task.closesAt - task.postedAt;
  postFunded(world, [{ ...same, id: newId(world), postedAt: now, closesAt, closed: false }]);
}

const [SHELVES, PRICES, CAPTIONS, FARMERS, FRUIT] = [3001, 3002, 3003, 3004, 3045];

/** From the time before budgets were held, so there is no money for its work. */
const UNFUNDED: Row = [
  'Photograph price tags in a market',
  'Ten tags that are easy to read, from any market in Nairobi.',
  'Photography',
  8,
  2,
  'Phone',
  { id: 3090, employerId: SAVANNA, closed: true },
];

function place(id: number, taskId: number, userId: number, state: Place['state'], at: number) {
  const begun = state === 'applied' || state === 'queued' ? {} : { activeAt: at };
  return { id, taskId, userId, state, at, ...begun };
}

const work = (id: number, { id: placeId, taskId, userId }: Place, at: number): Activity => ({
  id,
  placeId,
  taskId,
  userId,
  state: 'submitted',
  submittedAt: at,
  url: `https://drive.example.com/work-${id}`,
  text: 'All done. Tell me if anything is missing.',
  file: '',
  revisions: 0,
  note: '',
  feedback: '',
});

export const seedTasks = (now: number): Pick<State, 'tasks'> => ({
  tasks: {
    list: [],
    employers: [
      {
        userId: SAVANNA,
        name: 'Savanna Market Research',
        verified: true,
        since: now - 200 * DAY,
        badges: ['Pays on time'],
      },
      { userId: COAST, name: 'Coast Traders', verified: true, since: now - 200 * DAY, badges: [] },
      { userId: MEDIA, name: 'Wekesa Media', verified: false, since: now - 160 * DAY, badges: [] },
    ],
    places: [],
    attempts: [],
    activities: [],
    saved: [],
    todos: [],
    unlocked: [{ userId: 12, day: 0 }],
    files: [],
  },
});

export const taskHistory: Past[] = [
  [
    9,
    (world) => {
      const tasks = ROWS.map((row, at) => taskOf(world.now(), row, at));
      postFunded(world, tasks);
    },
  ],
  [
    5,
    (world) => {
      const { places, activities } = world.state.tasks;
      const at = world.now();
      const task = taskById(world, SHELVES);
      const done: Place = { ...place(3901, SHELVES, 11, 'paid', at - DAY), paidAt: at };
      const paid = { state: 'paid', reviewedAt: at, paidAt: at, rating: 5 } as const;
      places.push(done);
      activities.push({
        ...work(3951, done, at - 3 * HOUR),
        ...paid,
        feedback: 'Sharp photos, thank you!',
      });
      move(world, escrowOf(task), earningsOf(11), task.cents, `Task: ${task.name}`);
      move(world, escrowOf(task), 'fees usd', costOf(task, 1) - task.cents, `Fee: ${task.name}`);
    },
  ],
  [
    1,
    (world) => {
      const { list, places, activities } = world.state.tasks;
      const at = world.now();
      const unpaid = place(3905, 3090, 104, 'submitted', at - DAY);
      list.unshift(taskOf(at - 30 * DAY, UNFUNDED, 0));
      const submitted = place(3903, CAPTIONS, 11, 'submitted', at - DAY);
      places.push(
        place(3902, PRICES, 11, 'active', at),
        submitted,
        unpaid,
        place(3904, FARMERS, 11, 'applied', at),
        ...[103, 104, 105].map((id) => place(3800 + id - 100, FRUIT, id, 'queued', at)),
      );
      activities.push(work(3953, submitted, at), work(3955, unpaid, at - 5 * HOUR));
    },
  ],
];
