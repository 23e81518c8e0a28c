// Draws the banner of the home page and the pictures of the sample offers: node
// scripts/draw-scenes.mjs
import { mkdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import {
  afro,
  at,
  bottle,
  box,
  bun,
  dot,
  fade,
  goods,
  INK,
  line,
  person,
  plant,
  room,
  SKIN,
  savePictures,
  scarf,
  shape,
  times,
} from './drawing.mjs';

/**
 * The clip cuts the person to the mirror's glass, so its centre and radius 134 must match the
 * inner circle; the outer one leaves a frame of 14. The id can return in another picture, as each
 * is drawn in a page of its own.
 */
const salon = room(
  '#F7D3E6',
  '#E3A9C8',
  `${dot(360, 176, 148, '#fff')}${dot(360, 176, 134, '#FCEAF3')}
   <clipPath id="m"><circle cx="360" cy="176" r="134"/></clipPath>
   <g clip-path="url(#m)">${at(360, 176, person(SKIN[1], '#9D174D', afro), 1.25)}</g>
   ${box(120, 322, 480, 18, '#8C4A6B', 6)}
   ${bottle(150, 322, '#E879A6')}${bottle(184, 322, '#F4B740', 42)}${bottle(218, 322, '#5BA9A0', 62)}
   ${at(508, 250, box(-26, 4, 44, 24, '#7A0F3B', 4) + box(30, 20, 18, 54, '#7A0F3B', 8) + dot(36, 16, 28, '#9D174D') + dot(40, 16, 12, '#F7D3E6'))}
   ${plant(650, 316)}${times(5, (i) => dot(40 + i * 34, 40 + (i % 2) * 16, 7, '#fff', 'opacity=".7"'))}`,
);

/**
 * Takes y as the top of the board. Goods are measured upwards from it, so they stand on the board
 * whatever their height.
 */
const shelf = (y, shift) =>
  times(9, (i) => {
    // The remainder wraps round the six colours: with shift 2, i = 0 takes goods[2] and i = 4
    // takes goods[0].
    const fill = goods[(i + shift) % goods.length];
    // Gives 40, 50 or 60 in a fixed pattern: i = 1 with shift 2 is 17 % 3 = 2, so 60.
    const h = 40 + ((i * 7 + shift * 5) % 3) * 10;
    return (
      box(38 + i * 73, y - h, 58, h, fill, (i + shift) % 3 === 0 ? 14 : 5) +
      box(48 + i * 73, y - h * 0.62, 38, 11, '#fff', 3, 'opacity=".8"')
    );
  }) + box(20, y, 680, 12, '#B9CDBF', 3);
/**
 * Shelves are 100 apart and goods at most 60 high, so rows do not touch. The trolley comes after
 * them, in front. Its bars lean by 4, 1, -2 and -5, closing towards the bottom like the sides of
 * the basket.
 */
const supermarket = room(
  '#DFF3E6',
  '#BFDCC9',
  `${shelf(106, 0)}${shelf(206, 2)}${shelf(306, 4)}
   ${at(
     250,
     196,
     `
     ${shape('M30 20h210l-26 112H56z', '#fff', 'stroke="#028A49" stroke-width="10" stroke-linejoin="round"')}
     ${shape('M52 20l10-52h46l4 52zM120 20c0-60 54-60 54 0zM182 20l6-66h30l6 66z', '#F4B740')}
     ${dot(146, 2, 26, '#E4572E')}${box(186, -48, 30, 68, '#2F9E63', 6)}
     ${times(4, (i) => line(`M${74 + i * 42} 34l${4 - i * 3} 86`, '#028A49', 5))}
     ${line('M-24 -12h36l44 168h160', '#016946', 11)}${dot(74, 182, 17, INK)}${dot(198, 182, 17, INK)}`,
   )}`,
);

/**
 * The group lifts the table and the meal by 62. The table is therefore 180 high, to end at 322 +
 * 180 - 62 = 440, the bottom of the picture; a new shift needs a new height.
 */
const restaurant = room(
  '#FBE3C8',
  '#B4602B',
  `${box(60, 40, 170, 190, '#fff', 10)}${box(72, 52, 146, 166, '#BFE3F2', 5)}${shape('M72 178q40-50 76-14t70-22v76H72z', '#7DC596')}
   ${dot(184, 86, 20, '#F4B740')}${line('M145 52v166M72 135h146', '#fff', 8)}
   ${line('M560 0v70', INK, 5)}${shape('M500 122a60 56 0 0 1 120 0z', '#C2410C')}${dot(560, 126, 14, '#FFE9A8')}
   ${at(
     0,
     -62,
     `${box(0, 322, 720, 180, '#8F4520')}${box(0, 322, 720, 14, '#A95A2E')}
   <ellipse cx="370" cy="350" rx="190" ry="40" fill="#6F3317" opacity=".5"/>
   <ellipse cx="370" cy="334" rx="184" ry="44" fill="#fff"/><ellipse cx="370" cy="330" rx="140" ry="30" fill="#F1E7DB"/>
   ${shape('M262 326c0-66 62-84 104-84s70 30 70 84z', '#F4B740')}
   ${times(14, (i) => dot(284 + ((i * 37) % 138), 270 + ((i * 23) % 48), 5, i % 3 ? '#FCE3A0' : '#2F9E63'))}
   ${shape('M408 328c-6-50 20-70 52-64s44 30 34 64z', '#8F3B1B')}${dot(442, 290, 9, '#B4602B')}${dot(468, 302, 7, '#B4602B')}
   ${times(3, (i) => line(`M${320 + i * 46} 222q-16 -22 0 -42t0 -42`, '#fff', 8, 'opacity=".8"'))}
   ${line('M148 306v66M136 296v24q12 14 24 0v-24', '#E5E7EB', 9)}${line('M590 292v80', '#E5E7EB', 9)}${shape('M586 288h8q14 20 0 48h-8z', '#E5E7EB')}`,
   )}`,
);

/**
 * The first clip repeats the size of the mirror's glass, and the cape shares it, drawn over the
 * shirt. The pole's stripes run from -12 to 64, past both sides of its width of 48, so the second
 * clip gives them clean ends.
 */
const barber = room(
  '#D6E8F7',
  '#9FB9D0',
  `${box(196, 34, 300, 250, '#fff', 22)}${box(210, 48, 272, 222, '#EDF6FD', 14)}
   <clipPath id="m"><rect x="210" y="48" width="272" height="222" rx="14"/></clipPath>
   <g clip-path="url(#m)">${at(346, 158, person(SKIN[0], '#fff', fade), 1.3)}${shape('M264 300q10-72 82-72t82 72z', '#1D4ED8')}</g>
   ${box(150, 300, 400, 16, '#58738F', 6)}${bottle(456, 300, '#1D4ED8', 48)}${bottle(490, 300, '#E4572E', 60)}
   ${at(176, 252, box(0, 0, 30, 48, INK, 9) + box(4, -10, 22, 14, '#AAB8C7', 3) + dot(15, 20, 5, '#E4572E'))}
   ${at(
     600,
     74,
     `${dot(24, 0, 26, '#AAB8C7')}<clipPath id="p"><rect y="12" width="48" height="190"/></clipPath>${box(0, 12, 48, 190, '#fff')}
     <g clip-path="url(#p)">${times(7, (i) => line(`M-12 ${250 - i * 38}l76 -50`, i % 2 ? '#1D4ED8' : '#DE3B26', 15))}</g>${box(-6, 198, 60, 20, '#AAB8C7', 8)}`,
   )}
   ${plant(88, 312)}`,
);

/**
 * The top edge takes 0.3, 0.4 and 0.3 of w, so the shoulders span exactly w from x. The hem is w -
 * 18, or 48 by default; w must be above 18, as the minus sign before that value is part of the
 * path.
 */
const cloth = (x, fill, w = 66) =>
  shape(
    `M${x} 58l${w * 0.3} -8q${w * 0.2} 14 ${w * 0.4} 0l${w * 0.3} 8 18 34-20 10-6-10v72h-${w - 18}v-72l-6 10-20-10z`,
    fill,
  );
/**
 * The washing is clipped to radius 68, the same as the door's glass, and the white highlights come
 * after it. The folded pile is drawn before the basket and ends at y -6, just above its rim.
 */
const laundry = room(
  '#D9F1E4',
  '#A9D3BC',
  `${line('M0 40q360 30 720 0', '#7B9A89', 5)}${cloth(64, '#F4B740')}${cloth(186, '#E4572E')}${cloth(540, '#3B82F6')}${cloth(640, '#fff')}
   ${at(
     268,
     96,
     `${box(0, 0, 216, 272, '#fff', 20)}${box(0, 0, 216, 58, '#E8F0EC', 20)}${dot(34, 29, 12, '#028A49')}${box(66, 18, 74, 22, '#BFD9CB', 8)}${dot(178, 29, 14, '#94B3A3')}
     ${dot(108, 160, 84, '#94B3A3')}${dot(108, 160, 68, '#BDE6F5')}
     <clipPath id="d"><circle cx="108" cy="160" r="68"/></clipPath><g clip-path="url(#d)">${shape('M30 170q40-34 80-4t80-8v90H30z', '#4FB3DA')}${shape('M62 196q22-50 60-24t46 30-60 34z', '#E4572E')}${shape('M90 150q36-30 54 6t-44 20z', '#F4B740')}</g>
     ${dot(84, 128, 9, '#fff')}${dot(104, 114, 5, '#fff')}`,
   )}
   ${at(524, 292, `${times(3, (i) => box(8 - i, -30 - i * 25, 124, 24, ['#3B82F6', '#fff', '#F4B740'][i], 11))}${shape('M-8 0h158l-16 76H8z', '#C98B4B')}${times(4, (i) => line(`M${20 + i * 34} 12l${6 - i * 4} 52`, '#A76F35', 7))}`)}
   ${times(7, (i) => dot(70 + ((i * 53) % 170), 240 + ((i * 47) % 110), 8 + (i % 3) * 6, '#fff', 'opacity=".7"'))}`,
);

/**
 * The nested loops place six bottles on each of three shelves, then the board under them. Adding
 * row * 2 shifts the colours, so bottles in a column differ: goods[0], goods[2], goods[4]. The
 * capsule needs an inner group because at() cannot rotate.
 */
const pharmacy = room(
  '#DDF3E7',
  '#B3D9C4',
  `${box(50, 54, 250, 250, '#fff', 12)}${times(3, (row) => times(6, (i) => bottle(66 + i * 38, 128 + row * 80, goods[(i + row * 2) % 6], 44)) + box(50, 128 + row * 80, 250, 8, '#B9CDBF'))}
   ${dot(500, 130, 92, '#028A49')}${box(474, 66, 52, 128, '#fff', 8)}${box(436, 104, 128, 52, '#fff', 8)}
   ${box(0, 316, 720, 124, '#2E8B5E')}${box(0, 306, 720, 18, '#E6F4EC')}
   ${at(392, 224, `${shape('M0 20h116q0 62-58 62T0 20z', '#F1E7DB')}${box(-8, 10, 132, 16, '#D9C7B2', 8)}${line('M74 14l42 -50', '#C98B4B', 15)}`)}
   ${at(580, 276, `<g transform="rotate(-24)">${box(-46, -16, 92, 32, '#fff', 16)}${shape('M0-16h30a16 16 0 0 1 0 32H0z', '#E4572E')}</g>`)}
   ${dot(654, 290, 16, '#F4B740')}${line('M644 290h20', '#fff', 4)}${plant(346, 268)}`,
);

/**
 * Widths follow w: with 176, the eight awning strips are 22 wide and their arcs have radius 11.
 * The name goes into the markup as it is, so a < in it would be read as a tag.
 */
const shop = (x, w, wall, awning, name) => `
  ${box(x, 150, w, 150, wall)}${box(x, 138, w, 14, awning)}
  ${times(8, (i) => shape(`M${x + (i * w) / 8} 176h${w / 8}v18a${w / 16} ${w / 16} 0 0 1-${w / 8} 0z`, i % 2 ? '#fff' : awning))}
  ${box(x + 12, 214, w * 0.46, 54, '#CDEBF6', 4)}${box(x + w * 0.66, 210, w * 0.24, 90, INK, 4, 'opacity=".75"')}
  <text x="${x + w / 2}" y="170" font-size="17" font-weight="800" fill="${INK}" text-anchor="middle">${name}</text>`;
/**
 * The shirt ends at y + 132 * scale. For the people in the banner that is below 400, as in 304 +
 * 132 * 0.86 = 417, so the picture's edge cuts it off.
 */
const walker = (x, y, skin, shirt, hair, scale) => at(x, y, person(skin, shirt, hair), scale);

/**
 * Builds its own background, as room() is fixed at 720 by 440. The shops move down by 22 so that
 * their walls, which end at 300, meet the ground at 322.
 */
const banner = `
  <defs><linearGradient id="s" x1="0" x2="1"><stop offset="0" stop-color="#F4FBF4"/><stop offset=".55" stop-color="#FDF0CF"/><stop offset="1" stop-color="#FBD58C"/></linearGradient></defs>
  ${box(0, 0, 1200, 400, 'url(#s)')}${dot(850, 120, 78, '#F9B233', 'opacity=".35"')}${dot(850, 120, 54, '#F9B233')}
  ${shape('M420 300q120-130 260-70t220-60 300 40v110H420z', '#A8D8B4')}${shape('M300 318q180-80 380-40t520-30v80H300z', '#6FBF88')}
  ${at(0, 22, shop(610, 154, '#FCE4D6', '#E4572E', 'MAMA’S') + shop(772, 176, '#E4F0FB', '#2563EB', 'KINYOZI') + shop(956, 166, '#E6F6EC', '#028A49', 'DUKA'))}
  ${line('M1164 322q4-90-6-150', '#6B4A2F', 10)}${shape('M1080 172q20-50 78-46 60-8 84 34 0 26-40 22t-62 2-60-12z', '#2F9E63')}
  ${shape('M0 322h1200v78H0z', '#E9C48B')}${shape('M0 322h1200v10H0z', '#D9AE6E')}
  ${walker(700, 304, SKIN[0], '#F4B740', fade, 0.86)}${walker(812, 300, SKIN[1], '#016946', scarf, 0.94)}
  ${walker(926, 306, SKIN[2], '#6816BB', bun, 0.84)}${walker(1040, 310, SKIN[1], '#DE3B26', afro, 0.8)}
  <g font-weight="800" fill="#016946" font-size="80" letter-spacing="-2"><text x="56" y="142">Good choices.</text><text x="56" y="226" fill="#BF5B04">Brighter days.</text></g>
  <g font-weight="600" fill="#24493A" font-size="39"><text x="58" y="288">Save at local businesses</text></g>`;

/**
 * The final slash matters, because folder names and file names are added directly to this path.
 */
const assets = fileURLToPath(new URL('../assets/', import.meta.url));
/**
 * Keys are paths below assets. Values are the drawing's width and height, the drawing, and the
 * file's width in pixels; the file's height follows, so the banner becomes 824 by 275.
 */
const scenes = {
  'offers/salon.webp': [720, 440, salon, 480],
  'offers/supermarket.webp': [720, 440, supermarket, 480],
  'offers/restaurant.webp': [720, 440, restaurant, 480],
  'offers/barber.webp': [720, 440, barber, 480],
  'offers/laundry.webp': [720, 440, laundry, 480],
  'offers/pharmacy.webp': [720, 440, pharmacy, 480],
  'brand/hero-banner.webp': [1200, 400, banner, 824],
};

// Writing a file does not create its folder, so this must run before saving, and a new folder in
// the keys above must be added here. With recursive set, a folder that exists is no error.
for (const folder of ['offers', 'brand']) mkdirSync(assets + folder, { recursive: true });
// Replaces files of the same name. draw-pictures.mjs copies the offers folder, so run it after
// this script to pass on a change.
await savePictures(assets, scenes);
