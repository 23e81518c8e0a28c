/**
 * Returns a copy of a photo in the browser: an upright JPEG whose longer side has at most `longest`
 * pixels. Throws if the browser can't read the photo.
 */
export async function redrawPhoto(photo: Blob, quality: number, longest = Infinity): Promise<Blob> {
  const picture = await createImageBitmap(photo).catch(() => {
    throw new Error('This browser can’t read that photo. Choose a JPG or PNG.');
  });
  const scale = Math.min(1, longest / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('No canvas');
  // JPEG has no transparency, and would show it as black.
  pen.fillStyle = 'white';
  pen.fillRect(0, 0, canvas.width, canvas.height);
  pen.imageSmoothingQuality = 'high';
  pen.drawImage(picture, 0, 0, canvas.width, canvas.height);
  picture.close();
  return new Promise((done, fail) => {
    canvas.toBlob(
      (blob) => (blob ? done(blob) : fail(new Error('Too large to draw'))),
      'image/jpeg',
      quality,
    );
  });
}
