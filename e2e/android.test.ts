/*
 * Runs the Android bundle of the app on a simulated phone against the local server. A test starts
 * a phone, often with the session of a test member, then taps and writes by visible label and
 * polls the text, announcements, layout or files for the result. Some tests look into the state of
 * the server as well, to see what really arrived. Most end by checking that the phone has
 * collected no problems. The bundle is made once and shared by all tests.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from './app';
import { sessionOf } from './page';
import { androidBundle, type Bundle, type Phone, startPhone } from './phone';
import { VISITS } from './visits';

// Runs the tests one after another in a single worker, so the bundle is built once and not once
// per worker. After a failure, the remaining tests are skipped.
test.describe.configure({ mode: 'serial' });

let bundle: Bundle;
test.beforeAll(async () => {
  bundle = await androidBundle();
});

/** Opens a screen. The app only reacts to tapped notifications once it is idle. */
const openScreen = (phone: Phone, key: string, words: string, params = {}) =>
  expect
    .poll(() => {
      // Opens the screen again at each attempt, since an attempt made too early has no effect. The
      // words must therefore be ones that the screen before doesn't show.
      phone.open(key, params);
      return phone.text();
    })
    .toContain(words);

/** Packages that are only loaded when a screen needs them. */
const LAZY_PACKAGES =
  /socket\.io-client|react-native-maps|expo-(camera|audio|video|location|image-picker|web-browser)/;

test('runs only the code of the first screen when the app starts on Android', async ({
  local: { server },
  request,
}) => {
  // The other tabs are only loaded when the phone is idle.
  const busyMs = 10_000;
  // With ten seconds until the phone counts as idle, the checks below see only what the first
  // screen itself has loaded.
  const visitor = startPhone(bundle, server.url, undefined, { idleAfter: busyMs });
  await expect.poll(visitor.text).toContain('Join free');
  expect(visitor.ranFiles).toContain('/screens/onboarding/Welcome.tsx');
  // The pattern finds files under /screens/ that are outside onboarding. An empty list means that
  // no other area was run; for the signed-in member the same holds with home.
  expect(visitor.ranFiles.filter((file) => /^\/screens\/(?!onboarding)/.test(file))).toEqual([]);

  const member = startPhone(bundle, server.url, await sessionOf(request, 'member'), {
    idleAfter: busyMs,
  });
  await expect.poll(member.text).toContain('Mama Zawadi Kitchen');
  expect(member.ranFiles.filter((file) => /^\/screens\/(?!home)/.test(file))).toEqual([]);

  expect(
    [...visitor.ranFiles, ...member.ranFiles].filter((file) => LAZY_PACKAGES.test(file)),
  ).toEqual([]);
  expect([...visitor.problems, ...member.problems]).toEqual([]);
});

test('renders the sign-in pages on Android', async ({ local: { server }, request }) => {
  const visitor = startPhone(bundle, server.url);
  await expect.poll(visitor.text).toContain('Join free');
  visitor.tap('Join Brivano free');
  await expect.poll(visitor.text).toContain('Continue with Google');
  // Two further sessions cover the pages that stand between signing in and the home page: a new
  // password and a username.
  const forgetful = startPhone(bundle, server.url, await sessionOf(request, 'reset'));
  await expect.poll(forgetful.text).toContain('Set a new password');
  const newcomer = startPhone(bundle, server.url, await sessionOf(request, 'new'));
  await expect.poll(newcomer.text).toContain('Choose your username');
  expect([visitor, forgetful, newcomer].flatMap(({ problems }) => problems)).toEqual([]);
});

test('moves the screen reader to each page of the sign-up on Android, even from a field', async ({
  app,
  local: { server },
}) => {
  const visitor = startPhone(bundle, server.url);
  await expect.poll(visitor.text).toContain('Join free');
  visitor.tap('Join Brivano free');
  await expect.poll(visitor.text).toContain('Send me a code');
  visitor.write('Full name', 'Amina Odhiambo');
  // Lets the app handle the text before the next step, so that the button later works with both
  // values.
  await visitor.settle();
  visitor.write('Phone number', '0799 123 456');
  await visitor.settle();
  visitor.tap('Send me a code');
  // The number was typed as 0799 123 456 and the message goes to +254799123456: the leading zero
  // gives way to the country code. If no code is found in the line, the empty default lets the
  // next steps fail.
  const [code = ''] = await app.findLine(/SMS to \+254799123456: .* (\d{6})/);
  await expect.poll(visitor.text).toContain('Verify and create account');
  visitor.write('Verification code', code);
  await visitor.settle();
  visitor.tap('Verify and create account');
  // Looks at the last announcement, because the new page must have the final word, even though the
  // field had the focus before.
  await expect.poll(() => visitor.announcements.at(-1)).toBe('Choose your username');
  expect(visitor.problems).toEqual([]);
});

