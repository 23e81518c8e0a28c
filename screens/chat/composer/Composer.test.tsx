/*
 * Exercises the composer together with the real conversation and file-sending services, and
 * replaces the server calls, recorder, pickers and file storage with mocks. Time is a plain number
 * that the tests advance by hand, so recording lengths are exact and nothing waits. Most checks
 * read one of three places: the arguments of the mocked upload, the messages and banner of the
 * conversation, and the collected alerts. `compose` renders the composer for the current test's
 * chat, and `press` and `hold` act as the member's finger.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AccountChanged, account } from '@/api/account';
import { loadHistory, sendAttachment } from '@/api/chat';
import { chatSocket } from '@/api/chatSocket';
import { pendingReply } from '@/api/fakeFetch';
import { dropFile, keepFile } from '@/platform/keptFiles';
import { keepMemberFile } from '@/platform/memberFiles';
import { microphoneAccess } from '@/platform/microphone';
import { pickFiles, pickMedia } from '@/platform/pickers';
import { startRecorder } from '@/platform/recorder';
import { smallerPhoto } from '@/platform/smallerPhoto';
import type { PickedMedia } from '@/platform/types';
import { OpenConversation, THREAD } from '@/services/chat/conversation';
import { addFiles, sendFiles } from '@/services/chat/sendFiles';
import type { ThreadMessage } from '@/services/chat/threadMessage';
import { unsentMessages } from '@/services/chat/unsent';
import { collectAlerts } from '@/services/testing/alerts';
import { NO_ROOM, Unconfirmed } from '@/utils/failure';
import { Composer } from './Composer';

// The rest of the module stays real. The identity is user 0, the same as the sender in
// `OWN_MESSAGE`, so an answered upload belongs to the current user.
jest.mock('@/api/chat', () => ({
  ...jest.requireActual('@/api/chat'),
  getChatIdentity: async () => ({ userId: 0 }),
  loadHistory: jest.fn(async () => ({ messages: [] })),
  sendAttachment: jest.fn(),
}));
jest.mock('@/platform/recorder', () => ({ startRecorder: jest.fn() }));
jest.mock('@/platform/microphone', () => ({
  microphoneAccess: { get: jest.fn(), request: jest.fn() },
}));
// The size depends on the name alone: a uri containing “film” is 99 MB and others are 9 bytes. A
// test can thus pick an oversized video without having one.
jest.mock('@/platform/callBody', () => ({
  readFileState: async (uri: string) => ({ size: uri.includes('film') ? 99_000_000 : 9 }),
}));
jest.mock('@/platform/fileCopy', () => ({ dropCopy: jest.fn(async () => undefined) }));
jest.mock('@/platform/keptFiles', () => ({
  keepFile: jest.fn(async (uri: string) => uri),
  dropFile: jest.fn(async () => undefined),
}));
jest.mock('@/platform/memberFiles', () => ({ keepMemberFile: jest.fn() }));
// The result is the same for any photo, so “file:drawn” in an upload shows that the photo went
// through this step.
jest.mock('@/platform/smallerPhoto', () => ({
  smallerPhoto: jest.fn(async () => ({
    uri: 'file:drawn',
    fileName: 'home.jpg',
    mimeType: 'image/jpeg',
  })),
}));
// Renaming the file leaves a visible trace that the step ran; other uris pass through unchanged.
jest.mock('@/platform/videoPlace', () => ({
  withoutVideoLocation: async (uri: string) => uri.replace('home.mp4', 'nowhere.mp4'),
}));
jest.mock('@/platform/pickers', () => ({ pickFiles: jest.fn(), pickMedia: jest.fn() }));

const upload = jest.mocked(sendAttachment);
/**
 * Must equal the button's accessibility label exactly, because the tests find the button by it.
 */
const MICROPHONE = 'Hold to record a voice note, or tap to record hands-free';
const peer = { id: 12, title: 'Brian', isGroup: false, interests: [] };
const noop = () => undefined;
/** Nobody is signed in. */
const OWN_MESSAGE = { id: 7000, senderId: 0 };

