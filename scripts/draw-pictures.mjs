// Draws the local server's pictures of shops, events and people: node
// scripts/draw-pictures.mjs
import { cpSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import {
  afro,
  asPhoto,
  at,
  beard,
  box,
  bun,
  dot,
  fade,
  goods,
  gown,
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

/** Draws the sky over land, with a low sun. */
const outdoors = (top, bottom, inner, sun = '#F9B233') => `
  <defs><linearGradient id="s" x1="0" x2="0" y1="0" y2="1"><stop offset="0" stop-color="${top}"/>
  <stop offset="1" stop-color="${bottom}"/></linearGradient></defs>
  ${box(0, 0, 720, 440, 'url(#s)')}${dot(560, 110, 62, sun, 'opacity=".3"')}${dot(560, 110, 42, sun)}${inner}`;

/**
 * The point x, y is the loaf's bottom left corner. The outline runs 112 units right and 58 up, so
 * a caller passes the top of a shelf as y and the loaf rests on it.
 */
const loaf = (x, y, fill = '#D98B3A') =>
  shape(`M${x} ${y}c-8-46 12-58 56-58s64 12 56 58z`, fill) +
  times(3, (i) => line(`M${x + 26 + i * 26} ${y - 46}l10 18`, '#F6D9A8', 6));
/**
 * Later shapes cover earlier ones here. The counter loaves stand at y 254, the top of the counter;
 * the last one's base runs from 374 to 486, where the cake placed at 548 begins (548 - 62).
 */
const bakery = room(
  '#FCEBD0',
  '#E2B77E',
  `${box(60, 70, 440, 14, '#B9783C', 4)}${box(60, 182, 440, 14, '#B9783C', 4)}
   ${loaf(80, 70)}${loaf(212, 70, '#C47428')}${loaf(344, 70)}
   ${times(5, (i) => dot(106 + i * 84, 158, 25, '#C47428') + dot(106 + i * 84, 158, 9, '#FCEBD0'))}
   ${box(40, 268, 640, 130, '#8A4B22', 14)}${box(24, 254, 672, 22, '#A9622F', 8)}
   ${at(548, 254, box(-62, -52, 124, 52, '#F9D3DF', 8) + box(-62, -52, 124, 16, '#fff', 8) + box(-40, -96, 80, 46, '#F9D3DF', 8) + box(-40, -96, 80, 14, '#fff', 8) + dot(0, -104, 10, '#DE3B26'))}
   ${times(4, (i) => loaf(74 + i * 100, 254, i % 2 ? '#C47428' : '#D98B3A'))}
   ${times(6, (i) => dot(90 + i * 108, 336, 12, '#F4B740', 'opacity=".55"'))}`,
);

/**
 * The bone starts at x + 104, inside the meat that ends at x + 108, so no gap shows where they
 * join.
 */
const rib = (x, y) =>
  shape(`M${x} ${y}c0-34 90-40 108-8s-14 46-54 44-54-12-54-36z`, '#8F3B1B') +
  line(`M${x + 22} ${y - 10}l18 30M${x + 50} ${y - 16}l18 34`, '#5E2410', 6) +
  line(`M${x + 104} ${y - 2}l30 -12`, '#FBEBDD', 12);
/**
 * In the steam paths, t mirrors the control point of the q before it, which bends the second half
 * the other way into an S. The flames come after the bowl so that they show on it.
 */
const choma = room(
  '#F8D2B4',
  '#9E5A36',
  `${times(4, (i) => line(`M${210 + i * 96} 150q-20 -26 0 -52t0 -50`, '#fff', 12, 'opacity=".6"'))}
   ${shape('M130 226h460c0 96-74 132-230 132s-230-36-230-132z', INK)}${box(112, 212, 496, 22, '#4B5B72', 10)}
   ${line('M232 344l-40 76M488 344l40 76', INK, 14)}
   ${times(9, (i) => shape(`M${168 + i * 45} 300q-16-26 6-46 2 16 14 20 10 14-4 30z`, i % 2 ? '#F97316' : '#F4B740'))}
   ${rib(172, 204)}${rib(322, 200)}${rib(456, 206)}
   ${at(652, 176, line('M0 0v150', '#C98B4B', 12) + line('M-14 -52v42M0 -52v50M14 -52v42M-14 -10h28', '#AAB8C7', 8))}`,
);

const fashion = room(
  '#F2E6FB',
  '#CDB4E6',
  `${line('M70 74h460M100 74v-30M500 74v-30', '#8C6BB1', 10)}
   ${at(150, 84, gown('#F4B740', '#9D174D'), 0.95)}${at(300, 84, gown('#028A49', '#F4B740'), 0.95)}${at(450, 84, gown('#E4572E', '#1D4ED8'), 0.95)}
   ${at(626, 206, person(SKIN[1], '#6816BB', scarf), 1.1)}
   ${box(60, 330, 300, 20, '#8C6BB1', 6)}${times(4, (i) => box(80 + i * 66, 304, 54, 26, goods[i], 6))}`,
);

/**
 * The point x, y is the top left corner of a case 74 wide, which is why the call below passes -37
 * to centre it in its group.
 */
const handset = (x, y, screen) =>
  box(x, y, 74, 138, INK, 14) +
  box(x + 7, y + 12, 60, 106, screen, 5) +
  dot(x + 37, y + 128, 5, '#fff');
/**
 * The screens take goods[2] to goods[5] and the headphones goods[0] to goods[2], so the two rows
 * start on different colours.
 */
const electronics = room(
  '#DDEBFB',
  '#A9C1DE',
  `${box(50, 60, 400, 230, '#fff', 16)}${box(50, 168, 400, 10, '#C9D8EA')}
   ${times(4, (i) => box(84 + i * 90, 82, 50, 86, INK, 9) + box(89 + i * 90, 90, 40, 66, goods[(i + 2) % 6], 4))}
   ${times(3, (i) => at(126 + i * 120, 236, line('M-30 20c0-60 60-60 60 0', INK, 9) + box(-40, 12, 20, 36, goods[i], 8) + box(20, 12, 20, 36, goods[i], 8)))}
   ${box(0, 300, 720, 140, '#31557F')}${box(0, 290, 720, 18, '#E7F0FA')}
   ${at(560, 150, handset(-37, 0, '#7CC7F2') + line('M-14 52l14 14 24 -30', '#fff', 9))}
   ${at(640, 262, dot(0, 0, 26, '#F4B740') + shape('M4 -16l-16 20h10l-4 14 16-20H0z', '#fff'))}`,
);

/**
 * One index fills the grid of holes: i = 9 gives column 9 % 7 = 2 and row 1, so the hole is at
 * 194, 126 before the group moves down by 52. Of the three labelled boxes, i = 2 returns to the
 * first column and rises by 76, which leaves 4 units above the first box. The counter top comes
 * last and hides the lowest 8 units of the boxes.
 */
const hardware = room(
  '#FBE9D7',
  '#D8B48F',
  `${at(
    0,
    52,
    `${box(60, 46, 380, 214, '#E9CBA6', 10)}${times(28, (i) => dot(84 + (i % 7) * 55, 70 + Math.floor(i / 7) * 56, 4, '#C59B6B'))}
   ${at(140, 84, box(-36, 0, 78, 30, '#4B5B72', 6) + box(-8, 30, 16, 116, '#C2410C', 7))}
   ${at(246, 84, line('M0 30v110', '#1D4ED8', 20) + dot(0, 14, 26, '#AAB8C7') + box(-9, -16, 18, 30, '#E9CBA6'))}
   ${at(346, 84, shape('M-44 0h88l-8 30h-72z', '#AAB8C7') + line('M-30 30l60 94', '#AAB8C7', 7) + box(16, 112, 34, 40, '#028A49', 9))}`,
  )}
   ${at(
     570,
     330,
     times(
       3,
       (i) =>
         box(
           -74 + (i % 2) * 78,
           -72 - (i > 1 ? 76 : 0),
           72,
           72,
           ['#3B82F6', '#F4B740', '#E4572E'][i],
           8,
         ) + box(-74 + (i % 2) * 78, -50 - (i > 1 ? 76 : 0), 72, 26, '#fff'),
     ),
   )}
   ${box(0, 330, 720, 110, '#8F5A2B')}${box(0, 322, 720, 16, '#B9783C')}`,
);

/**
 * Scatters n circles without random numbers, so a new run gives the same picture. The remainders
 * keep the centres inside across and down: with x 170, y 128, across 190 and down 76, i = 3 lands
 * at 170 + 201 % 190 = 181 and 128 + 123 % 76 = 175, with radius 29. Edges can reach 29 units
 * outside that area.
 */
const bubbles = (n, x, y, across, down) =>
  times(n, (i) =>
    dot(
      x + ((i * 67) % across),
      y + ((i * 41) % down),
      11 + (i % 4) * 6,
      '#fff',
      `opacity="${i % 2 ? '.95' : '.75'}"`,
    ),
  );
/**
 * The awning has 12 strips of 60, the full 720, and the arc radius 30 is half a strip, so these
 * numbers change together. The bubbles come last, to lie over the car and its wheels.
 */
const carWash = room(
  '#DDF3F0',
  '#9FD2CC',
  `${box(0, 0, 720, 46, '#016946')}${times(12, (i) => shape(`M${i * 60} 46h60v26a30 30 0 0 1-60 0z`, i % 2 ? '#fff' : '#028A49'))}
   ${shape('M214 214q36-82 84-84h112q56 2 104 84z', '#D97708')}${shape('M242 212q28-58 62-60h44v60zM362 152h46q38 2 72 60H362z', '#CDEBF6')}
   ${shape('M122 322v-58q2-42 60-52h356q66 8 72 62v48q0 14-14 14H136q-14 0-14-14z', '#F59E0B')}${box(122, 296, 488, 14, '#D97708')}
   ${dot(598, 262, 14, '#FFE9A8')}${line('M356 214v80M384 240h26', '#D97708', 6)}
   ${times(2, (i) => at(222 + i * 282, 334, dot(0, 0, 46, INK) + dot(0, 0, 23, '#C9D3DD') + dot(0, 0, 8, INK)))}
   ${bubbles(15, 170, 128, 190, 76)}${bubbles(12, 470, 196, 150, 70)}${bubbles(16, 40, 350, 640, 44)}`,
);

/**
 * The handle is drawn first so that the body covers its ends. The origin is the middle of the mug
 * near its foot, so scaling keeps it on the counter.
 */
const mug = (x, y, fill, scale = 1) =>
  at(
    x,
    y,
    line('M58 -50q40 0 30 30t-40 18', fill, 13) +
      shape('M-62 -70h124l-12 84q-50 20-100 0z', fill) +
      `<ellipse cx="0" cy="-70" rx="62" ry="14" fill="#5B3420"/>` +
      times(2, (i) => line(`M${-18 + i * 36} -100q-12 -18 0 -34t0 -32`, '#fff', 8, 'opacity=".8"')),
    scale,
  );
/**
 * The coffee machine's parts have negative y values because its group starts at 306, the top of
 * the counter, and builds upwards.
 */
const cafe = room(
  '#EFE3D6',
  '#B08968',
  `${box(50, 50, 240, 200, '#3E2A1E', 12)}${line('M80 92h120M80 126h170M80 160h96M80 194h150', '#E9D7C3', 8)}
   ${at(610, 60, line('M0 -60v70', INK, 5) + shape('M-54 60a54 50 0 0 1 108 0z', '#028A49') + dot(0, 64, 13, '#FFE9A8'))}
   ${box(0, 318, 720, 122, '#6B4226')}${box(0, 306, 720, 18, '#8A5A36')}
   ${at(420, 306, box(-60, -170, 150, 170, '#C9D3DD', 14) + box(-60, -170, 150, 40, '#E4572E', 14) + box(-24, -96, 78, 18, INK, 6) + box(8, -78, 12, 20, INK, 3) + shape('M-10 -46h52l-7 36H-3z', '#fff'))}
   ${mug(216, 300, '#fff', 0.9)}${plant(640, 300)}`,
);

/**
 * The origin is the foot of the trunk, so a tree of any scale stays on the ground at y.
 */
const tree = (x, y, scale = 1) =>
  at(
    x,
    y,
    line('M0 0v-60', '#6B4A2F', 12) +
      shape('M-62 -54q0-34 34-36 8-34 40-28 34 2 36 30 24 6 18 34z', '#2F8F57'),
    scale,
  );
/**
 * The pack comes before the person and so lies behind. Its left edge at -74 shows past the shirt,
 * which is 62 wide on that side.
 */
const hiker = (x, y, skin, shirt, hair, pack, scale) =>
  at(x, y, box(-74, 44, 40, 78, pack, 14) + person(skin, shirt, hair), scale);
/**
 * Layers run from far to near: hills, path, trees, people. The shirts end below the picture, at
 * 292 + 132 * 1.2 = 450 against a height of 440, so their flat lower edge is cut off.
 */
const hike = outdoors(
  '#BFE6F5',
  '#FDF1D2',
  `${shape('M0 300L150 120l110 130 120-150 190 200 150-90v130H0z', '#8FCBA3')}${shape('M0 330q180-80 360-30t360-30v170H0z', '#4FAE76')}
   ${shape('M430 440q30-70 120-88t40-50h26q34 40-30 66t-50 72z', '#F1D9A7')}
   ${tree(80, 350, 1.1)}${tree(640, 332, 1.2)}${tree(190, 322, 0.7)}
   ${hiker(284, 292, SKIN[0], '#E4572E', fade, '#1D4ED8', 1.2)}${hiker(430, 304, SKIN[1], '#F4B740', bun, '#9D174D', 1.12)}`,
);

/**
 * Writes its own group because at() cannot rotate. The square is centred on 0, 0, so the die turns
 * about its middle.
 */
const die = (x, y, tilt) =>
  `<g transform="translate(${x} ${y}) rotate(${tilt})">${box(-30, -30, 60, 60, '#fff', 12)}${dot(-14, -14, 6, INK)}${dot(0, 0, 6, INK)}${dot(14, 14, 6, INK)}</g>`;
/**
 * The board draws a square where column plus row is even and adds nothing elsewhere. Adding the
 * row shifts the pattern: i = 4 gives 4 + 1, odd, and i = 5 gives 5 + 1, even. Without it the
 * columns would become stripes. Each row also moves 5 units left, to follow the slanted edge. The
 * table comes after the people and hides their lower halves.
 */
const games = room(
  '#26365A',
  '#1B2845',
  `${times(9, (i) => line(`M${i * 90} 30q45 26 90 0`, '#5B6E99', 4) + dot(45 + i * 90, 46, 9, i % 2 ? '#F4B740' : '#FFE9A8'))}
   ${at(150, 186, person(SKIN[0], '#F97316', afro), 1)}${at(360, 170, person(SKIN[2], '#028A49', fade), 1)}${at(570, 186, person(SKIN[1], '#9D174D', scarf), 1)}
   ${shape('M40 300h640l40 140H0z', '#B9783C')}${box(30, 290, 660, 18, '#D79A5B', 8)}
   ${shape('M262 318h196l24 84H238z', '#FBF3E8')}${times(16, (i) => ((i + Math.floor(i / 4)) % 2 ? '' : shape(`M${268 + (i % 4) * 47 - Math.floor(i / 4) * 5} ${322 + Math.floor(i / 4) * 19}h46l-2 18h-46z`, '#2F9E63')))}
   ${die(150, 366, 14)}${die(560, 362, -18)}${dot(306, 342, 10, '#DE3B26')}${dot(404, 372, 10, '#F4B740')}`,
);

/**
 * The six leaves fan out from the top of the trunk, ending -112 to 113 units sideways. The middle
 * two, i = 2 and 3, end 34 higher than they start; the others droop by 14.
 */
const palm = (x, y, scale = 1) =>
  at(
    x,
    y,
    line('M0 0q18 -90 -8 -190', '#8A5A36', 15) +
      times(6, (i) =>
        line(
          `M-8 -190q${-70 + i * 28} -50 ${-112 + i * 45} ${i === 2 || i === 3 ? -34 : 14}`,
          '#2F8F57',
          15,
        ),
      ),
    scale,
  );
/**
 * The sand comes after the sea and hides its straight lower edge at y 326. The parasol's canopy
 * turns about the foot of the pole, to the left, as the pole itself leans.
 */
const beach = outdoors(
  '#A9E1F7',
  '#FDEBC8',
  `${box(0, 196, 720, 130, '#38B2C9')}${times(5, (i) => line(`M${40 + i * 140} ${226 + (i % 2) * 34}q20 -12 40 0t40 0`, '#fff', 5, 'opacity=".7"'))}
   ${at(430, 230, shape('M-70 0h150l-28 34h-96z', '#8A4B22') + line('M0 0v-124', '#6B3517', 7) + shape('M6 -120q86 40 78 108H6z', '#fff'))}
   ${shape('M0 318q180-40 380-10t340-16v148H0z', '#F6DDA4')}${palm(110, 350, 1.15)}${palm(200, 372, 0.8)}
   ${at(520, 392, `${line('M0 0l-14 -104', '#fff', 7)}<g transform="rotate(-9)">${shape('M-92 -100a92 74 0 0 1 184 0z', '#E4572E')}${shape('M-32 -100q4-66 32-74 28 8 32 74z', '#fff')}</g>`)}
   ${box(560, 380, 110, 18, '#3B82F6', 9)}${box(586, 380, 20, 18, '#fff')}`,
);

/**
 * Sizes are fractions of r, so the pattern scales with the ball. The minus signs written before
 * some values also separate the numbers in the path, so r must be positive: a negative one would
 * give two signs in a row.
 */
const ball = (x, y, r) =>
  dot(x, y, r, '#fff') +
  shape(
    `M${x} ${y - r * 0.42}l${r * 0.4} ${r * 0.3}-${r * 0.15} ${r * 0.46}h-${r * 0.5}l-${r * 0.15}-${r * 0.46}z`,
    INK,
  ) +
  times(5, (i) => {
    // Five spots, 72 degrees apart, start at -90, which is the top because y grows downwards.
    // Math.cos needs radians. A spot reaches 0.84 + 0.15 = 0.99 of r, just inside the rim.
    const turn = (i * 72 - 90) * (Math.PI / 180);
    return dot(x + Math.cos(turn) * r * 0.84, y + Math.sin(turn) * r * 0.84, r * 0.15, INK);
  });
/**
 * The mown strips widen from 96 units at the far edge to 130 at the near one, for depth. The
 * players and the ball come after the net, to stand in front of it.
 */
const football = outdoors(
  '#CBE9F8',
  '#F3F9E4',
  `${shape('M0 240q180-46 360-20t360-20v60H0z', '#8FCBA3')}${box(0, 250, 720, 190, '#3FA566')}${times(4, (i) => shape(`M${i * 200 - 40} 250h96l-20 190h-130z`, '#4FB577'))}
   ${line('M440 300V150h220v150', '#fff', 12)}${times(7, (i) => line(`M${460 + i * 30} 158v140`, '#fff', 2, 'opacity=".8"'))}${times(5, (i) => line(`M444 ${176 + i * 26}h212`, '#fff', 2, 'opacity=".8"'))}
   ${at(262, 282, person(SKIN[0], '#DE3B26', fade), 1.25)}${at(416, 290, person(SKIN[1], '#F4B740', bun), 1.2)}
   ${ball(548, 376, 42)}`,
);

/**
 * Only x varies, as the stalls share y 140. Six awning strips of 30 make 180 units, with arcs of
 * half a strip. The goods are drawn after the counter so that they overlap its upper edge.
 */
const stall = (x, awning, fill) =>
  at(
    x,
    140,
    line('M8 30v190M172 30v190', '#8A5A36', 9) +
      times(6, (i) => shape(`M${i * 30} 0h30v34a15 15 0 0 1-30 0z`, i % 2 ? '#fff' : awning)) +
      box(-4, 148, 188, 76, '#C98B4B', 6) +
      times(6, (i) => dot(20 + i * 28, 140, 16, i % 2 ? fill : goods[i])),
  );
/**
 * Math.abs(6 - i) makes the flags follow the string, which is highest in the middle: y is 62 for i
 * = 0, 44 for i = 6 and 59 for i = 11. The people stand before the gaps between stalls.
 */
const market = outdoors(
  '#CDEBF6',
  '#FDF0CF',
  `${times(12, (i) => shape(`M${i * 62} ${44 + Math.abs(6 - i) * 3}h44l-22 34z`, goods[i % 6]))}${line('M0 64q360 -50 720 0', '#8A5A36', 3)}
   ${box(0, 342, 720, 98, '#E9C48B')}${stall(36, '#E4572E', '#F4B740')}${stall(270, '#028A49', '#E4572E')}${stall(504, '#2563EB', '#F97316')}
   ${at(244, 340, person(SKIN[1], '#9D174D', scarf), 0.8)}${at(474, 344, person(SKIN[0], '#016946', fade), 0.8)}`,
);

/**
 * The last argument replaces the default sun colour. The guitar comes after the person, to lie
 * across the body.
 */
const music = outdoors(
  '#5B3B7A',
  '#F7A46A',
  `${box(0, 262, 720, 60, '#E98B62')}${times(4, (i) => line(`M${420 + i * 50} ${276 + i * 11}h60`, '#FFD9A0', 5))}${shape('M0 312q200-24 400-6t320-10v144H0z', '#3B2A4F')}
   ${at(330, 276, person(SKIN[0], '#F4B740', afro), 1.3)}
   ${at(348, 390, `<g transform="rotate(-20)">${box(44, -13, 176, 20, '#5E2410', 5)}${dot(0, 0, 52, '#C2410C')}${dot(54, -2, 38, '#C2410C')}${dot(34, -2, 19, INK)}${line('M20 -6h196M20 2h196', '#FBEBDD', 2)}</g>`)}
   ${times(3, (i) => at(440 + i * 66, 150 - (i % 2) * 46, dot(0, 0, 12, '#fff') + line('M10 0v-48l24 -8v16', '#fff', 6)))}`,
  '#FFE3A3',
);

/**
 * This and the hair below use the coordinates of person(), which paints hair over the shirt and
 * neck but under the head. The braids therefore fall over the shirt, while the head hides whatever
 * lies within its outline, up to y -42 in the middle.
 */
const braided =
  shape('M-40 4c-8-48 16-62 40-62s48 14 40 62z', INK) +
  times(2, (i) => line(`M${-40 + i * 80} 0v74`, INK, 15));
const bald = '';
/**
 * The angles run from 1.02 to 1.98 times pi, where the sine is negative, so the nine circles arch
 * over the top of the head. The middle one, i = 4, sits at 0, -44.
 */
const locks = times(9, (i) => {
  const turn = Math.PI * (1.02 + i * 0.12);
  return dot(Math.cos(turn) * 32, Math.sin(turn) * 32 - 12, 13, '#2B1B12');
});
/**
 * The cloth reaches down to y 84, over the neck and shoulders; the head painted afterwards fills
 * the opening.
 */
const hijab = (fill) => shape('M-48 84c-14-90-6-150 48-150s62 60 48 150z', fill);
/**
 * Has the same outline as fade in another colour, so a change to one shape does not reach the
 * other.
 */
const grey = shape('M-34 -8c-4-36 14-48 34-48s38 12 34 48l-6-14h-56z', '#C9CED6');

/**
 * The two strands mirror each other: i = 0 takes the negative values, i = 1 the positive ones.
 */
const long =
  shape('M-42 4c-8-50 16-64 42-64s50 14 42 64z', INK) +
  times(2, (i) => line(`M${i ? 39 : -39} -6q${i ? 12 : -12} 46 ${i ? 4 : -4} 92`, INK, 23));
const wrap = (fill, band) =>
  shape('M-38 0c-16-54 8-76 38-76s54 22 38 76c-18-26-58-26-76 0z', fill) +
  line('M-38 -20q38 -32 76 0M-34 -42q34 -24 68 0', band, 7);
/**
 * The coloured dome ends at y -22 and the hair at -6, so hair shows below the cap at the sides.
 */
const cap = (fill) =>
  shape('M-36 -6c-4-38 14-50 36-50s40 12 36 50z', INK) +
  shape('M-37 -22c0-34 18-42 37-42s37 8 37 42z', fill);
/**
 * The order builds the hat: the brim covers the lower edge of the crown, and the ribbon lies on
 * the crown just above the brim.
 */
const straw =
  shape('M-34 -4c0-34 14-44 34-44s34 10 34 44z', '#C9CED6') +
  shape('M-32 -30c0-36 10-46 32-46s32 10 32 46z', '#E9C48B') +
  box(-62, -36, 124, 13, '#D9AE6E', 7) +
  box(-32, -46, 64, 11, '#9D174D');
/**
 * The rings have no fill, so the eyes at -11 and 11 show through. They belong in the fifth place
 * of a FACES entry, as the head would cover them if they were passed as hair.
 */
const glasses = times(
  2,
  (i) =>
    `<circle cx="${i ? 12 : -12}" cy="-1" r="10" fill="none" stroke="#F4D9A0" stroke-width="3"/>`,
);
const earrings = (fill) => dot(-33, 16, 5, fill) + dot(33, 16, 5, fill);

/** The background, skin, shirt and hair of each member, and what covers the face. */
const FACES = {
  11: ['#EAF8F3', SKIN[1], '#028A49', bun],
  12: ['#FDF3E0', SKIN[0], '#1D4ED8', fade],
  13: ['#FEF6E8', SKIN[2], '#016946', braided, glasses],
  14: ['#E9F5FE', SKIN[1], '#C2410C', grey],
  15: ['#F0ECFE', SKIN[0], '#6816BB', long, earrings('#F4B740')],
  16: ['#FDF0E4', SKIN[2], '#3B82F6', fade, beard],
  17: ['#FCE9E7', SKIN[1], '#E4572E', afro, earrings('#fff')],
  101: ['#FBEAF6', SKIN[2], '#9D174D', afro],
  102: ['#EFECFE', SKIN[1], '#F4B740', hijab('#2F6F8F')],
  103: ['#EAF8F3', SKIN[2], '#DE3B26', bald],
  104: ['#FEF6E8', SKIN[0], '#2F9E63', braided],
  105: ['#E9F5FE', SKIN[0], '#F4B740', fade, glasses],
  106: ['#FCE9E7', SKIN[2], '#6816BB', scarf],
  107: ['#E9F5FE', SKIN[1], '#F97316', locks],
  108: ['#E9F7EE', SKIN[2], '#1D4ED8', bun, glasses],
  109: ['#F3F5F7', SKIN[0], '#016946', fade],
  110: ['#FBEAF6', SKIN[1], '#F97316', long],
  111: ['#FDF3E0', SKIN[2], '#2F9E63', straw],
  112: ['#FDF0E4', SKIN[1], '#1B2A41', hijab('#9D5C7B')],
  113: ['#DDF1E4', SKIN[0], '#fff', cap('#fff')],
  114: ['#E9F5FE', SKIN[1], '#9D174D', wrap('#1D7F8C', '#F4B740'), earrings('#F4B740')],
  115: ['#F3F5F7', SKIN[2], '#E4572E', cap('#1D4ED8'), beard],
  116: ['#E9F7EE', SKIN[0], '#F9A825', hijab('#C2410C')],
};
/**
 * Reads a FACES entry by position, so the order of its values matters. What covers the face shares
 * the person's group, and so its coordinates and scale. The default keeps the word undefined out
 * of the drawing when an entry has four values.
 */
const face = ([ground, skin, shirt, hair, over = '']) =>
  box(0, 0, 240, 240, ground) + at(120, 112, person(skin, shirt, hair) + over, 1.2);

/**
 * The keys become file names, such as car-wash.webp.
 */
const scenes = {
  'car-wash': carWash,
  bakery,
  choma,
  fashion,
  electronics,
  hardware,
  cafe,
  hike,
  games,
  beach,
  football,
  market,
  music,
};

/**
 * The path starts from this script, so the current directory does not matter. Its final slash is
 * needed, as savePictures joins folder and name directly. The copy below also creates the folder,
 * which writing a file would not do, so it must come before saving.
 */
const folder = fileURLToPath(new URL('../local-server/pictures/', import.meta.url));
// Six kinds of shop have pictures in the app itself.
cpSync(fileURLToPath(new URL('../assets/offers/', import.meta.url)), folder, { recursive: true });
// A later key replaces an equal earlier one, so person-12 is drawn once, as the heavy photo, and
// must stay after the spread of FACES. Scenes are saved 480 pixels wide and 293 high (440 * 480 /
// 720, rounded), faces 400 by 400.
await savePictures(folder, {
  ...Object.fromEntries(
    Object.entries(scenes).map(([name, scene]) => [`${name}.webp`, [720, 440, scene, 480]]),
  ),
  ...Object.fromEntries(
    Object.entries(FACES).map(([id, look]) => [`person-${id}.webp`, [240, 240, face(look), 400]]),
  ),
  'person-12.webp': asPhoto(240, 240, face(FACES[12]), 800),
});