test('moves the screen reader to what replaces a pressed button on Android, even from a field', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  // The heading has to be the latest announcement after the tap. One that was merely read out at
  // some earlier time doesn't count.
  const tapAndListen = async (button: string, heading: string) => {
    phone.tap(button);
    await expect.poll(() => phone.announcements.at(-1)).toBe(heading);
  };
  await openScreen(phone, 'community-scan', 'Camera access needed');
  await tapAndListen('Enter code manually', 'Enter the code');
  await openScreen(phone, 'explore', 'Categories');
  await tapAndListen('Sports', 'Sports quizzes');
  await openScreen(phone, 'withdraw', 'Withdraw to');
  phone.write('Amount to withdraw (USD)', '2');
  await phone.settle();
  await tapAndListen('Bank Account, Sent by hand · allow 5 working days', '🏦 Bank Transfer');
  expect(phone.problems).toEqual([]);
});

test('reads out the result of an M-Pesa payment on Android', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  // Two phone numbers lead to the two possible results, first a failure and then a success, on the
  // same phone.
  for (const [number, result] of [
    ['0712 345 001', 'Payment failed'],
    ['0712 345 678', 'Top up successful!'],
  ] as const) {
    await openScreen(phone, 'topup', 'Top Up Wallet');
    phone.write('Mobile Money phone number', number);
    await phone.settle();
    phone.tap('Send payment request — KSh 205');
    await expect.poll(phone.text).toContain('Payment Request Sent!');
    phone.tap('OK');
    // Searches all announcements and not just the last, so another one may follow the result. The
    // two results differ, so the second round can't be satisfied by the first.
    await expect.poll(() => phone.announcements).toContain(result);
  }
  expect(phone.problems).toEqual([]);
});

test('lets the screen reader begin with the content of a menu on Android', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  await expect.poll(phone.text).toContain('Mama Zawadi Kitchen');
  phone.tap('Your account');
  await expect.poll(phone.text).toContain('Log Out');
  // Android reads what begins further left first.
  const backdrop = phone.layout().find(({ view }) => view.props.accessibilityLabel === 'Close');
  // The menu is the sibling of the backdrop, found as the other child of the same parent.
  const menu = backdrop?.parent?.children.find((box) => box !== backdrop);
  // If the menu isn't found, the comparison with Infinity fails, so a changed layout can't pass
  // unnoticed.
  expect(backdrop?.left).toBeGreaterThan(menu?.left ?? Infinity);
});

test('ignores the second tap of a double tap on Android, but not a quick tap somewhere else', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  const [first, second, other] = ['Order ready', 'Discount confirmed', 'Brian Otieno sent you'];
  // Older notifications have the same title.
  const secondText = 'KSh 40 off “Two chapati';
  await openScreen(phone, 'notifications', second);
  await phone.settle();
  phone.touch(`Delete: ${first}`);
  // Looks every 10 ms, so the next touches follow almost at once after the first notification has
  // gone and the second has moved up.
  await expect.poll(phone.text, { intervals: [10] }).not.toContain(first);
  // This touch comes too soon after the first deletion and must be ignored, while the one on a
  // different notification right after it must work.
  phone.touch(`Delete: ${second}`, 150);
  phone.touch(`Delete: ${other} 19 diamonds`, 150, 300);
  await expect.poll(phone.text).not.toContain(other);
  expect(phone.text()).toContain(secondText);
  // The same button reacts again once enough time has passed, so the earlier touch was only held
  // back by its timing.
  phone.touch(`Delete: ${second}`);
  await expect.poll(phone.text).not.toContain(secondText);
});