const alerts = collectAlerts();
/**
 * Milliseconds on the fake clock. It isn't set back between tests, so tests use only differences,
 * not absolute times.
 */
let now = 0;
/** Each test has its own chat, because unsent messages stay in a chat after it is closed. */
let chatId = 4000;
/**
 * The functions are shared by all recordings of a test, so `stop` is counted across them.
 * `beforeEach` adds a separate `lengthMs` to each recording.
 */
const recorder = { pause: jest.fn(), resume: jest.fn(), stop: jest.fn(async () => 'file:note') };

beforeEach(() => {
  chatId += 1;
  // Clears the recorded calls, so that each count below covers one test only.
  jest.clearAllMocks();
  jest.spyOn(chatSocket, 'connect').mockResolvedValue();
  // Both clocks read the same number, so it makes no difference which of them the code under test
  // uses.
  jest.spyOn(Date, 'now').mockImplementation(() => now);
  jest.spyOn(performance, 'now').mockImplementation(() => now);
  jest.mocked(microphoneAccess.get).mockResolvedValue({ granted: true } as never);
  jest.mocked(startRecorder).mockImplementation(async () => {
    // Captured when the recorder starts, not when the finger goes down. A recording that starts
    // late is therefore shorter than the press.
    const start = now;
    return { ...recorder, lengthMs: () => now - start };
  });
  // Echoes the client's id as the reply to that upload, which ties the reply to the message
  // waiting for it. Tests override this with a one-time result when an upload should fail or hang.
  upload.mockImplementation(async ({ clientMessageId }) => ({ ...OWN_MESSAGE, clientMessageId }));
});
afterEach(() => {
  jest.restoreAllMocks();
});

/**
 * Calling this twice in a test gives two conversation objects for the same chat id, as when a
 * member leaves a chat and returns.
 */
function compose() {
  const conversation = new OpenConversation(String(chatId), THREAD);
  render(<Composer conversation={conversation} peer={peer} onNavigate={noop} />);
  return conversation;
}

/** Returns the message that the member sees when they open the chat again. */
const lastUnsent = () => unsentMessages(String(chatId)).at(-1);

/**
 * The asynchronous `act` lets promises that the press started settle before the test goes on.
 */
const press = (label: string) => act(async () => fireEvent.press(screen.getByLabelText(label)));

/**
 * The time passes between the two events, so `hold(100)` serves as a tap and `hold(2_000)` as a
 * real hold. The button is looked up again for the release, because the press may have rendered it
 * anew.
 */
async function hold(ms: number, touch?: object): Promise<void> {
  await act(async () => fireEvent(screen.getByLabelText(MICROPHONE), 'pressIn', touch));
  now += ms;
  await act(async () => fireEvent(screen.getByLabelText(MICROPHONE), 'pressOut'));
}

/**
 * Reduces each upload to its length and type. An empty list means that nothing was uploaded.
 */
const notes = () => upload.mock.calls.map(([{ durationMs, mimeType }]) => [durationMs, mimeType]);

// The recorder must be stopped once in both cases. The 700 ms recording is thrown away, but it
// still may not keep the microphone running.
test.each([
  ['held for two seconds', 2_000, [[2_000, 'audio/mp4']]],
  ['let go too soon', 700, []],
])('a microphone %s', async (_, ms, expected) => {
  compose();
  await hold(ms);
  expect(notes()).toEqual(expected);
  expect(recorder.stop).toHaveBeenCalledTimes(1);
});

// The cancel event follows the release. After 2,000 ms the note stays in the chat instead of being
// uploaded. After 100 ms the touch was a tap, so hands-free recording goes on and the note can
// still be sent.
test('does not send a voice note if Android cancels the touch, except after a tap', async () => {
  const conversation = compose();
  const cancelTouch = async (ms: number) => {
    await act(async () => fireEvent(screen.getByLabelText(MICROPHONE), 'pressIn'));
    now += ms;
    await act(async () => {
      const button = screen.getByLabelText(MICROPHONE);
      fireEvent(button, 'pressOut');
      fireEvent(button, 'touchCancel');
    });
  };
  await cancelTouch(2_000);
  expect(notes()).toEqual([]);
  expect(conversation.get().messages).toMatchObject([{ attachment: { durationMs: 2_000 } }]);
  await cancelTouch(100);
  now += 3_000;
  await press('Send voice note');
  expect(notes()).toHaveLength(1);
});

