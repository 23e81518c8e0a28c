/**
 * Returns a copy of a photo in the browser: an upright JPEG whose longer side has at most `maxSide`
 * pixels. Throws if the browser can't read the photo.
 */
export async function redrawPhoto(photo: Blob, quality: number, maxSide = Infinity): Promise<Blob> {
  const picture = await createImageBitmap(photo).catch(() => {
    throw new Error('This browser can’t read that photo. Choose a JPG or PNG.');
  });
  const scale = Math.min(1, maxSide / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  const context = canvas.getContext('2d');
  if (!context) throw new Error('No canvas');
  // JPEG has no transparency, and would show it as black.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  context.imageSmoothingQuality = 'high';
  context.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return new Promise((resolve, reject) => {
    canvas.toBlob(
      (blob) =>
        blob ? resolve(blob) : reject(new Error('That photo is too large for this browser.')),
      'image/jpeg',
      quality,
    );
  });
}
