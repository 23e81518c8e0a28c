import { act, fireEvent, render, screen } from '@testing-library/react-native';
import * as service from '../../../member-frame/data/stickers';
import { heardAlerts } from '../../../services/testing/alerts';
import CommunityStickerCreate from '../StickerCreate';

jest.mock('../../../platform/viewPicture', () => ({ pictureOf: async () => 'iVBO' }));
jest.mock('../../../member-frame/data/stickers', () => ({
  listStickerPacks: jest.fn(async () => [{ id: 4, name: 'Polite' }]),
  createStickerPack: jest.fn(async () => ({ id: 5, name: 'Chama' })),
  createSticker: jest.fn(),
}));

const alerts = heardAlerts();

const press = (name: string) => act(async () => void fireEvent.press(screen.getByLabelText(name)));
const type = (label: string, typed: string) =>
  act(async () => fireEvent.changeText(screen.getByLabelText(label), typed));

test('a second attempt makes no second pack, and the sticker goes back to its chat', async () => {
  const onForward = jest.fn();
  const params = { conversationId: 41, peerName: 'Brian' };
  render(<CommunityStickerCreate params={params} onForward={onForward} onBack={() => undefined} />);
  await act(async () => undefined);
  await type('Sticker text', '   ');
  expect(screen.getByLabelText('Save this sticker')).toBeDisabled();
  await type('Sticker text', ' Sawa sawa ');
  // A chosen pack and a new one take each other's place.
  await press('Polite');
  await type('New pack name', ' Chama ');
  expect(screen.getByLabelText('Polite')).not.toBeSelected();

  const create = jest.mocked(service.createSticker);
  create.mockRejectedValueOnce(new Error('That image could not be saved.'));
  await press('Save this sticker');
  expect(alerts).toMatchObject([{ title: 'Not saved', message: 'That image could not be saved.' }]);
  create.mockResolvedValueOnce({ id: 7, name: 'Sawa sawa', imageUrl: '', isFavorite: false });
  await press('Save this sticker');
  expect(service.createStickerPack).toHaveBeenCalledTimes(1);
  const sticker = { name: 'Sawa sawa', image: 'iVBO', tags: ['text'], packId: 5 };
  expect(create.mock.calls).toEqual([[sticker], [sticker]]);
  expect(onForward).toHaveBeenCalledWith('community-thread', { ...params, justCreatedSticker: 7 });
});
