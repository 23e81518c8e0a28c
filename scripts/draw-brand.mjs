// Draws the logo and the icons: node scripts/draw-brand.mjs
import { writeFileSync } from 'node:fs';
import { openBrowser } from './browser.mjs';

const GREEN = '#028A49';
const DARK = '#016946';

/** The name in one line of even width. The dot of the "i" is the diamond that members collect. */
const wordmark = (color) => `
  <g fill="none" stroke="${color}" stroke-width="11" stroke-linecap="round" stroke-linejoin="round">
    <path d="M20 100V32H41a16 16 0 0 1 0 32H20M41 64h5a18 18 0 0 1 0 36H20"/>
    <path d="M86 100V56M86 78c0-14 8-21 21-21"/>
    <path d="M125 100V57"/>
    <path d="M142 57l18 43 18-43"/>
    <circle cx="214" cy="78.500" r="21.500"/><path d="M235.500 57v43"/>
    <path d="M259 100V57M259 76a18.500 18.500 0 0 1 37 0v24"/>
    <circle cx="338" cy="78.500" r="21.500"/>
  </g>
  ${gem(125, 35, 24, color)}`;

/**
 * x and y are the middle of the gem, and width is its full width. The paths measure 576 by 512, so
 * half the width and 256 scaled units are taken off: at width 168 the scale is about 0.29, and the
 * corner lies 84 to the left and 75 above.
 */
function gem(x, y, width, color) {
  const scale = width / 576;
  return `<g transform="translate(${x - width / 2} ${y - 256 * scale}) scale(${scale})" fill="${color}">
    <path d="M90 0H170L101 160H0ZM218 0H358L427 160H149ZM406 0H486L576 160H475Z"/>
    <path d="M0 192H101L221 448ZM148 192H428L288 512ZM475 192H576L355 448Z"/></g>`;
}

const letter = (color) => `
  <g fill="none" stroke="${color}" stroke-width="92" stroke-linecap="round" stroke-linejoin="round">
    <path d="M346 756V268H520a116 116 0 0 1 0 232H346M520 500h34a128 128 0 0 1 0 256H346"/></g>`;

const svg = (width, height, box, inner) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${box}">${inner}</svg>`;

const ground = `<rect width="1024" height="1024" fill="${DARK}"/>`;
/**
 * The gem turns light green only for the exact text '#fff'. The notification icon passes
 * '#ffffff', the same white, and so keeps letter and gem in one colour.
 */
const symbol = (color) =>
  `${letter(color)}${gem(776, 236, 168, color === '#fff' ? '#7BE8AC' : color)}`;
/**
 * Works from right to left: the point 548,500 goes to the origin, the picture shrinks there to 62
 * percent, and then it moves to the centre of the 1024 square.
 */
const inSafeZone = (inner) =>
  `<g transform="translate(512 512) scale(.62) translate(-548 -500)">${inner}</g>`;

const pictures = {
  'splash-wordmark.png': [483, 144, svg(483, 144, '6 10 362 108', wordmark('#fff'))],
  'wordmark.png': [483, 144, svg(483, 144, '6 10 362 108', wordmark(GREEN))],
  'icon.png': [
    1024,
    1024,
    svg(
      1024,
      1024,
      '0 0 1024 1024',
      `${ground}<g transform="translate(-36 12)">${symbol('#fff')}</g>`,
    ),
  ],
  'adaptive-icon.png': [1024, 1024, svg(1024, 1024, '0 0 1024 1024', inSafeZone(symbol('#fff')))],
  'notification-icon.png': [96, 96, svg(96, 96, '200 110 780 780', symbol('#ffffff'))],
  'favicon.png': [
    48,
    48,
    svg(48, 48, '0 0 1024 1024', `${ground}<g transform="translate(-36 12)">${symbol('#fff')}</g>`),
  ],
};

const browser = await openBrowser();
for (const [name, [width, height, picture]] of Object.entries(pictures)) {
  // The screenshot covers the viewport, so these two numbers set the size of the PNG.
  const page = await browser.newPage({ viewport: { width, height } });
  // Without these styles the margin of the page would shift the picture and cut off its edge.
  await page.setContent(`<style>body{margin:0}svg{display:block}</style>${picture}`);
  // omitBackground leaves transparent what the svg does not paint, as around the wordmarks.
  writeFileSync(
    new URL(`../assets/${name}`, import.meta.url),
    await page.screenshot({ omitBackground: true }),
  );
  await page.close();
}
await browser.close();
