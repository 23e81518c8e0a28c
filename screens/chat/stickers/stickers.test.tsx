/*
 * Tests the tray together with the real sticker data functions, and replaces just the calls to the
 * server. A test sets what the server answers by changing the replies object, then presses labels
 * as a member would. The recorded requests show what was loaded and in which order.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import * as chat from '@/api/chat';
import { pendingReply } from '@/api/fakeFetch';
import { createSticker, listStickers } from '@/member-frame/data/stickers';
import { StickerTray } from './StickerTray';

const SAWA = { id: 7, name: 'Sawa', imageUrl: '/media/sawa.png', isFavorite: true };

/** The replies of the chat service, by the end of the request's path. */
let replies: Record<string, unknown>;
const call = jest.spyOn(chat, 'callChat');
/**
 * Cuts the 13 characters of "/api/v1/chat/", so a request reads like "GET sticker-packs".
 */
const requests = () => call.mock.calls.map(([method, path]) => `${method} ${path.slice(13)}`);

// Tests change the replies, so each one starts with a new object and no recorded calls.
beforeEach(() => {
  replies = { '?scope=mine': [SAWA], 'sticker-packs': [{ id: 4, name: 'Polite' }] };
  call.mockClear().mockImplementation(async (_method, path) => {
    // A path that matches no key gets undefined as its data, which the lists show as empty. The
    // reply is awaited, so a test can also put in a promise that is late or rejects.
    const end = Object.keys(replies).find((one) => path.endsWith(one));
    return { data: await (end && replies[end]), meta: undefined };
  });
});

const press = (name: string) =>
  act(async () => void fireEvent.press(screen.getByLabelText(name, { exact: true })));

/**
 * The function show renders the same tree again with the same callbacks, so the tray keeps its
 * state as it does in the app.
 */
function openTray(visible = true) {
  const props = { onEmoji: jest.fn(), onSticker: jest.fn(), onCreate: jest.fn() };
  const view = render(<StickerTray visible={visible} {...props} />);
  const show = (isVisible: boolean) =>
    act(async () => view.rerender(<StickerTray visible={isVisible} {...props} />));
  return { ...props, show };
}

test('opens with emoji, and after it was hidden with the last pack, which it loads again', async () => {
  const { onEmoji, onSticker, show } = openTray();
  await press('Insert 🔥');
  expect(onEmoji).toHaveBeenCalledWith('🔥');
  expect(call).not.toHaveBeenCalled();

  await press('Stickers');
  await press('Sawa');
  expect(onSticker).toHaveBeenCalledWith(SAWA);
  // The reply for this pack has no sticker count, so the label says 0.
  await press('Polite, 0 stickers');
  expect(screen.queryByText('Mine')).toBeNull();
  expect(screen.getByText('No stickers yet')).toBeOnTheScreen();
  await show(false);
  call.mockClear();
  await show(true);
  expect(requests()).toEqual(['GET sticker-packs', 'GET stickers?packId=4']);
  await press('Leave Polite');
  expect(screen.getByLabelText('Sawa')).toBeOnTheScreen();
});

test('ignores a late reply for another scope', async () => {
  // The reply for the member's own stickers stays open until Favourites is on screen, and then
  // arrives last. Favourites has no entry in the replies, so its list is empty.
  const ownStickers = pendingReply<unknown>();
  replies['?scope=mine'] = ownStickers.promise;
  openTray();
  await press('Stickers');
  await press('Favourites');
  expect(screen.getByText('Nothing favourited')).toBeOnTheScreen();
  expect(screen.queryByText('Create one')).toBeNull();
  await act(async () => ownStickers.answer([SAWA]));
  expect(screen.queryByLabelText('Sawa')).toBeNull();
});

test('removes the heart after a long press, and reloads the list only if that was saved', async () => {
  openTray();
  await press('Stickers');
  call.mockClear();
  const hold = () => act(async () => void fireEvent(screen.getByLabelText('Sawa'), 'longPress'));
  // The sticker starts as a favourite, so holding it sends "on: false". This first attempt fails,
  // and the POST must remain the only call.
  replies.favorite = Promise.reject(new Error('Not now.'));
  await hold();
  expect(call.mock.calls).toEqual([['POST', '/api/v1/chat/stickers/7/favorite', { on: false }]]);
  replies.favorite = null;
  await hold();
  // Skips the two POST requests, which leaves the reload after the second one.
  expect(requests().slice(2)).toEqual(['GET stickers?scope=mine']);
});

test('creates a sticker only after its picture has been uploaded', async () => {
  // The upload goes through api.call and the sticker through callChat, so the two can fail
  // separately.
  const upload = jest.spyOn(api, 'call').mockResolvedValue({ success: false });
  const sticker = { image: 'iVBO', name: 'Sawa', packId: '7' };
  await expect(createSticker(sticker)).rejects.toThrow('That image could not be saved.');
  expect(call).not.toHaveBeenCalled();

  upload.mockResolvedValue({ data: { url: '/media/sawa.png' } });
  replies['/stickers'] = SAWA;
  await expect(createSticker(sticker)).resolves.toEqual(SAWA);
  // The pack id was typed as the string '7' and is sent as a number. Tags and isPublic were not
  // given and get their defaults.
  const body = { name: 'Sawa', imageUrl: '/media/sawa.png', tags: [], packId: 7, isPublic: false };
  expect(call).toHaveBeenCalledWith('POST', '/api/v1/chat/stickers', body);

  // The ampersand must be encoded, or it would end the search text and begin another parameter.
  await listStickers({ q: 'a&b', scope: 'public' });
  expect(requests().at(-1)).toBe('GET stickers?scope=public&q=a%26b');
});