// Storing fails here on purpose, and that must neither raise an alert nor turn the sent message
// into a failed one. Jest numbers calls across all mocks, so the two order numbers can be
// compared.
test('stores a sent voice note on the phone before it deletes the recording', async () => {
  const keep = jest.mocked(keepMemberFile).mockRejectedValue(new Error('No room'));
  const attachment = { id: 51 };
  upload.mockImplementation(async ({ clientMessageId }) => ({
    ...OWN_MESSAGE,
    clientMessageId,
    attachment,
  }));
  const conversation = compose();
  await hold(2_000);
  expect(keep).toHaveBeenCalledWith(expect.anything(), '51', 'file:note');
  expect(keep.mock.invocationCallOrder[0]).toBeLessThan(
    Number(jest.mocked(dropFile).mock.invocationCallOrder[0]),
  );
  expect(conversation.get().messages).toMatchObject([{ id: 7000 }]);
  expect(alerts).toEqual([]);
});

// The deleted recording leaves no upload. The second one counts from the tap: 100 + 3,000 = 3,100
// ms. Pause and resume add nothing, because the clock stands still between them.
test('records hands-free after a tap, until the note is sent or deleted', async () => {
  compose();
  await hold(100);
  now += 3_000;
  await press('Delete recording');
  expect(notes()).toEqual([]);
  await hold(100);
  await press('Pause recording');
  await press('Resume recording');
  now += 3_000;
  await press('Send voice note');
  expect(notes()).toEqual([[3_100, 'audio/mp4']]);
});

// Permission is granted while the finger is already down. Even a hold of 2,000 ms must not turn
// into a recording then.
test('records nothing during the press that asks for microphone access', async () => {
  jest
    .mocked(microphoneAccess.get)
    .mockResolvedValue({ granted: false, canAskAgain: true } as never);
  jest.mocked(microphoneAccess.request).mockResolvedValue({ granted: true } as never);
  compose();
  await hold(2_000);
  expect(startRecorder).not.toHaveBeenCalled();
});

// The check follows the unmount without awaiting anything, so the recorder has to be stopped as
// part of leaving.
test('stops recording and sends nothing if the member leaves the chat', async () => {
  compose();
  await hold(100);
  now += 5_000;
  screen.unmount();
  expect(recorder.stop).toHaveBeenCalledTimes(1);
  expect(notes()).toEqual([]);
});

// Here the unmount is awaited, which gives the stopped recording time to become a message. Its
// length is 100 + 5,000 = 5,100 ms.
test('keeps the recording as an unsent message if the member leaves the chat', async () => {
  const conversation = compose();
  await hold(100);
  now += 5_000;
  await act(async () => screen.unmount());
  expect(conversation.get().messages).toMatchObject([
    { failed: true, attachment: { durationMs: 5_100 } },
  ]);
  expect(upload).not.toHaveBeenCalled();
});

// Covers a definite refusal and an unconfirmed result. The second upload must equal the first,
// client id included, so that both stand for one message. The recording may be deleted only after
// the retry has succeeded, hence no deletion at first and exactly one at the end.
test.each([new Error('That file is too large.'), new Unconfirmed('Connection lost.')])(
  'sends a failed voice note again as the same message: %s',
  async (error) => {
    const conversation = compose();
    upload.mockRejectedValueOnce(error);
    await hold(2_000);
    const [note] = conversation.get().messages;
    expect(lastUnsent()).toMatchObject({ id: note?.id, failed: true });
    expect(conversation.get().banner).toBe(error.message);
    expect(dropFile).not.toHaveBeenCalled();
    await act(() => sendFiles(conversation, [note as ThreadMessage]));
    const [first, second] = upload.mock.calls.map(([file]) => file);
    expect(second).toEqual(first);
    expect(conversation.get().messages).toMatchObject([{ id: 7000 }]);
    expect(dropFile).toHaveBeenCalledTimes(1);
  },
);

