/*
 * Fills a new world with tasks and keeps those of employers without a login going. seedTasks gives
 * the first state, in which the list of tasks is still empty; postSeeds then turns the rows into
 * tasks with taskOf and hands them to fundAndPost, which pays the deposits before it posts. That
 * order matters, because topping up and posting need a world that already exists. When a task
 * ends, endTask sends a renewed copy through the same fundAndPost, so a new round is paid for like
 * the first one.
 */
import { isBot } from '@/local-server/areas/accounts/seeds';
import { addCash } from '@/local-server/areas/wallet';
import { DAY } from '@/local-server/kernel/days';
import { newId } from '@/local-server/kernel/ids';
import type { State, World } from '@/local-server/kernel/world';
import { costOf } from './funds';
import { expireTask, postTask } from './life';
import { TASK_DEFAULTS, type Task, type Tier } from './state';

/**
 * These are user ids, used both for the employerId of a task and for the userId of an employer.
 * The tests act as 15 and 14 when they need an employer.
 */
export const [SAVANNA, COAST, MEDIA, PAGES] = [15, 14, 107, 102];

/**
 * One seeded task in short form. The pay is in dollars here and becomes cents in taskOf, which
 * also derives the tier, the steps and the hours from it. What stands in `more` wins over
 * everything that taskOf works out, so a row can name its own employer, format or badge.
 */
