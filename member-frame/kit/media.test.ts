import * as pickers from '../../platform/pickers';
import { pickDocument, pickImage, takePhoto } from './media';

jest.mock('../../platform/pickers');
const phone = jest.mocked(pickers);

const MB = 1_048_576;

/** The longest base64 text that the limit allows. */
const atLimit = (limitMb: number) => 'A'.repeat((limitMb * MB * 4) / 3);

describe('photos', () => {
  it('come as the backend takes them, with defaults for what the phone leaves out', async () => {
    phone.pickPhoto.mockResolvedValue({ fileName: null, base64: 'QUJD' });
    expect(await pickImage()).toEqual({ name: 'photo.jpg', mimetype: 'image/jpeg', data: 'QUJD' });
  });

  it.each([3, 6])('may just fill a limit of %i MB', async (limit) => {
    phone.pickPhoto.mockResolvedValue({ base64: atLimit(limit) });
    expect((await pickImage(limit))?.data).toHaveLength((limit * MB * 4) / 3);
    phone.pickPhoto.mockResolvedValue({ base64: `${atLimit(limit)}AA` });
    await expect(pickImage(limit)).rejects.toThrow(`Choose an image under ${limit} MB.`);
  });

  it('are not taken without the camera permission', async () => {
    phone.allowCamera.mockResolvedValue(false);
    await expect(takePhoto()).rejects.toThrow(
      'Allow camera access in your phone settings to take a photo.',
    );
    expect(phone.shootPhoto).not.toHaveBeenCalled();
  });

  it('are none when the member cancels', async () => {
    phone.pickPhoto.mockResolvedValue(undefined);
    expect(await pickImage()).toBeUndefined();
  });
});

describe('documents', () => {
  const document = (size: number | undefined, content = 'JVBERi0=') => ({
    size,
    base64: jest.fn(async () => content),
    discard: jest.fn(),
  });

  it('that are too large are refused unread, and their copy goes', async () => {
    const picked = document(9 * MB);
    phone.pickFile.mockResolvedValue(picked);
    await expect(pickDocument(8)).rejects.toThrow('Choose a file under 8 MB.');
    expect(picked.base64).not.toHaveBeenCalled();
    expect(picked.discard).toHaveBeenCalled();
  });

  it('of unknown size are read', async () => {
    phone.pickFile.mockResolvedValue(document(undefined));
    expect(await pickDocument()).toEqual({
      name: 'document.pdf',
      mimetype: 'application/pdf',
      data: 'JVBERi0=',
    });
  });

  it('that read as nothing are a failure', async () => {
    phone.pickFile.mockResolvedValue(document(10, ''));
    await expect(pickDocument()).rejects.toThrow('That file could not be read.');
  });
});
