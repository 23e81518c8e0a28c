/** Browsers have no gallery and don't ask for a folder. They save files with the downloads. */

export const hasGallery = false;

const GRANTED = { granted: true };

export const mayAddToGallery = async () => GRANTED;
export const askToAddToGallery = async () => GRANTED;

export async function addToGallery(_uri: string, _name: string): Promise<void> {
  throw new Error('A browser has no gallery.');
}

export const pickFolder = async (): Promise<string | undefined> => 'downloads';

export async function writeIntoFolder(
  _folder: string,
  uri: string,
  name: string,
  _mimeType: string,
): Promise<void> {
  const link = document.createElement('a');
  link.href = uri;
  link.download = name;
  link.click();
}