// In both cases the file may already have arrived, so the chat's history has to be checked before
// another upload. The first retry can't load it and leaves the count at 1. The second loads an
// empty history, finds no such message, and uploads again.
test.each([
  ['was lost', new Unconfirmed('Connection lost.')],
  ['came after the session had ended', new AccountChanged()],
])('resends a file whose reply %s only after it could load the chat', async (_, error) => {
  const conversation = compose();
  upload.mockRejectedValueOnce(error);
  await hold(2_000);
  const resend = () => act(() => sendFiles(conversation, conversation.get().messages));
  jest.mocked(loadHistory).mockRejectedValueOnce(new Error('Connection lost.'));
  await resend();
  expect(upload).toHaveBeenCalledTimes(1);
  expect(conversation.get().banner).toMatch(/may have arrived/);
  await resend();
  expect(upload).toHaveBeenCalledTimes(2);
});

// A failed upload alone keeps the recording. Removing the message is what deletes it, without
// another upload.
test('deletes an unsent recording from the phone when the member deletes the message', async () => {
  const conversation = compose();
  upload.mockRejectedValueOnce(new Unconfirmed('Connection lost.'));
  await hold(2_000);
  const [note] = conversation.get().messages;
  expect(dropFile).not.toHaveBeenCalled();
  await act(async () => conversation.remove(Number(note?.id)));
  expect(dropFile).toHaveBeenCalledTimes(1);
  expect(upload).toHaveBeenCalledTimes(1);
});

test('tells a member who left the chat that a file failed, and keeps it there unsent', async () => {
  const conversation = compose();
  jest.mocked(pickFiles).mockResolvedValue([{ uri: 'file:plan', isVideo: false }] as never);
  // Holds the reject function of the pending upload, so that the test can make it fail after the
  // member has left.
  let fail: (error: Error) => void = noop;
  upload.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)));
  await press('Attach a photo or file');
  await press('File — Documents, PDFs and more');
  screen.unmount();
  // Opens the conversation and closes it at once, so nobody is viewing the chat when the failure
  // comes.
  conversation.open()();
  await act(async () => fail(new Error('That file is too large.')));
  expect(alerts).toMatchObject([
    { title: 'A message may not have been sent', message: 'That file is too large.' },
  ]);
  expect(dropFile).not.toHaveBeenCalled();
  await act(() => sendFiles(conversation, conversation.get().messages));
  const [first, second] = upload.mock.calls.map(([file]) => file);
  expect(second).toEqual(first);
  expect(dropFile).toHaveBeenCalledTimes(1);
});

// The first three files are recognised as photos in different ways: by type, by the extension
// “.JPG” despite a generic type, and as HEIC. All three become the redrawn picture. The video
// keeps its name but gets the uri of the stripped copy, and the PDF goes out untouched. `isVideo`
// is false throughout, so it can't be what decides.
test('removes the location from photos and videos that are sent as files', async () => {
  compose();
  const files = [
    ['home', 'image/jpeg'],
    ['HOME.JPG', 'application/octet-stream'],
    ['home.heic', 'image/heic'],
    ['home.mp4', 'video/mp4'],
    ['plan.pdf', 'application/pdf'],
  ].map(([fileName = '', mimeType]) => ({
    uri: `file:${fileName}`,
    fileName,
    mimeType,
    isVideo: false,
  }));
  jest.mocked(pickFiles).mockResolvedValue(files);
  await press('Attach a photo or file');
  await press('File — Documents, PDFs and more');
  const photo = ['file:drawn', 'home.jpg', 'image/jpeg'];
  expect(
    upload.mock.calls.map(([{ uri, fileName, mimeType }]) => [uri, fileName, mimeType]),
  ).toEqual([
    photo,
    photo,
    photo,
    ['file:nowhere.mp4', 'home.mp4', 'video/mp4'],
    ['file:plan.pdf', 'plan.pdf', 'application/pdf'],
  ]);
});