export type Row = [
  name: string,
  summary: string,
  details: string,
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
    'The whole shelf has to be in the picture, with its prices. Ask the owner first.',
    'Photography',
    12.5,
    1,
    'Phone',
    { location: 'onsite' },
  ],
  [
    'Translate a price list into Kiswahili',
    'Sixty lines from a hardware shop, short and clear.',
    'Use the words of a fundi, not of a dictionary: “misumari”, not “vifaa vya kufungia”.',
    'Translation',
    18,
    3,
    'Google Docs',
  ],
  [
    'Write captions for five posts',
    'A bakery in Nakuru wants captions that sound like its customers.',
    'Two lines each, a little Sheng is welcome. We send you the photos.',
    'Social Media',
    10,
    4,
    'Instagram',
  ],
  [
    'Ask twenty farmers about seed prices',
    'By phone, with a form of six questions.',
    'We give you the numbers, in Uasin Gishu and Trans Nzoia. A call takes about five minutes.',
    'Market Surveys',
    40,
    5,
    'Phone',
  ],
  [
    'Tag product photos',
    'Post a photo of something you bought with tags that say what it is, and paste the link.',
    'Three tags are enough: what it is, its colour and where you bought it.',
    'Data Entry',
    0.1,
    900,
    'Web',
  ],
  [
    'Check the opening hours of a shop',
    'Post a photo of the hours on its door, and paste the link of your post.',
    'Any shop will do, as long as the sign can be read.',
    'Research',
    0.1,
    600,
    'Phone',
  ],
  [
    'Read a sentence aloud in Kiswahili',
    'Post a recording of one proverb, made in a quiet room, and paste the link.',
    'Speak as you would to a neighbour. No music, please.',
    'Transcription',
    0.1,
    800,
    'Web',
    { employerId: MEDIA },
  ],
  [
    'Share an event in your group',
    'Post the card of an event and paste the link of your post.',
    'Choose one that somebody in the group might really go to.',
    'Social Media',
    0.1,
    500,
    'Facebook',
    { employerId: PAGES },
  ],
  [
    'Answer customers on Saturdays',
    'Questions about deliveries, with answers prepared for you.',
    'From nine to one, for four Saturdays. If an answer is missing, you call us.',
    'Customer Support',
    45,
    6,
    'WhatsApp',
    { format: 'job', payType: 'retainer' },
  ],
  [
    'Type up a handwritten stock book',
    'Eighty pages from a shop in Mombasa; the photos are clear.',
    'Type what it says, also if it looks wrong, and mark it in yellow.',
    'Data Entry',
    35,
    4,
    'Google Sheets',
  ],
  [
    'Draw a menu for a café',
    'Two pages for print, with prices that are easy to change.',
    'There are 24 drinks and 11 dishes. The owner likes green and wants no photos.',
    'Graphic Design',
    60,
    2,
    'Canva',
  ],
  [
    'Find the email addresses of fifty schools',
    'Public addresses only, with the page where you found them.',
    'Secondary schools in Kisumu, Siaya and Homa Bay. No addresses of teachers.',
    'Research',
    25,
    5,
    'Web',
  ],
  [
    'Cut three clips from a talk',
    'Up to a minute each, with subtitles.',
    'The talk is about starting a salon and lasts 50 minutes. Choose what made people laugh.',
    'Video Editing',
    55,
    3,
    'TikTok',
  ],
  [
    'Write a page about saving with a chama',
    'For readers who have never been in one.',
    'Around 600 words. Say what happens when somebody can’t pay, too.',
    'Content Writing',
    30,
    4,
    'Google Docs',
  ],
  [
    'Try a new app for matatu fares',
    'Go through twelve steps and write down what goes wrong.',
    'You need Android 9 or newer and 40 MB of data. Screenshots help us a lot.',
    'App Testing',
    15,
    20,
    'Android',
  ],
  [
    'Tutor a Form Two pupil in maths',
    'One hour on fractions and equations.',
    'Her name is Joy, she lives in Thika, and she likes football more than fractions.',
    'Tutoring',
    12,
    3,
    'Video call',
    { format: 'job', payType: 'hourly' },
  ],
  [
    'Hand out flyers at the Saturday market',
    'Four hours; the flyers are at the gate.',
    'Toi Market in Nairobi, from eight. Lunch is on us.',
    'Event Support',
    14,
    8,
    'On site',
    { location: 'onsite', hot: true },
  ],
  [
    'Write down an interview',
    'Forty minutes in English and Sheng.',
    'Two women talk about their poultry farm. Keep the Sheng, and leave out every “eeh”.',
    'Transcription',
    22,
    3,
    'Google Docs',
  ],
  [
    'Sort the receipts of a salon',
    'Three months of photos into one sheet.',
    'Around 240 receipts. The sheet has a column for each kind of cost already.',
    'Bookkeeping',
    38,
    2,
    'Google Sheets',
  ],
  [
    'Reply to comments for a week',
    'A phone shop wants an answer within two hours.',
    'Most people ask for the price or the way to the shop. Send complaints on to us.',
    'Social Media',
    50,
    3,
    'Facebook',
    { format: 'job', payType: 'retainer', standard: true },
  ],
  [
    'Deliver samples in Westlands',
    'Fifteen small parcels, on foot or by bicycle.',
    'Tea, 200 grams each. Every office signs the list, and you send us a photo of it.',
    'Deliveries',
    20,
    5,
    'On site',
    { location: 'onsite' },
  ],
  [
    'Plan a month of newsletters',
    'Four mails for a travel office, with subject lines.',
    'The trips go to Amboseli, Diani and Mount Kenya. Half of the readers open them on a phone.',
    'Email Marketing',
    70,
    2,
    'Mail',
  ],
  [
    'Make a shop easier to find',
    'Titles and descriptions for forty pages.',
    'It sells school uniforms in Nakuru. You get the words that people search for.',
    'SEO',
    90,
    2,
    'Web',
  ],
  [
    'Keep the calendar of a clinic',
    'Two hours each morning of a week, from home or in the clinic.',
    'Patients book by WhatsApp. You confirm, move and remind, and never discuss their health.',
    'Virtual Assistant',
    65,
    2,
    'Google Calendar',
    { location: 'hybrid', format: 'job', payType: 'retainer' },
  ],
  [
    'Translate an app into Kiswahili',
    'Nine hundred short texts and a word list.',
    'It is about farming loans, so every sentence has to be clear to somebody who borrows.',
    'Translation',
    180,
    2,
    'Google Sheets',
    { badge: 'Tech' },
  ],
  [
    'Clean up a list of 9,000 customers',
    'Find doubles, mend phone numbers, keep a log of what you changed.',
    'Many people are in it as “Mama Njeri” and under their own name. Don’t delete anything.',
    'Data Entry',
    150,
    3,
    'Google Sheets',
    { badge: 'Tech' },
  ],
  [
    'Design the packaging of a tea',
    'Three sizes, ready for print.',
    'Purple tea from Kericho, in tins of 50, 100 and 250 grams. The farm has a logo.',
    'Graphic Design',
    260,
    1,
    'Print',
    { badge: 'Science' },
  ],
  [
    'Build a booking page for a barber',
    'One page, works on old phones, sends an SMS.',
    'He has three chairs and opens at eight. It must load within seconds on 3G.',
    'Web Development',
    320,
    1,
    'Web',
    { badge: 'Tech' },
  ],
  [
    'Film a day at a flower farm',
    'A film of two minutes, from shooting to music.',
    'In Naivasha, from the first cut to the cold store. Bring your own camera, we pay the bus.',
    'Video Editing',
    290,
    1,
    'YouTube',
    { badge: 'Geography', location: 'onsite' },
  ],
  [
    'Bring the books of a shop up to date',
    'A year of sales and purchases, with a report for the owner.',
    'A hardware shop in Eldoret. One visit at the beginning, the rest from home.',
    'Bookkeeping',
    240,
    1,
    'Google Sheets',
    { badge: 'Tech', location: 'hybrid' },
  ],
  [
    'Write ten guides for new sellers',
    'Eight hundred words each, with pictures.',
    'From “your first photo” to “your first complaint”. Show us one before you write the others.',
    'Content Writing',
    400,
    1,
    'Web',
    { badge: 'Geography' },
  ],
  [
    'Run the support of an online shop',
    'A team of three, for a week, with a report at its end.',
    'Two colleagues answer with you. Around 80 questions a day, most of them about sizes.',
    'Customer Support',
    480,
    1,
    'WhatsApp',
    { badge: 'Tech', format: 'job', payType: 'retainer' },
  ],
  [
    'Build the website of a school',
    'Thirty pages, news, a calendar and forms.',
    'The teachers must be able to add news without you. There are 400 photos to choose from.',
    'Web Development',
    900,
    1,
    'Web',
    { badge: 'Tech' },
  ],
  [
    'Plan a campaign for a solar firm',
    'From the first idea to the figures at the end.',
    'It sells lamps and small panels in Turkana and Marsabit. Radio counts too.',
    'Social Media',
    650,
    1,
    'Instagram',
    { badge: 'Science', location: 'hybrid' },
  ],
  [
    'Study the market for baby food',
    'In four towns, with a report of forty pages.',
    'Nairobi, Mombasa, Kisumu and Eldoret, with at least 60 parents in each. We pay your travel.',
    'Market Surveys',
    1_100,
    1,
    'On site',
    { badge: 'Geography', location: 'onsite' },
  ],
  [
    'Compare phone prices in five shops',
    'Ten models; a photo of each price tag.',
    'Along Luthuli Avenue, or any street like it in your town.',
    'Research',
    16,
    6,
    'Phone',
    { location: 'onsite' },
  ],
  [
    'Record ten greetings in Luo',
    'Clear and friendly, one file each.',
    'From “Oyawore” to “Oriti”. A grandmother’s voice would be perfect.',
    'Transcription',
    9,
    8,
    'Phone',
  ],
  [
    'Help at a run for charity',
    'Water station, six in the morning to noon.',
    'Uhuru Park in Nairobi. You get a T-shirt, breakfast and sore arms.',
    'Event Support',
    18,
    10,
    'On site',
    { location: 'onsite' },
  ],
  [
    'Test the checkout of a shop',
    'Buy for KSh 1 with three phones and tell what you saw.',
    'One of the phones should be old and slow. You get the shillings back.',
    'App Testing',
    11,
    12,
    'Web',
  ],
  [
    'Write product texts for kitenge bags',
    'Twenty bags, forty words each.',
    'Say what fits in: a laptop, a lunch box, a baby’s things.',
    'Content Writing',
    28,
    3,
    'Google Docs',
  ],
  [
    'Put a paper survey into a sheet',
    'Three hundred forms with ten answers.',
    'About water in Kibera. The forms are scanned, and the writing is mostly fine.',
    'Data Entry',
    32,
    3,
    'Google Sheets',
  ],
  [
    'Take photos of a new menu',
    'Eight dishes by daylight.',
    'In Kilimani, before the guests arrive. Afterwards, you may eat the dishes.',
    'Photography',
    45,
    2,
    'Phone',
    { location: 'onsite' },
  ],
  [
    'Collect reviews of a water filter',
    'Ask fifteen buyers by phone; the questions are ready.',
    'All of them bought it in the last six months. Write down complaints word for word.',
    'Market Surveys',
    24,
    4,
    'Phone',
  ],
  [
    'Turn a voice note into a letter',
    'A tenant writes to his landlord. The note is three minutes long; be polite and firm.',
    'His roof has leaked since the long rains. He wants it mended, not a fight.',
    'Virtual Assistant',
    6,
    3,
    'WhatsApp',
    { hot: true },
  ],
  [
    'Label 500 photos of fruit',
    'Ripe, unripe or spoilt. Most people take a day.',
    'Mangoes, avocados and bananas. If you can’t tell, choose “not sure”.',
    'Data Entry',
    30,
    9,
    'Web',
    { queues: true },
  ],
  [
    'Enter 200 receipts into a sheet',
    'Date, shop, amount and category, from photos of a Nairobi shop.',
    'Leave out what you can’t read, and write its number on the list.',
    'Data Entry',
    12.4,
    5,
    'Google Sheets',
    { hot: true },
  ],
];

