/**
 * A photo drawn anew in the browser: upright, as JPEG in the given quality, its longer side at most
 * so many points. Fails for pictures that the browser can't draw.
 */
export async function drawnPhoto(photo: Blob, quality: number, longest = Infinity): Promise<Blob> {
  const picture = await createImageBitmap(photo).catch(() => {
    throw new Error('This browser can’t read that photo. Choose a JPG or PNG.');
  });
  const scale = Math.min(1, longest / Math.max(picture.width, picture.height));
  const canvas = document.createElement('canvas');
  canvas.width = Math.round(picture.width * scale);
  canvas.height = Math.round(picture.height * scale);
  const pen = canvas.getContext('2d');
  if (!pen) throw new Error('No canvas');
  // JPEG knows no holes, and would make them black.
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