test('reads out a paid round on Android, and does not count a late tap for the next question', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  await openScreen(phone, 'quiz', 'Sports');
  phone.tap('Sports');
  await expect.poll(phone.text).toContain('Start round');
  phone.tap('Start round · $0.50');
  await expect.poll(phone.text).toContain('10 questions, 12 seconds each');
  phone.tap('Pay & Play');
  await expect.poll(phone.text).toContain('Entry Paid!');
  phone.tap('OK');
  // Reads the questions from the server, as the phone doesn't have to reveal the right answers.
  // The round is the latest attempt, so this must come after the payment.
  const round = server.world.state.rounds.attempts.at(-1);
  const questions = round?.asked ?? [];
  expect(questions).toHaveLength(10);
  for (const { text, answers, right } of questions) {
    // The question must be the last thing read out before the test answers. The short interval
    // leaves most of the 12 seconds for the answer.
    await expect.poll(() => phone.announcements.at(-1), { intervals: [50] }).toBe(text);
    // Repeats the previous tap on the new question, as a late second tap would do. If it counted
    // as an answer, the round could end with fewer than ten right.
    phone.tapAgain();
    // The number of the right answer starts at 1: for 3, index 2 gives the letter C and the third
    // answer.
    phone.tap(`${'ABCD'[right - 1]}. ${answers[right - 1]}`);
  }
  await expect.poll(() => round?.result?.right).toBe(10);
  expect(phone.problems).toEqual([]);
});

const SERVER = join(__dirname, '../local-server');
/**
 * The part of a file that arrived before the connection was lost. The test can tell it from the
 * rest.
 */
const BEGINNING = Buffer.alloc(1_000, 7);

test('sends a session that is only a cookie with files, and continues interrupted downloads', async ({
  app,
  local,
  request,
}) => {
  const { url, world } = local.server;
  await app.local({ plain: true });
  const email = 'baraka@example.com';
  world.state.links.push({ userId: 11, provider: 'bazelo', email });
  // With lessons 701 and 702 done, the button to continue leads to lesson 703, whose file is
  // expected below.
  world.state.learning.enrolments.push({ userId: 11, courseId: 7, done: [701, 702] });
  const phone = startPhone(bundle, url);
  const expectText = (words: string) => expect.poll(phone.text).toContain(words);
  await expectText('Join free');
  phone.tap('Join Brivano free');
  await expectText('Continue with Bazelo');
  phone.tap('Continue with Bazelo');
  await expect.poll(phone.openedUrl).toContain('/bazelo/');
  // Doesn't follow the redirect, because its target belongs to the app. The address is read from
  // the location header and handed to the phone instead.
  const consent = await request.get(`${phone.openedUrl()}?as=${email}`, { maxRedirects: 0 });
  phone.follow(String(consent.headers().location));
  await expectText('Mama Zawadi Kitchen');
  await phone.settle();

  const attachLabel = 'Select File (PDF, DOCX, XLSX, CSV, ZIP)';
  phone.open('submit-activity', VISITS['submit-activity']);
  await expectText(attachLabel);
  phone.pick({ name: 'captions.csv', content: Buffer.from('one,two') });
  phone.tap(attachLabel);
  await expectText('captions.csv');
  // Neither the chosen file's copy nor the call's body stays on the phone.
  expect([...phone.files.keys()]).toEqual([]);

  // Places a partial file on the phone and returns a check for the finished one. It must be called
  // before the app starts the download, or the app would find nothing to continue.
  const startDownload = (path: string, part: string, content: Buffer) => {
    phone.files.set(part, BEGINNING);
    // Only what follows the first 1,000 bytes should be fetched. The finished file must begin with
    // the 1,000 sevens, so a download from the start gives other bytes and fails.
    const rest = content.subarray(BEGINNING.length);
    const isComplete = () => phone.files.get(path)?.equals(Buffer.concat([BEGINNING, rest]));
    return () => expect.poll(isComplete).toBe(true);
  };
  const video = readFileSync(join(SERVER, 'areas/learning/files/car-wash.mp4'));
  const lessonPath = 'file:///cache/lesson-703.mp4';
  // The name of the partial lesson contains the size of the whole video. The photo below has no
  // size in its name.
  const expectLesson = startDownload(lessonPath, `${lessonPath}.${video.length}.part`, video);
  phone.open('community-course', { courseId: 7 });
  await expectText('Continue lesson');
  phone.tap('Continue lesson');
  await expectLesson();

  const photoPath = 'file:///cache/members/11/5001';
  const tilapia = readFileSync(join(SERVER, 'pictures/chat-tilapia.jpg'));
  const expectPhoto = startDownload(photoPath, `${photoPath}.part`, tilapia);
  phone.open('community-thread', { conversationId: 4001 });
  await expectPhoto();
  expect(phone.problems).toEqual([]);
});