/**
 * The id of a task is this number plus the index of its row, so the last row, with index 45,
 * becomes 3046. A row put in between shifts the ids of all rows after it, and with them the
 * employer and the closing day, which depend on the index too. The tests use several of these ids
 * as fixed numbers, so new rows disturb least at the end.
 */
const FIRST_ID = 3001;

/**
 * The least pay in dollars for each tier, from the highest down. taskOf takes the first entry that
 * the pay reaches, so the order counts: with L1 in front, a task for $900 would end up there. The
 * amounts are those of `least` in TIERS, divided by 100, and have to change together with them. L0
 * has no entry, as it takes whatever is left below $5.
 */
const MIN_PAY: [Tier, dollars: number][] = [
  ['L3', 500],
  ['L2', 100],
  ['L1', 5],
];

/**
 * taskOf puts this same array, not a copy, into the tasks above L0. Changing it in place would
 * change the steps of all of them.
 */
const STEPS = [
  'Read the brief',
  'Do a small part first and check it',
  'Finish the rest and check it against the brief',
  'Put it where the client can open it, and submit the link',
];
const MICRO_STEPS = ['Do what the description says', 'Submit the link of your post'];

/**
 * The employers take turns by index, and SAVANNA comes up twice in every five rows. Index 9 gives
 * 9 % 5 = 4 and so PAGES, index 10 gives 0 and so SAVANNA.
 */