// Only the first call of the photo step fails. The alert counts 1 of 2, and the PDF must still be
// the single upload.
test('doesn’t send a photo whose location can’t be removed, but sends the other files', async () => {
  compose();
  const reason = 'This browser can’t read that photo. Choose a JPG or PNG.';
  jest.mocked(smallerPhoto).mockRejectedValueOnce(new Error(reason));
  jest.mocked(pickFiles).mockResolvedValue([
    { uri: 'file:home.heic', fileName: 'home.heic', mimeType: 'image/heic', isVideo: false },
    { uri: 'file:plan.pdf', fileName: 'plan.pdf', mimeType: 'application/pdf', isVideo: false },
  ]);
  await press('Attach a photo or file');
  await press('File — Documents, PDFs and more');
  expect(alerts).toMatchObject([{ title: 'Could not attach 1 of 2 files', message: reason }]);
  expect(upload.mock.calls).toMatchObject([[{ fileName: 'plan.pdf' }]]);
});

// The socket is ready but answers with a timeout, which leaves open whether the text arrived. The
// send isn't awaited, because the chat has to be closed before the answer is handled.
test('tells a member who left the chat that a text may not have arrived', async () => {
  const conversation = compose();
  jest.spyOn(chatSocket, 'getState').mockReturnValue('ready');
  jest.spyOn(chatSocket, 'send').mockResolvedValue({ error: { code: 'TIMEOUT' } });
  void conversation.send('Niko njiani');
  conversation.open()();
  await waitFor(() =>
    expect(alerts).toMatchObject([{ message: expect.stringContaining('may have arrived') }]),
  );
});

test('refuses a video that is too large at once, and keeps the text in the field', async () => {
  const conversation = compose();
  // The picker gives a list of functions, each of which fetches one file when called. That is why
  // a choice and the arrival of its file are separate moments in the tests below.
  jest.mocked(pickMedia).mockResolvedValue([async () => ({ uri: 'file:film', isVideo: true })]);
  fireEvent.changeText(screen.getByLabelText('Message input'), 'The goal');
  await press('Attach a photo or file');
  await press('Photo or video — From your gallery');
  expect(alerts).toMatchObject([{ message: expect.stringContaining('too large') }]);
  expect(conversation.get().messages).toEqual([]);
  expect(screen.getByLabelText('Message input').props.value).toBe('The goal');
  await act(async () => fireEvent.changeText(screen.getByLabelText('Message input'), ''));
});

// A press soon after a send button may be a stray second tap, so it has to prove itself with a
// long press. The guard follows the send buttons, not a held note: the tap right after the second
// held note starts the third recording. The tap 600 ms after “Send voice note” starts none, so the
// count stays at 3.
test('right after “Send”, only a long press starts a recording', async () => {
  const conversation = compose();
  const fireOnMicrophone = (event: string) =>
    act(async () => fireEvent(screen.getByLabelText(MICROPHONE), event));
  // With a gap of 400 ms, recording starts only at the long press, giving 2,000 ms. With 1,000 ms
  // after the previous release it starts at the touch itself, giving 500 + 2,000 = 2,500 ms.
  const holdAfter = async (gapMs: number) => {
    now += gapMs;
    await fireOnMicrophone('pressIn');
    now += 500;
    await fireOnMicrophone('longPress');
    now += 2_000;
    await fireOnMicrophone('pressOut');
  };
  fireEvent.changeText(screen.getByLabelText('Message input'), 'Habari');
  await press('Send message');
  // The touch is handled 800 ms after “Send”, but its timestamp says 600 ms. The composer must go
  // by when the finger landed, so this press doesn't even ask for microphone access.
  now += 800;
  // A slow phone reports the touch 200 ms late.
  await hold(350, { nativeEvent: { timestamp: now - 200 } });
  expect(microphoneAccess.get).not.toHaveBeenCalled();
  expect(conversation.get().messages).toMatchObject([{ text: 'Habari' }]);

  fireEvent.changeText(screen.getByLabelText('Message input'), 'Uko wapi?');
  await press('Send message');
  await holdAfter(400);
  await holdAfter(1_000);
  expect(notes()).toEqual([
    [2_000, 'audio/mp4'],
    [2_500, 'audio/mp4'],
  ]);

  await hold(100);
  now += 3_000;
  await press('Send voice note');
  now += 600;
  await hold(100);
  expect(startRecorder).toHaveBeenCalledTimes(3);
});

