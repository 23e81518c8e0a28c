/*
 * Runs the screen for creating a sticker against a fake data module that stores what it is given
 * but loses the reply. The two arrays stand for the server: create calls add to them and list
 * calls read them, so that a second attempt can find what the first one made.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as service from '@/member-frame/data/stickers';
import CommunityStickerCreate from '@/screens/chat/StickerCreate';
import { collectAlerts } from '@/services/testing/alerts';
import { Unconfirmed } from '@/utils/failure';

jest.mock('@/platform/viewPicture', () => ({ pictureOf: async () => 'iVBO' }));
/**
 * Jest moves jest.mock calls above the other code, and lets their factories use outer variables
 * only if the names start with "mock".
 */
const mockPacks = [{ id: 4, name: 'Polite' }];
const mockStickers: object[] = [];
jest.mock('@/member-frame/data/stickers', () => ({
  listStickerPacks: jest.fn(async () => [...mockPacks]),
  createStickerPack: jest.fn(async (pack) => {
    // Stored before the throw, so the next listStickerPacks returns it with id 5. The list calls
    // return copies, so a list that the screen already holds doesn't change.
    mockPacks.push({ id: 5, ...pack });
    // The pack was created, but the reply is lost.
    throw new (jest.requireActual('@/utils/failure').Unconfirmed)();
  }),
  listStickers: jest.fn(async () => [...mockStickers]),
  createSticker: jest.fn(),
}));

const alerts = collectAlerts();

const press = (name: string) => act(async () => void fireEvent.press(screen.getByLabelText(name)));
const type = (label: string, text: string) =>
  act(async () => fireEvent.changeText(screen.getByLabelText(label), text));

test('creates one pack and one sticker even if replies are lost, and opens the chat again', async () => {
  const onForward = jest.fn();
  const params = { conversationId: 41, peerName: 'Brian' };
  render(<CommunityStickerCreate params={params} onForward={onForward} onBack={() => undefined} />);
  // Lets the loads that start on mount finish, so that the chip for Polite exists.
  await act(async () => undefined);
  await type('Sticker text', '   ');
  expect(screen.getByLabelText('Save this sticker')).toBeDisabled();
  await type('Sticker text', ' Sawa sawa ');
  // Naming a new pack deselects the chosen one.
  await press('Polite');
  await type('New pack name', ' Chama ');
  expect(screen.getByLabelText('Polite')).not.toBeSelected();

  const create = jest.mocked(service.createSticker);
  create.mockImplementationOnce(async ({ name }) => {
    mockStickers.push({ id: 7, name });
    throw new Unconfirmed();
  });
  jest.useFakeTimers();
  // Advances the fake clock by four seconds, so that timers due within that time run without a
  // real wait.
  const save = async () => {
    await press('Save this sticker');
    await act(() => jest.advanceTimersByTimeAsync(4_000));
  };
  // The first save stops at the pack, before any sticker is sent. The second finds the pack by its
  // trimmed name and sends the sticker with packId 5. That reply is lost too, yet the chat opens
  // with id 7.
  await save();
  expect(alerts).toMatchObject([{ title: 'Not confirmed yet' }]);
  expect(create).not.toHaveBeenCalled();
  await save();
  expect(service.createStickerPack).toHaveBeenCalledTimes(1);
  const sticker = { name: 'Sawa sawa', image: 'iVBO', tags: ['text'], packId: 5 };
  expect(create.mock.calls).toEqual([[sticker]]);
  expect(onForward).toHaveBeenCalledWith('community-thread', { ...params, justCreatedSticker: 7 });
  jest.useRealTimers();
});