const CLIENTS = [SAVANNA, COAST, SAVANNA, MEDIA, PAGES];

/**
 * Builds a complete task from a row without touching the world, so it has to go through
 * fundAndPost before members can find it. The object is put together in layers: first the
 * defaults, then the values derived from the row, and at the end `more`, which may replace any of
 * them. The row with index 6 would go to COAST by its turn, for instance, but its `more` names
 * MEDIA.
 */
export function taskOf(now: number, row: Row, index: number): Task {
  const [name, summary, details, category, dollars, spots, platform, more] = row;
  // Walks down MIN_PAY: $480 misses 500 but reaches 100, which makes it L2, and exactly $5 is
  // still L1. A pay of $0.10 reaches none of them and falls back to L0.
  const tier = MIN_PAY.find(([, least]) => dollars >= least)?.[0] ?? 'L0';
  // A few rules hide in the fields below. The first four rows and the last two belong to SAVANNA,
  // whatever their turn. The pay is rounded, because dollars times 100 can miss a whole cent: 0.29
  // gives 28.999999999999996. Work for $100 or more, and any retainer, gets 240 hours instead of
  // 48, so the Saturday job for $45 has 240 as well. Closing days are spread over 20 to 28 days:
  // index 44 gets 28, and index 45 is back at 20.
  return {
    ...TASK_DEFAULTS,
    id: FIRST_ID + index,
    employerId: index < 4 || index > 43 ? SAVANNA : (CLIENTS[index % CLIENTS.length] ?? SAVANNA),
    tier,
    name,
    summary,
    description: `<p>${summary}</p>\n<p>${details}</p>`,
    steps: tier === 'L0' ? MICRO_STEPS : STEPS,
    skills: [category, 'English'],
    category,
    platform,
    cents: Math.round(dollars * 100),
    spots,
    hours: dollars >= 100 || more?.payType === 'retainer' ? 240 : 48,
    postedAt: now,
    closesAt: now + (20 + (index % 9)) * DAY,
    ...more,
  };
}

