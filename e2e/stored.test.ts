/*
 * Puts records in the format of an earlier version into the browser's storage, then checks that
 * the current app can still show what they hold. The records are written after sign-in, under the
 * member's id, and the app is then opened again to read them. Some are found through notices on
 * the first page, others on their own screens. Chosen server paths are made to fail, so that the
 * app keeps records which the server doesn't know.
 */
import { expect, openPage, press, test } from './app';
import { sessionOf } from './page';

/**
 * Read once, so the records share one moment and count as just stored however long the test takes.
 */
const NOW = Date.now();
const HOUR = 3_600_000;

const QUESTION = {
  id: 1,
  text: 'Which day is Madaraka Day?',
  picture: '',
  answers: [
    { id: 1, text: '12 December' },
    { id: 2, text: '1 June' },
  ],
};

/**
 * The stored quiz round has an answer to question 1 only, so this is the question at which it
 * should go on.
 */
const SECOND = { ...QUESTION, id: 2, text: 'Which day is Jamhuri Day?' };

/**
 * One record of each kind, as version 1.20.91 stored it on members' phones. Never change these
 * records to suit new code: if an update can't read them, members lose what they have paid for.
 */
const UNFINISHED = {
  'wish quiz round': {
    asked: [{ code: 'geography', name: 'Geography', fee: 0.5 }],
    key: '63a15049c7ef748df1aa10878fc59b42',
    before: [],
    at: NOW,
    isGuess: false,
  },
  'wish top-up': {
    asked: [200, '254712345678'],
    key: '0d2f0a4be1c34a7c9a54f0a1f3f3c1ab',
    before: [],
    at: NOW,
    isGuess: false,
  },
  'paid round 10501': {
    code: 'sports',
    name: 'Sports',
    fee: 1,
    sent: {
      success: true,
      attempt_id: 10501,
      config_id: 23,
      fee_deducted: 1,
      questions: [QUESTION],
    },
  },
  'quiz round 10502': {
    attemptId: 10502,
    answers: [{ question_id: 1, answer_id: 2 }],
    seconds: 9,
    verdicts: { 1: true },
    questions: [QUESTION, SECOND],
    configId: 27,
    categoryName: 'Kenyan History',
    entryFee: 0.5,
    leftAt: NOW,
    playedTill: NOW + HOUR,
  },
  'crash game 10503': {
    id: 10503,
    stake: 0.5,
    phase: 'deciding',
    since: NOW,
    place: 1,
    question: QUESTION,
    questions: [QUESTION],
    chosen: 2,
    worth: 0.15,
    opensUntil: 0,
    refused: [],
    lost: [],
  },
  'pool 10504': {
    id: 10504,
    name: 'Friday Pool',
    tier: 'Beginner',
    startTime: '8:00 PM',
    fee: 20,
    players: 1,
    cap: 3,
    prize: 48,
    state: 'open',
    isJoined: true,
    isFeatured: false,
    syncMode: true,
  },
  'squad 10504': { id: 10504, code: 'SQ-F42DAD22', name: '', state: '' },
  'exam sitting': { certificationId: 5, name: 'Customer care', at: NOW },
  'gift box 10505': { boxId: 10505, prize: 3, tier: 'silver', isOpen: true },
  'receipt 5201': {
    redemption: {
      id: 10506,
      merchantName: 'Nyota Hair & Beauty',
      itemName: 'Knotless braids',
      itemPhotoUrl: '',
      diamondsSpent: 60,
      shillingsSaved: 400,
      redeemedAt: '2026-12-26 02:50:19',
      state: 'confirmed',
    },
    newBalance: 304,
    of: {
      id: 5201,
      merchant: {
        id: 2,
        name: 'Nyota Hair & Beauty',
        isOnlineOnly: false,
        verifiedOn: '2026-10-29',
        addressText: 'Ngara Road, Nairobi',
      },
      offer: {
        itemName: 'Knotless braids',
        memberPriceKes: 2100,
        item: { priceKes: 2500, photoUrl: '', vatInclusive: true },
      },
    },
    at: NOW,
  },
  'payment top-up': {
    paymentId: 10507,
    amount: 1300,
    total: 1305,
    phone: '254712345678',
    at: NOW,
  },
  'task quiz 3046': { taskId: 3046, attemptId: 10508, questions: [QUESTION] },
  'unsent 4001 -1798253781886': {
    id: -1798253781886,
    clientMessageId: 'c_1798253781886_rq1kiw',
    mine: true,
    system: false,
    kind: 'text',
    text: 'In the tunnel',
    at: NOW,
    time: '5:56',
    read: false,
    reactions: [],
    refused: false,
    mayFollow: 6010,
  },
  'draft 4001': { text: 'By the way, did' },
};