test('asks for the camera again on Android after a closed question', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  await openScreen(phone, 'community-scan', 'Camera access needed');
  // The first request for the camera is closed without an answer. The app must not treat that as a
  // refusal, and the next tap must be able to ask again.
  phone.closeNextQuestion();
  phone.tap('Allow camera');
  await phone.settle();
  expect(phone.text()).not.toContain('You have declined before');
  phone.tap('Allow camera');
  await expect.poll(phone.text).toContain('Scan the code at the counter');
  expect(phone.problems).toEqual([]);
});

const CHAT = { conversationId: 4001 };
const PHOTO = readFileSync(join(SERVER, 'pictures/chat-tilapia.jpg'));

test('sends a photo from an Android phone', async ({ local: { server }, request }) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  await openScreen(phone, 'community-thread', 'Did you get the room?', CHAT);
  phone.pick({ name: 'lunch.jpg', content: PHOTO });
  phone.tap('Attach a photo or file');
  await expect.poll(phone.text).toContain('Photo or video');
  phone.tap('Photo or video — From your gallery');
  // The text on the phone could appear before the upload, so the test waits for the attachment in
  // the newest message on the server and compares its size with the file.
  await expect
    .poll(() => server.world.state.chat.messages.at(-1)?.attachment)
    .toMatchObject({ mimeType: 'image/jpeg', fileName: 'lunch.jpg', sizeBytes: PHOTO.length });
  expect(phone.problems).toEqual([]);
});

test('asks for the microphone again on Android after a closed question, and sends a voice note', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  await openScreen(phone, 'community-thread', 'Did you get the room?', CHAT);
  phone.closeNextQuestion();
  // Taps the same button three times: the first question is closed, the second allows the
  // microphone, and the third tap starts the recording. The words in the list only name these
  // steps.
  for (const _ of ['closes the question', 'allows the microphone', 'records']) {
    phone.tap('Hold to record a voice note, or tap to record hands-free');
    await phone.settle();
    expect(phone.text()).not.toContain('You have turned this off');
  }
  // Waits until the recording has a length that doesn't begin with 0, so there is something to
  // send.
  await expect.poll(phone.text).toMatch(/Recording [1-9]/);
  // Where two touch areas overlap, a tap on “Pause” can delete the recording.
  const edges = ['Delete recording', 'Pause recording', 'Send voice note'].flatMap((label) => {
    const button = phone.layout().find(({ view }) => view.props.accessibilityLabel === label);
    // A missing button would otherwise leave out two edges, and the comparison could pass without
    // it.
    if (!button) throw new Error(`“${label}” isn’t on the screen.`);
    const { hitSlop = 0 } = button.view.props;
    const { left = 0, right = 0 } =
      typeof hitSlop === 'number' ? { left: hitSlop, right: hitSlop } : hitSlop;
    return [button.left - left, button.left + button.width + right];
  });
  // If the edges are already in rising order, no area reaches into the next; 148 followed by 140
  // would fail. The comparison function is needed because the default sorts numbers as text.
  expect(edges).toEqual(edges.toSorted((one, other) => one - other));
  phone.tap('Send voice note');
  await expect
    .poll(() => server.world.state.chat.messages.at(-1)?.attachment)
    .toMatchObject({ mimeType: 'audio/mp4' });
  expect(phone.problems).toEqual([]);
});

test('says on Android that it can’t play a damaged voice note, and loads it again at the next tap', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  const copy = 'file:///cache/members/11/5002';
  // Puts a broken file where the app keeps its copy of the voice note, so the first tap plays that
  // instead of loading it.
  phone.files.set(copy, Buffer.from('damaged'));
  await openScreen(phone, 'community-thread', 'Did you get the room?', CHAT);
  phone.tap('Play voice note');
  await expect.poll(phone.text).toContain('Could not play');
  phone.tap('OK');
  await expect.poll(phone.text).not.toContain('Could not play');
  // Removes the copy, so its presence after the second tap proves that the note was loaded again.
  phone.files.delete(copy);
  phone.tap('Play voice note');
  await expect.poll(() => phone.files.has(copy)).toBe(true);
  await phone.settle();
  expect(phone.text()).not.toContain('Could not play');
  expect(phone.problems).toEqual([]);
});