/** Adds the money that the tasks need to the deposits of their employers, then posts them. */
function fundAndPost(world: World, tasks: Task[]): void {
  // The set names each employer once, so somebody with several tasks gets one top-up for the sum
  // of them and not one for each task.
  for (const employerId of new Set(tasks.map((task) => task.employerId))) {
    const ownTasks = tasks.filter((task) => task.employerId === employerId);
    // The cost is asked for all spots of a task, since the whole budget has to be there when it is
    // posted, not just the pay for one piece.
    const needed = ownTasks.reduce((sum, task) => sum + costOf(task, task.spots), 0);
    addCash(world, employerId, 'deposit', needed, 'M-Pesa top-up');
  }
  // Runs after the loop over the employers, so that each deposit is full before the first task
  // draws on it. The tasks keep their order, which for the seeds is from oldest to newest.
  for (const task of tasks) postTask(world, task);
}

/** Posts the seeded tasks. */
export function postSeeds(world: World): void {
  // The clock is read for each row, and the index given to taskOf has to be the position in ROWS,
  // as the ids hang on it.
  fundAndPost(
    world,
    ROWS.map((row, index) => taskOf(world.now(), row, index)),
  );
}

/**
 * Ends a task that has expired, or whose work is all paid. Employers without a login post it again.
 */
export function endTask(world: World, task: Task): void {
  // The old task is ended first, whoever owns it. Only then does the function ask whether it comes
  // back, so the tasks of employers with a login stop here.
  expireTask(world, task);
  if (!isBot(task.employerId)) return;
  const now = world.now();
  // Takes the time of the last queue move out of the copy. It is undefined while nobody is
  // waiting, and nobody waits for a task that has just been posted.
  const { queueMovedAt: _, ...details } = task;
  // Keeps the length of the old run and not its date: a task that was posted for 24 days is open
  // for another 24 days from now.
  const closesAt = now + task.closesAt - task.postedAt;
  // The new values come after the spread, so they replace the old id, dates and closed flag.
  // Without `closed: false`, a copy of a closed task would be closed from the start. The old task
  // stays as it is, with its own id, and work that refers to it still finds it. The new id comes
  // from newId, since FIRST_ID plus the index is only for the rows.
  fundAndPost(world, [{ ...details, id: newId(world), postedAt: now, closesAt, closed: false }]);
}

/**
 * The list of tasks starts empty on purpose: posting moves money, which takes a world, and here
 * there is only a time. The dates of the employers are counted back from `now`, so they look
 * equally old whenever the world is made. Member 12 starts as somebody who has opened microtasks,
 * with 0 as the last day paid for.
 */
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