// After the tap, the send button appears under the finger, so a press in the same instant is
// ignored. 900 ms later it works, and the note is 300 + 900 = 1,200 ms long. In the second part,
// pressing “Pause recording” first shows intent, so sending works without any delay.
test('a tap on the microphone doesn’t press “Send voice note”, which takes its place', async () => {
  compose();
  await hold(300);
  await press('Send voice note');
  expect(recorder.stop).not.toHaveBeenCalled();
  now += 900;
  await press('Send voice note');
  expect(notes()).toEqual([[1_200, 'audio/mp4']]);

  now += 1_000;
  await hold(300);
  await press('Pause recording');
  await press('Send voice note');
  expect(recorder.stop).toHaveBeenCalledTimes(2);
});

// The upload never settles, so the chat stays busy. The button must remain enabled, since
// disabling it mid-press could cut off the recording.
test('continues a recording when the upload of a photo begins', async () => {
  const conversation = compose();
  await act(async () => fireEvent(screen.getByLabelText(MICROPHONE), 'pressIn'));
  upload.mockReturnValueOnce(new Promise(() => {}));
  const photo = { uri: 'file:home', mimeType: 'image/jpeg', fileName: 'home.jpg' };
  await act(async () => void addFiles(conversation, [photo]));
  expect(screen.getByLabelText(MICROPHONE).props.accessibilityState?.disabled).toBeFalsy();
});

// The second composer has a new conversation object, so the busy state must outlive the first one.
// It clears when the original upload is answered.
test('shows that a file is still being sent, also after the chat is opened again', async () => {
  compose();
  jest.mocked(pickFiles).mockResolvedValue([{ uri: 'file:plan', isVideo: false }] as never);
  let arrive: () => void = noop;
  upload.mockReturnValueOnce(new Promise((done) => (arrive = () => done(OWN_MESSAGE))));
  await press('Attach a photo or file');
  await press('File — Documents, PDFs and more');
  screen.unmount();
  compose();
  expect(screen.getByLabelText('Attach a photo or file')).toBeBusy();
  expect(lastUnsent()?.failed).toBeFalsy();
  await act(async () => arrive());
  expect(screen.getByLabelText('Attach a photo or file')).not.toBeBusy();
});

// The session changes during the first of two uploads. The second upload must not start, and both
// messages and their files stay for the member who chose them.
test('stops sending files when another member signs in, and doesn’t tell that member', async () => {
  const conversation = compose();
  jest.mocked(pickFiles).mockResolvedValue([{ uri: 'file:1' }, { uri: 'file:2' }] as never);
  upload.mockImplementationOnce(async () => {
    account.noteSessionChange();
    throw new AccountChanged();
  });
  await press('Attach a photo or file');
  await press('File — Documents, PDFs and more');
  expect(upload).toHaveBeenCalledTimes(1);
  expect(alerts).toEqual([]);
  expect(conversation.get().messages).toHaveLength(2);
  expect(dropFile).not.toHaveBeenCalled();
});

// The copy is held back by hand. Until it is stored, the field is the only place that has the
// caption, so clearing it earlier could lose the text.
test('keeps a caption in its field until the phone has stored it with the file', async () => {
  compose();
  const copyReply = pendingReply<string>();
  jest.mocked(keepFile).mockReturnValueOnce(copyReply.promise);
  jest.mocked(pickFiles).mockResolvedValue([{ uri: 'file:1' }] as never);
  fireEvent.changeText(screen.getByLabelText('Message input'), 'The plans');
  await press('Attach a photo or file');
  await press('File — Documents, PDFs and more');
  expect(screen.getByLabelText('Message input')).toHaveProp('value', 'The plans');
  await act(async () => copyReply.answer('file:1'));
  expect(screen.getByLabelText('Message input')).toHaveProp('value', '');
  expect(upload.mock.calls).toMatchObject([[{ caption: 'The plans' }]]);
});