test('saves a photo of a chat in the gallery on Android', async ({
  local: { server },
  request,
}) => {
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'member'));
  await openScreen(phone, 'community-thread', 'Did you get the room?', CHAT);
  phone.tap('Download photo');
  await expect.poll(phone.text).toContain('Saved to your gallery.');
  const savedPhoto = phone.files.get('file:///storage/emulated/0/DCIM/chat-tilapia.jpg');
  // Compares the bytes, so a shrunken or newly compressed picture would fail.
  expect(savedPhoto?.equals(PHOTO)).toBe(true);
  expect(phone.problems).toEqual([]);
});

const SEARCH = 'Search by name, @username or phone...';
/** A page with its field, what leads to a choice, the choice, and the text that appears then. */
const CHOICES: [key: string, field: string, opener: string, choice: string, result: RegExp][] = [
  ['community-new-chat', SEARCH, '', 'Message Njeri Mwangi', /Say hello to Njeri Mwangi/],
  ['community-new-chat', SEARCH, 'Your account', 'Settings', /Chat & Discovery Settings/],
  [
    'community-new-chat',
    SEARCH,
    'Location: Mombasa. Change it.',
    'Kisumu, 3 members',
    /Kisumu\W+Start a new chat/,
  ],
  ['quiz', 'Search quizzes and categories', 'Filters', 'Category: Culture', /Show 3 quizzes/],
  ['community-edit-profile', 'Bio', 'Gender', 'Female', /Gender Female/],
  // The alert has three buttons.
  ['ai-quiz', 'Topic', 'Go back', 'Keep for later', /Edit Profile/],
];

test('a choice needs only one tap on Android 10 after the member has typed something', async ({
  local: { server },
  request,
}) => {
  const session = await sessionOf(request, 'merchant');
  // API level 29 is Android 10. The session is that of a merchant, unlike in the tests before.
  const phone = startPhone(bundle, server.url, session, { apiLevel: 29 });
  await openScreen(phone, 'community-new-chat', 'Njeri Mwangi');
  for (const [key, field, opener, choice, result] of CHOICES) {
    phone.open(key);
    await phone.settle();
    // Writing puts the member into the field before the choice is touched. A single space is
    // enough for that.
    phone.write(field, ' ');
    await phone.settle();
    if (opener) phone.tap(opener);
    await phone.settle();
    // Touches the choice just once. If that first touch only closed the keyboard, the expected
    // text would never appear.
    phone.touch(choice);
    await expect.poll(phone.text).toMatch(result);
  }
  expect(phone.problems).toEqual([]);
});

for (const button of ['Reject', 'Ask for changes']) {
  test(`a late double tap on "${button}" with a screen reader only opens the note to a worker on Android`, async ({
    local: { server },
    request,
  }) => {
    const phone = startPhone(bundle, server.url, await sessionOf(request, 'employer'));
    await openScreen(phone, 'review-submissions', 'Approve & pay');
    phone.tap(button);
    await phone.settle();
    // The second tap falls on whatever now stands in place of the button. The note must stay open,
    // and nothing may be sent to the worker yet.
    phone.tapAgain();
    await phone.settle();
    expect(phone.text()).toContain('Send back');
    expect(phone.text()).not.toContain('submission was');
    expect(phone.problems).toEqual([]);
  });
}

test('a slow double tap on "OK" does not pay the next worker on Android', async ({
  app,
  local: { server },
  request,
}) => {
  const activities = [1, 2, 3].map((id) => ({ id, can_fund: true, payout: 3 }));
  // The replies are fixed: the queue holds three activities whenever it is asked for. When the
  // phone shows fewer, it has counted down by itself after an approval.
  const replies = { queue: { activities }, get: { activity: activities[0] }, approve: {} };
  await app.local({
    faults: Object.entries(replies).map(([name, reply]) => ({
      path: `/api/tasks/activity/${name}`,
      result: { success: true, ...reply },
    })),
  });
  const phone = startPhone(bundle, server.url, await sessionOf(request, 'employer'));
  await openScreen(phone, 'review-submissions', '3 waiting on you');
  await phone.settle();
  phone.touch('Approve & pay');
  await expect.poll(phone.text).toContain('2 waiting on you');
  phone.touch('OK');
  await phone.settle();
  // This touch follows the closed message too soon and must leave the count at 2. The next one
  // lowers it to 1, so the button is held back for a while but not for good.
  phone.touch('Approve & pay', 600);
  await phone.settle();
  expect(phone.text()).toContain('2 waiting on you');
  phone.touch('Approve & pay', 400);
  await expect.poll(phone.text).toContain('1 waiting on you');
  expect(phone.problems).toEqual([]);
});
