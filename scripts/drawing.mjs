// Helpers for the scripts that draw pictures: shapes, people, and saving to a file.
import { writeFileSync } from 'node:fs';
import { openBrowser } from './browser.mjs';

export const box = (x, y, w, h, fill, r = 0, attributes = '') =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}" ${attributes}/>`;
export const dot = (x, y, r, fill, attributes = '') =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${attributes}/>`;
export const shape = (d, fill, attributes = '') => `<path d="${d}" fill="${fill}" ${attributes}/>`;
export const line = (d, stroke, width, attributes = '') =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${attributes}/>`;
export const at = (x, y, inner, scale = 1) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${inner}</g>`;
export const times = (n, draw) => Array.from({ length: n }, (_, i) => draw(i)).join('');

export const INK = '#1B2A41';
export const SKIN = ['#6B3F2A', '#7F4C33', '#54301F'];

/** Draws a room with a wall, a floor and soft light from the top left. */
export const room = (wall, floor, inner) => `
  <defs><radialGradient id="l" cx=".25" cy="0" r="1"><stop offset="0" stop-color="#fff" stop-opacity=".55"/>
  <stop offset="1" stop-color="#fff" stop-opacity="0"/></radialGradient></defs>
  ${box(0, 0, 720, 440, wall)}${box(0, 0, 720, 440, 'url(#l)')}${box(0, 352, 720, 88, floor)}${inner}`;

export const bottle = (x, y, fill, h = 54) =>
  box(x, y - h, 24, h, fill, 6) +
  box(x + 7, y - h - 12, 10, 14, INK, 3) +
  box(x + 4, y - h * 0.6, 16, h * 0.3, '#fff', 2, 'opacity=".75"');

export const plant = (x, y) =>
  [-34, -17, 0, 17, 34]
    .map((lean) =>
      line(`M${x} ${y}q${lean * 0.3} -50 ${lean} -${84 - Math.abs(lean)}`, '#2F9E63', 11),
    )
    .join('') + shape(`M${x - 26} ${y - 4}h52l-8 44h-36z`, '#C2410C');

/** Draws a person's head and shoulders from the front. */
export const person = (skin, shirt, hair) => `
  ${shape('M-62 132c0-58 28-78 62-78s62 20 62 78z', shirt)}
  ${box(-14, 28, 28, 40, skin, 12)}${hair}
  ${shape('M-31 -6c0-26 14-36 31-36s31 10 31 36c0 30-14 46-31 46S-31 24-31-6z', skin)}
  ${line('M-9 20q9 8 18 0', '#fff', 4)}${dot(-11, -1, 3.4, INK)}${dot(11, -1, 3.4, INK)}`;
export const afro = dot(0, -22, 52, INK) + dot(-38, -4, 26, INK) + dot(38, -4, 26, INK);
export const fade = shape('M-34 -8c-4-36 14-48 34-48s38 12 34 48l-6-14h-56z', INK);
export const bun = dot(0, -62, 20, INK) + shape('M-36 2c-6-42 14-52 36-52s42 10 36 52z', INK);
export const scarf = `${shape('M-40 2c-10-50 16-64 40-64s50 14 40 64c-18-28-62-28-80 0z', '#F4B740')}${dot(26, -60, 17, '#F4B740')}
  ${line('M-34 -16q34 -30 68 0M-26 -38q26 -20 52 0', '#C2410C', 6)}`;

/** Drawn after the person, as it covers the chin. */
export const beard =
  shape('M-32 -2c0 34 13 50 32 50S32 32 32-2q-5 15-13 13-19-9-38 0-8 2-13-13z', INK) +
  line('M-9 21q9 7 18 0', '#fff', 4);

export const goods = ['#E4572E', '#F4B740', '#2F9E63', '#3B82F6', '#9D174D', '#F97316'];

const kitenge = (fill, dots, inner) =>
  `${fill}${times(9, (i) => dot(-34 + (i % 3) * 34, 60 + Math.floor(i / 3) * 42, 11, dots) + dot(-34 + (i % 3) * 34, 60 + Math.floor(i / 3) * 42, 5, '#fff'))}${inner}`;
/** Draws a dress with a printed pattern. */
export const gown = (fill, dots) =>
  kitenge(
    shape('M-30 0h18q12 20 24 0h18l10 62 44 128q-84 26-168 0l44-128z', fill),
    dots,
    line('M-38 62h76', INK, 8),
  );

/**
 * Makes a picture's file as large as a real photo, with grain too fine to see. A few pictures are
 * like that, to notice pages that load more than they need.
 */
export const asPhoto = (width, height, scene, fileWidth) => {
  const grain = `
  <filter id="grain"><feTurbulence type="fractalNoise" baseFrequency="1.5"/>
  <feColorMatrix values="3 0 0 0 -1 3 0 0 0 -1 3 0 0 0 -1 0 0 0 0 1"/></filter>
  ${box(0, 0, width, height, '', 0, 'filter="url(#grain)" opacity=".02"')}`;
  return [width, height, scene + grain, fileWidth, 98];
};

/**
 * Saves pictures. For each file name, takes the width and height of the drawing, the drawing, and
 * the width of the file in pixels. Twice the width on a phone is enough, as members pay for the
 * data.
 */
export async function savePictures(folder, scenes) {
  const browser = await openBrowser();
  for (const [name, [width, height, scene, fileWidth, quality = 72]] of Object.entries(scenes)) {
    const size = { width: fileWidth, height: Math.round((height * fileWidth) / width) };
    const page = await browser.newPage({ viewport: size });
    await page.setContent(
      `<style>body{margin:0}svg{display:block;font-family:Inter,"Helvetica Neue",Arial,sans-serif}</style>
     <svg xmlns="http://www.w3.org/2000/svg" width="100%" viewBox="0 0 ${width} ${height}">${scene}</svg>`,
    );
    const devtools = await page.context().newCDPSession(page);
    const options = { format: 'webp', quality };
    const { data } = await devtools.send('Page.captureScreenshot', options);
    writeFileSync(folder + name, data, 'base64');
    await page.close();
  }
  await browser.close();
}