// The raw error contains ENOSPC, the system's code for a full disk. The member must see the plain
// message instead.
test('says why a file can’t be attached, and keeps the caption', async () => {
  compose();
  const storageError = "Call to function 'ExponentImagePicker.launch' has been rejected. ENOSPC";
  jest.mocked(pickMedia).mockRejectedValueOnce(new Error(storageError));
  fireEvent.changeText(screen.getByLabelText('Message input'), 'The garden');
  await press('Attach a photo or file');
  await press('Photo or video — From your gallery');
  expect(alerts).toMatchObject([{ title: 'Could not attach', message: NO_ROOM }]);
  expect(screen.getByLabelText('Message input')).toHaveProp('value', 'The garden');
});

// The field was empty when the photo was chosen, so the upload has no caption. Text typed while
// the photo is being fetched belongs to the next message.
test('neither sends nor loses what a member is still writing when a photo is ready', async () => {
  compose();
  const input = () => screen.getByLabelText('Message input');
  const photoReply = pendingReply<PickedMedia>();
  jest.mocked(pickMedia).mockResolvedValueOnce([() => photoReply.promise]);
  await press('Attach a photo or file');
  await press('Photo or video — From your gallery');
  fireEvent.changeText(input(), 'Can you co');
  await act(async () => photoReply.answer({ uri: 'file:1', isVideo: false }));
  expect(upload.mock.calls).toMatchObject([[{ caption: undefined }]]);
  expect(input()).toHaveProp('value', 'Can you co');
});

// The caption is the text from the moment of choosing. When storing ends, the field may be cleared
// only if it still holds that text.
test('keeps what a member writes while their phone stores a photo', async () => {
  compose();
  const input = () => screen.getByLabelText('Message input');
  const copyReply = pendingReply<string>();
  jest.mocked(keepFile).mockReturnValueOnce(copyReply.promise);
  jest.mocked(pickMedia).mockResolvedValue([async () => ({ uri: 'file:1', isVideo: false })]);
  fireEvent.changeText(input(), 'The garden');
  await press('Attach a photo or file');
  await press('Photo or video — From your gallery');
  fireEvent.changeText(input(), 'Can you come?');
  await act(async () => copyReply.answer('file:1'));
  expect(upload.mock.calls).toMatchObject([[{ caption: 'The garden' }]]);
  expect(input()).toHaveProp('value', 'Can you come?');
});

// Of seven files, two are turned away with an alert and five are tried. The first upload fails, so
// 4 of 5 are sent. The trimmed caption belongs to the first file only, and therefore stays with
// the failed message. Unsent messages have negative ids, which is how the test picks them out from
// the answered ones, numbered from 7001.
test.each(['File — Documents, PDFs and more', 'Photo or video — From your gallery'])(
  'sends five of seven files, and keeps the one that fails with its caption: %s',
  async (optionLabel) => {
    const conversation = compose();
    const files = Array.from({ length: 7 }, (_, nth) => ({ uri: `file:${nth}`, isVideo: false }));
    let id = 7000;
    upload.mockImplementation(async ({ clientMessageId }) => {
      id += 1;
      return { ...OWN_MESSAGE, id, clientMessageId };
    });
    jest.mocked(pickFiles).mockResolvedValue(files);
    jest.mocked(pickMedia).mockResolvedValue(files.map((file) => async () => file));
    upload.mockRejectedValueOnce(new Error('That file is too large.'));
    fireEvent.changeText(screen.getByLabelText('Message input'), ' The plans ');
    await press('Attach a photo or file');
    await press(optionLabel);
    expect(alerts).toMatchObject([{ title: '5 at a time' }]);
    expect(upload.mock.calls.map(([{ caption }]) => caption)).toEqual([
      'The plans',
      ...Array(4).fill(undefined),
    ]);
    expect(conversation.get().banner).toBe('Sent 4 of 5. Tap the others again to retry.');
    expect(conversation.get().messages.filter(({ id }) => id < 0)).toMatchObject([
      { text: 'The plans' },
    ]);
    expect(screen.getByLabelText('Message input').props.value).toBe('');
  },
);