/** Unfinished forms, as version 1.20.91 stored them. */
const FORMS = {
  discussion: {
    first: { category: 'Strategy', title: '', details: '' },
    now: { category: 'Strategy', title: 'Which pool should I try first?', details: '' },
  },
};

/** The page for each record, and a text from the record that the page must show. */
const PAGES: [screen: string, params: object, words: string][] = [
  ['crash-play', { gameId: 10503, stake: 0.5 }, '$0.15'],
  ['squad-pool-invite', {}, 'SQ-F42DAD22'],
  ['gift-box', {}, '$3.00'],
  ['community-redeem', { offerId: 5201, merchantId: 2 }, '#RD-10506'],
  ['topup', {}, 'KSh 1,300'],
  ['community-thread', { conversationId: 4001 }, 'In the tunnel'],
  ['community-thread', { conversationId: 4001 }, 'By the way, did'],
  ['new-discussion', {}, 'Which pool should I try first?'],
];

// Follows a fixed order: sign in, write the records, set the faults, pay for the application, and
// only then open the app again.
test('shows everything that an earlier version has stored on the phone', async ({ app, page }) => {
  // Includes the text in fields.
  const shows = (words: string) =>
    expect.poll(() => page.locator('body').ariaSnapshot(), words).toContain(words);

  // Signing in first also brings the page to the app's address, and localStorage belongs to that
  // address.
  await app.signIn();
  // The function runs in the browser and can't see this file's constants, so the records are
  // handed over as an argument.
  await page.evaluate(
    (records) => {
      for (const [key, stored] of Object.entries(records)) {
        // Puts the member's id before each name: 'draft 4001' is stored as '11 draft 4001'. Under
        // another id, the records wouldn't be this member's own.
        const ownRecords = Object.entries(stored).map(([name, record]) => [`11 ${name}`, record]);
        // Replaces whatever the app has stored under this key since sign-in.
        localStorage.setItem(key, JSON.stringify(Object.fromEntries(ownRecords)));
      }
    },
    { 'v1.unanswered': UNFINISHED, 'v1.forms': FORMS },
  );
  // The server doesn't know these records, so the app would delete them.
  const unknownPaths = ['/api/pool/*', '/squad/join-code', '/api/cert/status'];
  // A failing server tells the app nothing about a record, unlike an answer that the record
  // doesn't exist.
  await app.local({ faults: unknownPaths.map((path) => ({ path, status: 500 })) });

  // The fee for this application is paid, so its quiz can still be taken.
  await page.request.post('/api/tasks/apply', {
    headers: { Authorization: `Bearer ${await sessionOf(page.request, 'member')}` },
    data: { params: { task_id: 3046 } },
  });

  // The app was already running when the records were written, so it is opened again to start from
  // them.
  await openPage(page);
  for (const words of ['Customer care', 'round of Geography', 'Friday Pool', '$0.15'])
    await shows(words);
  // Opening a notice leaves the first page, so the app is reopened before the next one. For the
  // history round, the text of the second question shows that the stored answer to the first was
  // kept.
  for (const [notice, words] of [
    ['round of Sports', 'Sports'],
    ['round of Kenyan History', SECOND.text],
  ] as const) {
    await page.getByText(notice).click();
    await shows(words);
    await openPage(page);
  }
  // The same conversation is opened twice, once for its unsent message and once for its draft.
  for (const [screen, params, words] of PAGES) {
    await app.show(screen, params);
    await shows(words);
  }
  // The attempt stored for this task holds the question expected here, so starting the quiz must
  // pick that attempt up.
  await app.show('task-detail', { taskId: 3046 });
  await press(page, 'Start the quiz');
  await shows(QUESTION.text);
});
