/*
 * Checks how the pickers turn a file from the phone into a `PickedFile`, or into an error that the
 * member can read. The platform modules are mocked: a test sets what the phone hands over and how
 * large the file is, then looks at the result. Refused files matter twice, since their message
 * must fit and their copy must be deleted.
 */
import * as calls from '@/platform/callBody';
import * as copies from '@/platform/fileCopy';
import * as pickers from '@/platform/pickers';
import * as photos from '@/platform/smallerPhoto';
import * as places from '@/platform/videoPlace';
import { pickDocument, pickImage, pickPhotoOrVideo, takePhoto } from './media';

jest.mock('@/platform/pickers');
jest.mock('@/platform/callBody');
jest.mock('@/platform/fileCopy');
jest.mock('@/platform/smallerPhoto');
jest.mock('@/platform/videoPlace');
const phone = jest.mocked(pickers);

const MB = 1_048_576;

describe('photos', () => {
  it('are made smaller, and their content stays on the phone', async () => {
    // Puts `maxSide` into the path, so that the result shows which size the picker was asked for.
    // Without an argument, that is 1600.
    phone.choosePhoto.mockImplementation(async ({ maxSide }) => ({
      uri: `file:${maxSide}`,
      fileName: 'shop.jpg',
      mimeType: 'image/jpeg',
    }));
    expect(await pickImage()).toEqual({
      name: 'shop.jpg',
      mimetype: 'image/jpeg',
      data: { uri: 'file:1600' },
    });
  });

  it('are not taken without the camera permission', async () => {
    phone.allowCamera.mockResolvedValue(false);
    await expect(takePhoto()).rejects.toThrow(
      'Allow camera access in your phone settings to take a photo.',
    );
    // The refusal has to come before the camera opens, not after.
    expect(phone.takeSmallPhoto).not.toHaveBeenCalled();
  });

  // An unknown reason gets the general message. A full phone and a refused permission get one that
  // says what to do. `toThrow` accepts a part of the message.
  it.each([
    ['InvalidStateError', 'That photo could not be read.'],
    ['write failed: ENOSPC (No space left on device)', 'Free some space and try again.'],
    ['User rejected permissions', 'Allow storage access in your phone settings'],
  ])('that can’t be taken are refused with the reason: %s', async (reason, message) => {
    phone.allowCamera.mockResolvedValue(true);
    phone.takeSmallPhoto.mockRejectedValue(new Error(reason));
    await expect(takePhoto()).rejects.toThrow(message);
  });
});

describe('documents', () => {
  // Stands for what `pickFile` returns. The `discard` mock is handed back, so that a test can tell
  // whether the copy was deleted.
  const mockDocument = (size: number | undefined, mimeType = 'application/pdf') => {
    const document = {
      size,
      file: () => ({ uri: 'file:permit', fileName: 'permit.pdf', mimeType }),
      discard: jest.fn(),
    };
    phone.pickFile.mockResolvedValue(document);
    return document;
  };

  // 8 MB is 8,388,608 bytes, so the first case is one byte over. In the second, the file is
  // measured because its stated size is 0, and the measured 0 means that it can't be read.
  it.each([
    [8 * MB + 1, 'Choose a file under 8 MB.'],
    [0, 'That file could not be read.'],
  ])('of %i bytes are refused, and their copy is deleted', async (size, message) => {
    const { discard } = mockDocument(size);
    jest.mocked(calls.readFileState).mockResolvedValue({ exists: true, size });
    await expect(pickDocument(8)).rejects.toThrow(message);
    expect(discard).toHaveBeenCalled();
  });

  // Some apps say that a file has 0 bytes if they don't know its size.
  it.each([undefined, 0])('of unknown size are measured: %s', async (size) => {
    mockDocument(size);
    // The measured size decides here: 11 MB is over the default limit of 10 MB, while exactly 10
    // MB is still accepted.
    jest.mocked(calls.readFileState).mockResolvedValue({ exists: true, size: 11 * MB });
    await expect(pickDocument()).rejects.toThrow('Choose a file under 10 MB.');
    jest.mocked(calls.readFileState).mockResolvedValue({ exists: true, size: 10 * MB });
    expect(await pickDocument()).toMatchObject({
      name: 'permit.pdf',
      data: { uri: 'file:permit' },
    });
  });

  // At 12 MB, this image is over the limit of 8 MB, but images are made smaller instead of being
  // checked for size. The result takes its name and path from the small photo, and the picked copy
  // is deleted.
  it('that are photos are made smaller, whatever their size', async () => {
    const { discard } = mockDocument(12 * MB, 'image/png');
    const small = { uri: 'file:small', fileName: 'permit.jpg', mimeType: 'image/jpeg' };
    jest.mocked(photos.smallerPhoto).mockResolvedValue(small);
    expect(await pickDocument(8)).toMatchObject({
      name: 'permit.jpg',
      data: { uri: 'file:small' },
    });
    expect(discard).toHaveBeenCalled();
  });
});

test('a photo or video gets its name from the phone or its path, and must not be too large', async () => {
  jest.mocked(places.withoutVideoLocation).mockResolvedValue('file:/picked/nowhere.mp4');
  // `pickMedia` gives a list of functions that each read one item. This item has no file name, so
  // the name is the last part of the picked path, "7.mp4", and not that of the copy without a
  // location.
  phone.pickMedia.mockResolvedValue([async () => ({ uri: 'file:/picked/7.mp4', isVideo: true })]);
  jest.mocked(calls.readFileState).mockResolvedValue({ exists: true, size: 20 * MB });
  expect(await pickPhotoOrVideo()).toMatchObject({
    name: '7.mp4',
    data: { uri: 'file:/picked/nowhere.mp4' },
  });
  // One byte over 20 MB is refused, and the file that was picked is dropped.
  jest.mocked(calls.readFileState).mockResolvedValue({ exists: true, size: 20 * MB + 1 });
  await expect(pickPhotoOrVideo()).rejects.toThrow('Choose a file under 20 MB.');
  expect(copies.dropCopy).toHaveBeenCalledWith('file:/picked/7.mp4');
});
