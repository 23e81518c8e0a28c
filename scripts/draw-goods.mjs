// Draws the pictures of what the local server's shops sell: node scripts/draw-goods.mjs
import { fileURLToPath } from 'node:url';
import {
  asPhoto,
  at,
  beard,
  bottle,
  box,
  dot,
  fade,
  goods,
  gown,
  INK,
  line,
  person,
  SKIN,
  savePictures,
  shape,
  times,
} from './drawing.mjs';

/**
 * The attributes go into the tag as they are, so they must be written as SVG, such as
 * opacity=".4".
 */
const oval = (x, y, rx, ry, fill, attributes = '') =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}" ${attributes}/>`;
/**
 * The inner drawing is scaled first, then turned, then moved, so it has to be drawn round its own
 * 0,0. Positive degrees turn clockwise, since y grows downwards.
 */
const turned = (x, y, degrees, inner, scale = 1) =>
  `<g transform="translate(${x} ${y}) rotate(${degrees}) scale(${scale})">${inner}</g>`;

/** Draws something in the middle of a soft background. */
const onGround = (ground, ring, inner) => `
  ${box(0, 0, 720, 440, ground)}${dot(360, 220, 190, ring)}${oval(360, 376, 170, 18, INK, 'opacity=".12"')}${inner}`;
/**
 * What comes later in the text is painted on top, so the food follows both ovals of the plate. Its
 * coordinates are those of the whole 720 by 440 scene, where the plate reaches from x 128 to 592.
 */
const onPlate = (ground, ring, inner) =>
  onGround(
    ground,
    ring,
    oval(360, 290, 232, 92, '#fff') + oval(360, 282, 184, 66, '#F3ECE3') + inner,
  );

/**
 * Multiples with a remainder scatter the pieces over 74 by 34 units and give the same picture on
 * each run, which random numbers would not. For i = 3 the dot lies at x + 13 (87 % 74) and y + 17
 * (51 % 34), and it is white because 3 % 3 is 0.
 */
const kachumbari = (x, y) =>
  times(
    7,
    (i) =>
      dot(x + ((i * 29) % 74), y + ((i * 17) % 34), 12, i % 3 ? '#E4572E' : '#fff') +
      line(`M${x + 8 + ((i * 23) % 60)} ${y - 2 + ((i * 13) % 30)}l10 6`, '#2F9E63', 5),
  );
/**
 * The grains are spread over the mound by remainders: i = 6 starts at x 258 (232 + 282 % 256) and
 * y 286 (196 + 186 % 96). Those with i divisible by 5 are dark, and odd and even ones tilt in
 * opposite ways. The meat comes after the rice to lie on it.
 */
const pilau = onPlate(
  '#FDF0E4',
  '#FAD9B8',
  `${shape('M206 280c4-96 96-128 156-128s148 34 152 128c-60 50-250 50-308 0z', '#C98A3C')}
   ${times(46, (i) => line(`M${232 + ((i * 47) % 256)} ${196 + ((i * 31) % 96)}l9 ${i % 2 ? 5 : -5}`, i % 5 ? '#F0C98B' : '#7A4318', 6))}
   ${times(5, (i) => dot(262 + i * 48, 236 - (i % 2) * 34, 17, '#8F3B1B'))}${kachumbari(452, 286)}`,
);

/**
 * The darker oval is painted first and 7 lower, so its edge shows as the thickness of the bread.
 * The spots grow with i % 3 from 9 to 13 to 17 wide.
 */
const chapati = (x, y) =>
  oval(x, y + 7, 118, 46, '#C98B4B') +
  oval(x, y, 118, 46, '#F0C98B') +
  times(9, (i) =>
    oval(x - 78 + ((i * 53) % 156), y - 22 + ((i * 19) % 42), 9 + (i % 3) * 4, 5, '#B9783C'),
  );
/**
 * The second chapati is painted over the first. The bowl is drawn round the middle of its rim and
 * then moved to 462,236, so the beans count from there: their x runs from -62 to at most 63.
 */
const beans = onPlate(
  '#FDF3E0',
  '#F9DFAE',
  `${chapati(292, 290)}${chapati(306, 262)}
   ${at(
     462,
     236,
     `${shape('M-92 0h184c0 62-36 92-92 92S-92 62-92 0z', '#028A49')}${oval(0, 0, 92, 30, '#016946')}${oval(0, 2, 80, 23, '#9A3B1B')}
      ${times(17, (i) => turned(-62 + ((i * 37) % 126), -10 + ((i * 11) % 24), i * 40, oval(0, 0, 11, 7, i % 3 ? '#C2502B' : '#7A2A12')))}
      ${line('M-18 -4l10 5M22 6l9 -6M48 -2l8 4', '#53B97C', 6)}`,
   )}`,
);

/**
 * The leaves turn by i * 67 % 180 degrees; 180 is enough, because an oval with a straight vein
 * looks the same after half a turn. i = 3 gives 21 degrees.
 */
const ugali = onPlate(
  '#ECF7EE',
  '#CBEBD3',
  `${shape('M196 280c0-84 44-124 104-124s100 40 100 124c-44 30-160 30-204 0z', '#fff')}${shape('M300 156c60 0 100 40 100 124q-30 20-80 22 30-70-20-146z', '#E9EDF0')}
   ${times(26, (i) => turned(410 + ((i * 41) % 112), 238 + ((i * 23) % 68), (i * 67) % 180, oval(0, 0, 26, 11, ['#1F7A48', '#2F9E63', '#176038'][i % 3]) + line('M-18 0h36', '#8FD3A8', 2.5)))}
   ${times(5, (i) => dot(428 + i * 19, 262 + (i % 2) * 26, 8, '#E4572E'))}`,
);

/**
 * The sausage is one thick stroke with a thin, lighter one along it. Each slice is a dark oval
 * with a lighter one 5 higher, so that the dark edge looks like its side. The four flecks of a
 * slice lie at heights -5, 2, -4 and 3, from k * 7 % 13.
 */
const mutura = onPlate(
  '#FCEBE2',
  '#F6CDB8',
  `${line('M226 262q70 -74 150 -24t122 -22', '#4A1F12', 50)}${line('M232 250q68 -58 142 -12t112 -24', '#7A3A22', 10)}
   ${times(5, (i) => at(262 + i * 42, 304 + (i % 2) * 10, oval(0, 5, 27, 21, '#4A1F12') + oval(0, 0, 27, 21, '#8F4A2E') + times(4, (k) => dot(-11 + k * 7, -5 + ((k * 7) % 13), 3.5, k % 2 ? '#F0C9A8' : '#2F9E63'))))}
   ${kachumbari(462, 276)}`,
);

/**
 * Drawn round 0,0 from -58 at the tip to about 54 at the base, so it leans about its middle and
 * not about a corner. The second shape is a pale shine over the upper part.
 */
const triangle = (x, y, degrees, fill = '#C9762B') =>
  turned(
    x,
    y,
    degrees,
    shape('M0 -58q10 0 16 10l52 78q8 22-16 24-52 8-104 0-24-2-16-24l52-78q6-10 16-10z', fill) +
      shape('M0 -44l46 74q-46-22-92 0z', '#fff', 'opacity=".22"'),
  );
/**
 * The order builds the pile: the two outer pieces, the one between them, the two above, and last
 * the one on top. Another order would put lower pieces in front of higher ones.
 */
const mandazi = onPlate(
  '#FEF6E8',
  '#FBDFB4',
  `${triangle(262, 268, -8, '#B5641F')}${triangle(460, 268, 10, '#B5641F')}${triangle(360, 278, 4)}
   ${triangle(310, 206, 12)}${triangle(412, 206, -10, '#D98B3A')}${triangle(362, 146, 2, '#D98B3A')}`,
);

/**
 * The whole loaf comes first, then the cut end over its left side, then the crumb set inside the
 * crust. The crumb dots stay between x 236 and 305; i = 3 lands at 259,191.
 */
const bread = onGround(
  '#FEF3E2',
  '#F9D9AC',
  `${shape('M196 366V216c-34-60 20-92 74-92h210c66 0 96 50 58 96v146z', '#B5641F')}
   ${shape('M196 366V216c-34-60 20-92 74-92s108 32 74 92v150z', '#D98B3A')}${shape('M212 352V212c-26-46 16-72 58-72s84 26 58 72v140z', '#FBE6C3')}
   ${times(3, (i) => line(`M${392 + i * 50} 146q26 18 22 52`, '#F6D9A8', 9))}${times(8, (i) => dot(236 + ((i * 31) % 70), 190 + ((i * 47) % 140), 4, '#EBC78F'))}`,
);

/**
 * The straw is painted first, so the glass shows it faintly and the drink hides what is deeper.
 * The drink starts at y 168, where the foam oval is 152 wide, just like the top edge of the drink.
 * What is passed as inner lies in front of the glass.
 */
const glass = (drink, foam, inner) =>
  `${line('M382 150l44 -96h34', '#E4572E', 11)}
   ${shape('M276 126h168l-22 226q-2 16-18 16h-88q-16 0-18-16z', '#fff', 'opacity=".75"')}
   ${shape('M284 168h152l-18 176q-2 12-14 12h-88q-12 0-14-12z', drink)}${oval(360, 168, 76, 13, foam)}
   ${turned(336, 206, 14, box(-19, -19, 38, 38, '#fff', 9, 'opacity=".4"'))}${turned(388, 226, -18, box(-18, -18, 36, 36, '#fff', 9, 'opacity=".35"'))}
   ${line('M300 192l12 130', '#fff', 8, 'opacity=".45"')}${inner}`;
/**
 * For i = 0 the distance is 0, which puts one seed in the middle. The other six lie 17 away, 0.9
 * radians or about 52 degrees apart, from 0.9 to 5.4, which leaves a wider gap on the right.
 */
const passionFruit = (x, y) =>
  dot(x, y, 45, '#6B2147') +
  dot(x, y, 37, '#F6DDE6') +
  dot(x, y, 29, '#F9A825') +
  times(7, (i) =>
    oval(
      x + Math.cos(i * 0.9) * (i ? 17 : 0),
      y + Math.sin(i * 0.9) * (i ? 17 : 0),
      4,
      6,
      '#3A1A10',
    ),
  );
const juice = onGround(
  '#FFF4DC',
  '#FDDD9A',
  glass('#F9A825', '#FFD166', passionFruit(478, 332) + dot(240, 344, 34, '#6B2147')),
);
/**
 * The cane reaches from -130 to 60 round its own 0,0, and it turns about that point, not about its
 * foot. The joints lie 46 apart at -92, -46, 0 and 46.
 */
const cane = (x, y, degrees) =>
  turned(
    x,
    y,
    degrees,
    box(-15, -130, 30, 190, '#8DBB4E', 6) +
      times(4, (i) => line(`M-15 ${-92 + i * 46}h30`, '#5E8C2E', 6)) +
      oval(0, -130, 15, 6, '#E6F0B8'),
  );
/**
 * The canes come before the glass and so stand behind it; the fruit of the juice goes in as inner
 * and lies in front.
 */
const caneJuice = onGround(
  '#F3F9E2',
  '#DCEDB0',
  cane(236, 306, -14) + cane(498, 306, 16) + glass('#C7D65A', '#E7EFA4', ''),
);

/**
 * The cubes pick a colour with i % 6, so this list and that 6 must change together: a shorter list
 * would give undefined as a fill.
 */
const FRUIT = ['#E4572E', '#F9A825', '#F4D35E', '#7BB661', '#DE3B5B', '#F97316'];
/**
 * The cubes rise towards the middle: the distance from the middle of the 254 wide spread, times
 * 0.3, pushes the outer ones down. At x 234 that adds 38, while i = 2 at x 356 gets 1.5 and ends
 * at y 207.5. The bowl is painted afterwards and hides the lower cubes.
 */
const fruit = onGround(
  '#FDEFF1',
  '#F9CDD6',
  `${times(26, (i) => turned(234 + ((i * 61) % 254), 212 - ((i * 29) % 52) + Math.abs(((i * 61) % 254) - 127) * 0.3, i * 33, box(-22, -19, 44, 38, FRUIT[i % 6], 9) + box(-14, -13, 14, 8, '#fff', 4, 'opacity=".4"')))}
   ${shape('M180 230h360c0 90-66 142-180 142S180 320 180 230z', '#fff')}${shape('M196 254h328q-12 56-60 86-70-40-268-86z', '#E6F1F7')}
   ${box(168, 218, 384, 24, '#DCE9F1', 12)}${at(420, 176, shape('M0 0q-4-46 42-52 4 44-42 52z', '#2F9E63') + shape('M0 0q-46-8-38-46 40 6 38 46z', '#53B97C'))}`,
);

/**
 * The inner drawing is not moved with the label: it needs coordinates of the surrounding scene, so
 * moving a label means moving its content too.
 */
const label = (x, y, w, h, inner = '') => box(x, y, w, h, '#FFF8EC', 8) + inner;
const chilli = (x, y, degrees) =>
  turned(
    x,
    y,
    degrees,
    shape('M-54 -12q10-22 34-16 50 14 84 54-62 10-98-10-20-12-20-28z', '#DE3B26') +
      line('M-50 -14q-14 -4 -18 -18', '#2F9E63', 9),
  );
/**
 * The chilli on the label is drawn at 0,0 first, so that the scale of 0.8 shrinks it in its place
 * before it moves to 360,274. With its final position inside, the scale would shift it as well.
 */
const sauce = onGround(
  '#FDEBE6',
  '#F9C8BC',
  `${box(336, 64, 48, 40, '#2F9E63', 8)}${shape('M338 100h44v52q42 20 42 70v130q0 20-20 20h-88q-20 0-20-20V222q0-50 42-70z', '#C8321F')}
   ${label(296, 226, 128, 98, at(360, 274, chilli(0, 0, 0), 0.8))}${line('M314 214q4 -30 24 -42', '#fff', 8, 'opacity=".5"')}${chilli(494, 344, -8)}${chilli(232, 348, 18)}`,
);
/**
 * The middles of the pieces stay between 276 and 445 across and 196 and 345 down. A corner is at
 * most 21 from the middle, so at whatever angle a piece stays within the 246 to 474 by 162 to 370
 * of the jar's box.
 */
const pickle = onGround(
  '#FFF5DE',
  '#FBDD9C',
  `${box(262, 122, 196, 46, '#C2410C', 12)}${box(246, 162, 228, 208, '#F4B740', 34)}
   ${times(16, (i) => turned(276 + ((i * 59) % 170), 196 + ((i * 37) % 150), i * 50, box(-17, -12, 34, 24, i % 3 ? '#F08A24' : '#DE6B1F', 7)))}
   ${label(276, 226, 168, 92, turned(360, 272, -24, oval(0, 0, 44, 32, '#F9A825') + oval(-12, -6, 24, 18, '#E4572E', 'opacity=".55"') + shape('M40 -10q14-26 36-20-4 24-36 20z', '#2F9E63')))}${line('M262 200v60', '#fff', 9, 'opacity=".5"')}`,
);
/**
 * Rice, meat and greens fill three parts of the tray from left to right. The front of the box is
 * painted after them and covers their lower edges, which makes them look as if they lay inside.
 */
const dinner = onGround(
  '#EAF3FB',
  '#C9E0F4',
  `${shape('M176 230l34-104h300l34 104z', '#E7D3B5')}${shape('M204 216l24-76h264l24 76z', '#F6E7CF')}${shape('M160 228h400l-26 140H186z', '#C9A06B')}
   ${shape('M186 240h348l-8 46H194z', '#8A5A2B')}${times(22, (i) => dot(206 + ((i * 43) % 108), 246 + ((i * 17) % 24), 11, i % 4 ? '#F3D08E' : '#C98A3C'))}
   ${times(3, (i) => oval(344 + i * 30, 254, 22, 15, i % 2 ? '#8F3B1B' : '#A94A24'))}${times(10, (i) => turned(442 + ((i * 29) % 70), 250 + ((i * 13) % 18), i * 50, oval(0, 0, 18, 8, i % 3 ? '#2F9E63' : '#53B97C')))}
   ${shape('M172 282h376l-14 86H186z', '#D9B27C')}${box(318, 306, 84, 34, '#FFF8EC', 8)}${line('M338 323h44', '#028A49', 7)}`,
);

/**
 * The basket is painted over the lower ends of the vegetables. Its upright strands lean inwards
 * like its sides: the sideways step 9 - i * 2.6 goes from 9 at the left to about -9 at the right.
 */
const basket = onGround(
  '#E9F7EE',
  '#C9EBD6',
  `${times(6, (i) => shape(`M${236 + i * 44} 260q-26-70 8-104 34 34 20 104z`, i % 2 ? '#2F9E63' : '#53B97C'))}
   ${dot(250, 240, 40, '#E4572E')}${dot(330, 222, 38, '#DE3B26')}${dot(468, 238, 42, '#F97316')}
   ${shape('M372 250c-6-70 20-104 34-104s40 34 34 104z', '#6816BB')}${shape('M396 150h20l4-18h-28z', '#2F9E63')}
   ${shape('M180 252h360l-36 124H216z', '#C98B4B')}${box(166, 238, 388, 28, '#A76F35', 12)}
   ${times(8, (i) => line(`M${216 + i * 41} 280l${9 - i * 2.6} 84`, '#A76F35', 7))}${line('M204 316h312', '#A76F35', 7)}`,
);
/**
 * Ten petals at steps of 36 degrees make a full circle. They are drawn 28 above the point that
 * they turn about, 358,283, and the brown middle comes last to cover their inner ends.
 */
const oil = onGround(
  '#FFF8DC',
  '#FBE8A0',
  `${box(322, 50, 60, 38, '#DE3B26', 8)}${shape('M326 84h52v18q76 14 76 84v162q0 24-24 24H286q-24 0-24-24V186q0-60 64-84z', '#F9C22E')}
   ${shape('M398 128q34 12 34 52v40h-26v-36q0-14-16-18z', '#FFF8DC')}${shape('M262 300h192v48q0 24-24 24H286q-24 0-24-24z', '#E8A917')}
   ${label(276, 232, 164, 102, times(10, (i) => turned(358, 283, i * 36, oval(0, -28, 9, 15, '#F59E0B'))) + dot(358, 283, 17, '#6B3517'))}${line('M284 206q0 -44 26 -62', '#fff', 10, 'opacity=".6"')}`,
);
/**
 * The grains fill three columns with i % 3 and six rows with the whole part of i / 3: i = 7 is
 * column 1, row 2, at 0,-8. The leaves come later, so they wrap the foot of the cob.
 */
const cob = (x, y, scale) =>
  at(
    x,
    y,
    `${oval(0, 0, 27, 62, '#F4B740')}${times(18, (i) => dot(-14 + (i % 3) * 14, -42 + Math.floor(i / 3) * 17, 6, '#FFD875'))}
     ${shape('M-6 70q-52-30-40-96 34 30 40 96z', '#2F9E63')}${shape('M6 70q52-30 40-96-34 30-40 96z', '#53B97C')}`,
    scale,
  );
const flour = onGround(
  '#F4F1E6',
  '#E5DCC0',
  `${shape('M256 116h190l16 252H240z', '#fff')}${shape('M446 116l16 252h-40l-6-252z', '#E7E9EC')}${box(250, 92, 202, 36, '#028A49', 6)}
   ${shape('M247 240h208l8 128H240z', '#028A49')}${cob(350, 222, 1.1)}${cob(514, 322, 0.75)}`,
);
/**
 * y is not the middle of the egg: it reaches from 40 above to 36 below.
 */
const egg = (x, y, fill) =>
  shape(`M${x} ${y - 40}c20 0 30 28 30 46s-12 30-30 30-30-12-30-30 10-46 30-46z`, fill) +
  oval(x - 10, y - 10, 6, 11, '#fff', 'opacity=".45"');
/**
 * The row behind comes first, then the row in front, then the edge of the tray. Both rows use the
 * same three colours, but shifted, so eggs with the same i differ. Six curves of 65.4 make the
 * edge 392.4 wide, and the five ribs start where two curves meet, at 229 + i * 65.4.
 */
const eggs = onGround(
  '#FBF0E6',
  '#F3D8BE',
  `${shape('M196 214h328l22 70H174z', '#8796A5')}
   ${times(6, (i) => egg(230 + i * 52, 216, ['#E8B28A', '#F2C9A5', '#DDA075'][i % 3]))}
   ${times(6, (i) => egg(215 + i * 58, 274, ['#F2C9A5', '#DDA075', '#E8B28A'][i % 3]))}
   ${shape(`M164 286${times(6, () => 'q32.700 44 65.400 0')}l-18 84H182z`, '#A9B4BF')}${times(5, (i) => line(`M${229 + i * 65.4} 300l${4 - i * 2} 58`, '#97A4B1', 7))}`,
);

/**
 * n has to be at least 2, because n - 1 divides. width is half the spread: the strands start
 * between -width and width, and the outer ones also bend outwards.
 */
const plaits = (n, width, length, colour) =>
  times(n, (i) => {
    // Runs from -1 at the left to 1 at the right; with nine strands, i = 4 gives 0 and hangs
    // straight.
    const side = (i / (n - 1)) * 2 - 1;
    return line(
      `M${side * width} -26q${side * 12} ${length / 2} ${side * 5} ${length}`,
      colour,
      11,
    );
  });
const crown = shape('M-42 6c-8-50 16-64 42-64s50 14 42 64l-10-26h-64z', INK);
/**
 * Nine plaits are painted before the person and hang behind, and two bundles of three come after
 * and fall in front. The bundles end at 120 (-26 + 146), so the beads at 122 sit on their tips.
 */
const braids = onGround(
  '#FBEAF6',
  '#F4CDE6',
  at(
    360,
    150,
    `${plaits(9, 46, 150, INK)}${person(SKIN[1], '#9D174D', crown)}
     ${times(2, (i) => at(i ? 46 : -46, 0, plaits(3, 9, 146, INK) + times(3, (k) => dot(-12 + k * 12, 122, 7, ['#F4B740', '#E879A6', '#fff'][k]))))}`,
    1.6,
  ),
);
/**
 * Fifteen teeth at steps of 11 reach from -80 to 80, which leaves 4 at both ends of the 168 wide
 * back.
 */
const comb = (x, y, degrees, fill) =>
  turned(
    x,
    y,
    degrees,
    box(-84, -18, 168, 24, fill, 8) + times(15, (i) => box(-80 + i * 11, 0, 6, 36, fill, 3)),
  );
const treatment = onGround(
  '#F3ECFB',
  '#DDCBF4',
  `${box(292, 82, 46, 30, INK, 6)}${line('M315 84V62h-40', INK, 12)}${box(252, 108, 126, 262, '#8E5BC0', 24)}${label(268, 196, 94, 108, shape('M315 214c34 40 34 72 0 72s-34-32 0-72z', '#E879A6'))}
   ${box(396, 262, 130, 108, '#F9BFD0', 20)}${box(390, 232, 142, 42, '#9D174D', 12)}${oval(461, 322, 34, 22, '#fff', 'opacity=".8"')}${comb(452, 178, -18, '#F4B740')}`,
);
/**
 * y is the ground on which the bottle stands, since the drawing reaches up from 0 to -190. A
 * larger scale therefore makes it taller without sinking it.
 */
const polish = (x, y, fill, scale = 1) =>
  at(
    x,
    y,
    box(-17, -190, 34, 104, INK, 9) +
      box(-12, -90, 24, 16, '#C9CED6') +
      box(-46, -78, 92, 78, fill, 20) +
      box(-32, -64, 12, 42, '#fff', 6, 'opacity=".5"'),
    scale,
  );
/**
 * The middle bottle is larger, stands 6 lower and is painted last, so it looks nearer than the
 * other two.
 */
const manicure = onGround(
  '#FDECF2',
  '#F9CBDB',
  polish(246, 368, '#F97316', 1) +
    polish(474, 368, '#6816BB', 1) +
    polish(360, 374, '#DE2B5B', 1.36),
);

/**
 * The seven teeth reach from -29 to 30, about as wide as the top of the metal head, and overlap it
 * by 2 so that no gap shows.
 */
const clippers = (x, y, degrees) =>
  turned(
    x,
    y,
    degrees,
    box(-25, -54, 50, 136, INK, 20) +
      shape('M-25 -46h50l6-26h-62z', '#AAB8C7') +
      times(7, (i) => box(-29 + i * 9, -84, 5, 14, '#AAB8C7', 2)) +
      box(-7, -16, 14, 36, '#E4572E', 7),
  );
/**
 * The beard comes after the person, or the face would cover it; both share one group and so grow
 * together by 1.5.
 */
const haircut = onGround(
  '#E5F0FB',
  '#BFDAF3',
  at(360, 178, person(SKIN[1], '#1D4ED8', fade) + beard, 1.5) + clippers(520, 250, 24),
);
/**
 * The order makes the hair: a dark disc reaches up to -52, and the face painted over it starts at
 * -33, which leaves a cap of 19 above the forehead. Drawn round the head, so that a caller can
 * scale it with the head in place.
 */
const child = `${shape('M-54 132c0-44 22-64 54-64s54 20 54 64z', '#F4B740')}${box(-10, 40, 20, 34, SKIN[0], 9)}
  ${dot(-40, 6, 10, SKIN[0])}${dot(40, 6, 10, SKIN[0])}${dot(0, -8, 44, INK)}${oval(0, 8, 39, 41, SKIN[0])}
  ${dot(-14, 8, 4.6, INK)}${dot(14, 8, 4.6, INK)}${line('M-11 26q11 10 22 0', '#fff', 4.5)}`;
const childCut = onGround(
  '#FFF4DC',
  '#FBE0A2',
  at(360, 178, child, 1.5) + comb(512, 196, -64, '#1D4ED8'),
);
/**
 * The line makes three quarters of a small circle at the left end, which makes the towel look
 * rolled. The round end has radius 29, half of the height of 58.
 */
const towel = (y, fill) =>
  box(218, y, 284, 58, fill, 29) +
  dot(248, y + 29, 29, fill) +
  line(`M250 ${y + 29}m-14 0a14 14 0 1 1 14 14`, INK, 4, 'opacity=".25"') +
  line(`M330 ${y + 8}v42`, '#fff', 7, 'opacity=".6"');
/**
 * The towels lie at 312 and 252; with a height of 58, the upper one ends 2 above the lower. The
 * petals have their foot at 0,0 and open like a fan from -72 to 72 degrees.
 */
const massage = onGround(
  '#E6F5F1',
  '#BFE5DA',
  `${towel(312, '#3E9C88')}${towel(252, '#F4F1EA')}${oval(360, 234, 74, 22, '#4B5B72')}${oval(360, 200, 56, 19, '#6B7C93')}${oval(360, 172, 38, 15, '#8796AB')}
   ${at(
     360,
     160,
     times(5, (i) =>
       turned(0, -8, -72 + i * 36, oval(0, -24, 11, 24, i % 2 ? '#F9BFD0' : '#F9D3DF')),
     ),
   )}${bottle(520, 370, '#C98B4B', 96)}`,
);

/**
 * x is the middle and y the top. The trim starts 24 from the left edge and ends 46 from the right.
 */
const folded = (x, y, w, fill, trim) =>
  box(x - w / 2, y, w, 46, fill, 18) +
  line(`M${x - w / 2 + 24} ${y + 23}h${w - 70}`, trim, 6, 'opacity=".7"');
/**
 * The first colour is at the bottom, and each next piece lies 48 higher and is 8 narrower. Odd
 * ones are shifted by 8 so that the pile looks laid by hand. The white piece, i = 1, gets a blue
 * trim, since a white one would not show.
 */
const cleanClothes = onGround(
  '#E6F6EF',
  '#BFE7D3',
  `${['#3B82F6', '#fff', '#F4B740', '#E4572E', '#2F9E63'].map((fill, i) => folded(360 + (i % 2) * 8, 324 - i * 48, 272 - i * 8, fill, i === 1 ? '#BFD3E6' : '#fff')).join('')}`,
);
/**
 * The layers are 72 high but only 70 apart, so they overlap by 2 and no ground shows between them.
 * The stitches follow the same step of 70.
 */
const duvet = onGround(
  '#EDF0FD',
  '#CCD5F8',
  `${times(3, (i) => box(196, 304 - i * 70, 328, 72, ['#6C83DE', '#8FA2EA', '#B4C2F4'][i], 36))}
   ${times(3, (i) => times(4, (k) => line(`M${252 + k * 72} ${316 - i * 70}q10 24 0 48`, '#fff', 5, 'opacity=".5"')))}
   ${box(246, 112, 228, 56, '#fff', 26)}${line('M274 140h170', '#DCE3FA', 6)}`,
);
/**
 * The trousers start at 240 and the jacket hangs to 298, so the jacket has to come later to cover
 * the waist. Shirt, tie and lapels follow from back to front. At a scale of 0.84 the lowest point,
 * 392, ends near 373 in the scene.
 */
const suit = onGround(
  '#EAEEF3',
  '#CAD4E0',
  at(
    360,
    44,
    `${line('M0 36V22q0 -18 18 -18', '#8A5A36', 10)}${line('M-92 80L0 36l92 44', '#8A5A36', 13)}
     ${shape('M-66 240H66l10 152H14L0 290l-14 102h-62z', '#16263D')}
     ${shape('M-42 56l-72 32-24 150 42 10 8-60 2 110H86l2-110 8 60 42-10-24-150-72-32z', '#27406B')}
     ${shape('M-42 56h84L0 186z', '#fff')}${shape('M-10 68h20l-4 18 10 64L0 172l-16-22 10-64z', '#DE3B26')}
     ${shape('M-42 56L0 186l-38-34 8-16-28-8z', '#1B2F52')}${shape('M42 56L0 186l38-34-8-16 28-8z', '#1B2F52')}
     ${dot(0, 214, 6, '#F4B740')}${dot(0, 248, 6, '#F4B740')}${box(40, 174, 34, 7, '#fff', 2)}`,
    0.84,
  ),
);
/**
 * The border is the larger box showing round a smaller one, 18 wide on each side. The dots lie in
 * its middle, at 9 from the top and 9 from the bottom (232 - 9 = 223). Six petals at 60 degrees
 * make a full flower.
 */
const cloth = (x, y, fill, edge, spot) =>
  at(
    x,
    y,
    box(-84, 0, 168, 232, edge, 8) +
      box(-66, 18, 132, 196, fill, 4) +
      times(12, (i) => dot(-66 + i * 12, 9, 3.5, '#fff') + dot(-66 + i * 12, 223, 3.5, '#fff')) +
      times(6, (i) =>
        turned(
          0,
          112,
          i * 60,
          shape('M0 0q-24-32 0-62 24 30 0 62z', spot) + dot(0, -36, 6, '#fff'),
        ),
      ) +
      dot(0, 112, 13, edge),
  );
/**
 * Both cloths are 168 wide, so they reach from 192 to 360 and from 362 to 530 and do not touch.
 */
const kanga = onGround(
  '#FFF1E4',
  '#FBD6B4',
  `${line('M164 92h392', '#8A5A36', 14)}${cloth(276, 98, '#F4B740', '#C2410C', '#9D174D')}${cloth(446, 98, '#1D7F8C', '#16263D', '#F97316')}`,
);
const dress = onGround('#F0ECFE', '#DCCFFB', at(360, 96, gown('#1D4ED8', '#F4B740'), 1.45));
const sneaker = (x, y) =>
  at(
    x,
    y,
    `${shape('M0 60V0q34 22 66 4l74 46q60 8 64 42v8H0z', '#DE3B26')}${box(-6, 92, 216, 24, '#fff', 12)}${shape('M150 64q50 6 54 30h-66z', '#fff')}
     ${times(3, (i) => line(`M${76 + i * 22} ${14 + i * 13}l-16 22`, '#fff', 7))}${line('M6 76h110', '#fff', 6, 'opacity=".5"')}`,
  );
/**
 * The second shoe is painted over the first and lies lower, so it looks nearer.
 */
const shoes = onGround('#FCE9E7', '#F9CFCB', `${sneaker(286, 150)}${sneaker(214, 256)}`);

/**
 * The inner group tilts the phone alone, about the middle of its top edge, where 0,0 is. The round
 * tick stands outside that group and stays upright.
 */
const phone = onGround(
  '#E9F5FE',
  '#C4E2F9',
  at(
    360,
    92,
    `<g transform="rotate(8)">${box(-78, 0, 156, 282, INK, 26)}${box(-66, 18, 132, 240, '#7CC7F2', 12)}${shape('M-66 190q50-60 90-20t42-14v90a12 12 0 0 1-12 12H-54a12 12 0 0 1-12-12z', '#2F9E63')}${dot(26, 74, 24, '#F4B740')}</g>
     ${at(-150, 150, dot(0, 0, 48, '#028A49') + line('M-20 0l14 16 26 -30', '#fff', 12))}`,
  ),
);
/**
 * The phone and the battery are each drawn round their own middle, for example 168 wide from -84
 * to 84, so turning them tilts them in place.
 */
const battery = onGround(
  '#EAF6EC',
  '#C6E8CC',
  `${turned(318, 228, -8, `${box(-84, -146, 168, 292, INK, 28)}${box(-70, -130, 140, 262, '#4B5B72', 16)}${dot(-42, -104, 15, INK)}${dot(-42, -104, 7, '#7CC7F2')}${box(-56, -68, 112, 176, '#2B3A4E', 10)}`)}
   ${turned(450, 262, 10, `${box(-22, -114, 44, 20, '#C9CED6', 5)}${box(-58, -98, 116, 196, '#2F9E63', 16)}${box(-44, -84, 88, 168, '#53B97C', 9)}${shape('M10 -58l-42 66h28l-8 50 44-68h-30z', '#fff')}`)}`,
);
/**
 * The cable is painted first so that the plug and the connector hide its ends, at 300,300 and
 * 544,172.
 */
const charger = onGround(
  '#EAF0FA',
  '#C9D9F2',
  `${line('M300 300v34q0 36 40 36h60q56 0 56 -50v-30q0 -44 44 -44t44 -44v-30', '#4B5B72', 13)}
   ${box(266, 84, 18, 50, '#AAB8C7', 4)}${box(316, 84, 18, 50, '#AAB8C7', 4)}${box(222, 126, 156, 150, '#fff', 28)}${box(272, 272, 56, 34, '#C9D3DD', 8)}
   ${shape('M310 150l-44 60h30l-8 44 46-62h-32z', '#F4B740')}${box(524, 132, 40, 52, '#fff', 9)}${box(533, 104, 22, 30, '#AAB8C7', 4)}`,
);
/**
 * side is 1 or -1; -1 mirrors the bud across its own x. With -1 at the left and 1 at the right,
 * the dark openings face each other.
 */
const bud = (x, y, side) =>
  at(
    x,
    y,
    `<g transform="scale(${side} 1)">${box(4, 0, 26, 102, '#fff', 13)}${dot(0, 4, 35, '#fff')}${oval(-24, 8, 12, 19, '#4B5B72')}${box(11, 82, 12, 14, '#C9CED6', 4)}</g>`,
  );
const earphones = onGround(
  '#F1EEFC',
  '#D5CBF5',
  `${bud(290, 104, -1)}${bud(430, 104, 1)}${box(246, 232, 228, 138, '#fff', 54)}${shape('M246 286h228v8H246z', '#D9DEE6')}${dot(360, 318, 7, '#2F9E63')}${line('M276 266q4 -14 20 -18', '#EEF1F5', 8)}`,
);

/**
 * The grey oval is the rim, and the smaller white one leaves it visible as a ring. The white drips
 * come after the rim, or it would cut through them.
 */
const paint = onGround(
  '#EAF4FB',
  '#C7E1F3',
  `${line('M238 180q122 -150 244 0', '#8796AB', 9)}${shape('M236 176h248l-16 178q-108 36-216 0z', '#DCE3EA')}${shape('M242 236h236l-8 88q-110 30-220 0z', '#028A49')}
   ${oval(360, 176, 124, 30, '#B9C5D0')}${oval(360, 176, 110, 23, '#fff')}${shape('M252 178q-4 60 14 60t12-40q8 24 20 18t4-30z', '#fff')}
   ${at(360, 284, shape('M-44 6L0 -34 44 6H30v30H-30V6z', '#fff'))}
   ${turned(468, 132, 34, `${box(-13, -98, 26, 84, '#C98B4B', 12)}${box(-36, -22, 72, 30, '#AAB8C7', 5)}${shape('M-34 8h68l-4 52q-30 12-60 0z', '#fff')}`)}`,
);
/**
 * The nails step to the right by 30 and up by 8, and turn from -30 to 4 to 38 degrees, so they
 * look dropped and not lined up.
 */
const hammer = onGround(
  '#FBEEE2',
  '#F3D3B6',
  turned(
    350,
    214,
    38,
    `${box(-17, -70, 34, 250, '#D98B3A', 15)}${box(-19, 74, 38, 108, '#DE3B26', 16)}${times(4, (i) => line(`M-9 ${98 + i * 20}h18`, '#fff', 5, 'opacity=".5"'))}
     ${shape('M-32 -128h64v66h-64z', '#5B6B80')}${box(28, -126, 52, 62, '#7C8CA1', 10)}${shape('M-30 -126q-70-8-98 52 40-22 98-4z', '#7C8CA1')}`,
  ) +
    times(3, (i) =>
      turned(
        470 + i * 30,
        338 - i * 8,
        -30 + i * 34,
        box(-4, -30, 8, 56, '#7C8CA1', 3) + box(-11, -34, 22, 8, '#5B6B80', 3),
      ),
    ),
);
/**
 * The ends of the shackle reach to 210 and the body starts at 204, so the body must come later to
 * hide them. The hole in the key is a dot in the colour of the ring behind, '#F8E2A4', and has to
 * follow when that colour changes.
 */
const padlock = onGround(
  '#FDF5DF',
  '#F8E2A4',
  `${line('M290 210v-48a70 70 0 0 1 140 0v48', '#8796AB', 30)}${box(246, 204, 228, 166, '#E2A21B', 28)}${box(246, 204, 228, 50, '#F4B740', 25)}
   ${dot(360, 286, 19, INK)}${shape('M352 292h16l7 44h-30z', INK)}
   ${turned(528, 318, 28, `${line('M0 -14v74', '#8796AB', 12)}${line('M4 36h18M4 56h14', '#8796AB', 10)}${dot(0, -34, 27, '#8796AB')}${dot(0, -38, 11, '#F8E2A4')}`)}`,
);

/**
 * The darker oval lies 5 lower and is painted first, which gives the pill its thickness.
 */
const pill = (x, y, fill = '#F9A825') =>
  oval(x, y + 5, 21, 13, '#D97E12') + oval(x, y, 21, 13, fill);
/**
 * Eight wedges at 45 degrees make the slice of fruit. They start 5 from the middle and end inside
 * the pale disc of 37, so that pale lines and a rim stay between them.
 */
const vitamins = onGround(
  '#FFF2E0',
  '#FCD5A2',
  `${box(264, 84, 148, 56, '#fff', 12)}${times(9, (i) => line(`M${278 + i * 15} 96v32`, '#DCE3EA', 4))}${box(248, 136, 180, 234, '#F97316', 30)}
   ${label(248, 194, 180, 118, dot(338, 253, 44, '#F97316') + dot(338, 253, 37, '#FFE0B5') + times(8, (i) => turned(338, 253, i * 45, shape('M0 -5l-10-24q10-7 20 0z', '#F9A825'))))}
   ${pill(478, 354)}${pill(520, 360)}${pill(498, 336)}`,
);
/**
 * The two bars of the cross have the same middle as the white disc, 360,262; moving one means
 * moving all three.
 */
const firstAid = onGround(
  '#E5F6ED',
  '#B9E5CC',
  `${line('M300 158v-26q0 -22 22 -22h76q22 0 22 22v26', '#016946', 17)}${box(184, 154, 352, 216, '#028A49', 30)}${box(184, 236, 352, 10, '#016946')}
   ${dot(360, 262, 74, '#fff')}${box(344, 212, 32, 100, '#028A49', 6)}${box(310, 246, 100, 32, '#028A49', 6)}${box(226, 226, 34, 32, '#C9D3DD', 6)}${box(460, 226, 34, 32, '#C9D3DD', 6)}`,
);
/**
 * The rays start at 56 and the sun has a radius of 42, which keeps a gap between them. The sun
 * comes before the tube and so stays behind it.
 */
const sunscreen = onGround(
  '#E4F5FB',
  '#B7E3F2',
  `${times(10, (i) => turned(482, 130, i * 36, line('M0 -56v-20', '#F9B233', 10)))}${dot(482, 130, 42, '#F9B233')}
   ${shape('M250 70h176l-22 232H272z', '#F97316')}${box(244, 56, 188, 26, '#E4572E', 6)}${shape('M256 132h164l-10 104H266z', '#fff')}
   ${dot(338, 176, 22, '#F9B233')}${line('M284 216q14 -12 27 0t27 0 27 0 27 0', '#38B2C9', 8)}${box(274, 298, 128, 74, '#fff', 14)}${times(7, (i) => line(`M${290 + i * 16} 314v42`, '#DCE3EA', 4))}`,
);
/**
 * The six holes stand in three columns and two rows: i = 4 is column 1, row 1, at 0,9.
 */
const strip = (x, y, degrees, fill) =>
  turned(
    x,
    y,
    degrees,
    box(-84, -26, 168, 52, fill, 26) +
      box(-28, -26, 56, 52, '#fff', 4, 'opacity=".45"') +
      times(6, (i) =>
        dot(-14 + (i % 3) * 14, -9 + Math.floor(i / 3) * 18, 3.5, INK, 'opacity=".35"'),
      ),
  );
const plasters = onGround(
  '#FCEFE8',
  '#F6D2BF',
  `${box(214, 116, 206, 254, '#fff', 14)}${box(214, 116, 206, 70, '#E4572E', 14)}${strip(317, 268, -32, '#D99A6C')}${strip(470, 236, 68, '#B5754A')}${strip(484, 344, -10, '#D99A6C')}`,
);

/**
 * The lower icing has six curves of 51, together 306 over a 304 wide layer. A radius of 25 is too
 * small for a width of 51, and SVG then enlarges it to a half circle. The candles take colours 1,
 * 3 and 5, so goods needs at least six entries.
 */
const cake = onGround(
  '#FEF6E8',
  '#FBDFB4',
  `${oval(360, 356, 196, 26, '#fff')}
   ${box(208, 246, 304, 106, '#F9BFD0', 16)}${box(256, 158, 208, 100, '#F9D3DF', 16)}
   ${times(6, (i) => shape(`M${208 + i * 51} 250h51v22a25 25 0 0 1-51 0z`, '#fff'))}${times(4, (i) => shape(`M${256 + i * 52} 162h52v18a26 26 0 0 1-52 0z`, '#fff'))}
   ${times(3, (i) => box(302 + i * 50, 104, 14, 52, goods[i * 2 + 1], 4) + shape(`M${309 + i * 50} 74q16 20 0 30-16-10 0-30z`, '#F97316'))}
   ${times(8, (i) => dot(232 + i * 37, 322, 8, goods[i % 6]))}`,
);
/**
 * The beans lie beside the bag within 96 by 36 units: i = 3 lands at 489,357.
 */
const coffee = onGround(
  '#F4EBE1',
  '#E3CDB5',
  `${shape('M246 130h168l18 232H228z', '#8A4B22')}${box(242, 104, 176, 34, '#6B3517', 6)}${box(258, 196, 144, 96, '#FBF3E8', 10)}
   ${at(330, 244, `${oval(0, 0, 30, 22, '#6B3517')}${line('M-24 6q24 -16 48 -10', '#FBF3E8', 5)}`)}
   ${times(9, (i) => at(456 + ((i * 43) % 96), 336 + ((i * 19) % 36), `${oval(0, 0, 16, 11, '#6B3517')}${line('M-11 2q11 -7 22 -4', '#C98B4B', 3)}`))}`,
);
/**
 * One path draws three open curves, each begun by its own M, so they share one colour and opacity.
 */
const rose = (x, y, fill) =>
  at(
    x,
    y,
    dot(0, 0, 35, fill) +
      line(
        'M-25 6q4 24 28 22 26 -4 24 -28M-16 -16q20 -16 34 4 6 20 -12 26 -20 2 -18 -16 4 -10 14 -6',
        '#7A0F22',
        5,
        'opacity=".55"',
      ),
  );
/**
 * The rows hold 3, 4 and 5 roses, and taking off row / 2 keeps them centred on 360: the first has
 * 306, 360 and 414, the second starts at 279. With (i + row) % 2, neighbours in a row differ in
 * colour. Leaves and paper come before the roses, the ribbon after them.
 */
const roses = onGround(
  '#FDECEE',
  '#F9C9CF',
  `${times(9, (i) => turned(360, 210, -84 + i * 21, shape('M0 -96q-24-32 0-68 24 36 0 68z', i % 2 ? '#2F9E63' : '#1F7A48')))}
   ${shape('M232 186h256L384 372h-48z', '#FBE3C8')}${shape('M488 186L384 372h-24l40-186z', '#EFCBA0')}
   ${times(3, (row) => times(3 + row, (i) => rose(360 + (i - 1 - row / 2) * 54, 96 + row * 46, (i + row) % 2 ? '#C81E3A' : '#DE2B45')))}
   ${shape('M360 306q-58-36-62 2t62-2q58-36 62 2t-62-2z', '#DE2B45')}${line('M356 308l-26 52M364 308l26 52', '#DE2B45', 10)}${dot(360, 306, 12, '#C81E3A')}`,
);

/**
 * The keys become the file names, so 'cane-juice' is written as cane-juice.webp. pilau is not
 * listed because it is saved in another way below.
 */
const scenes = {
  basket,
  battery,
  beans,
  braids,
  bread,
  cake,
  'cane-juice': caneJuice,
  charger,
  'child-cut': childCut,
  'clean-clothes': cleanClothes,
  coffee,
  dinner,
  dress,
  duvet,
  earphones,
  eggs,
  'first-aid': firstAid,
  flour,
  fruit,
  haircut,
  hammer,
  juice,
  kanga,
  mandazi,
  manicure,
  massage,
  mutura,
  oil,
  padlock,
  paint,
  phone,
  pickle,
  plasters,
  roses,
  sauce,
  shoes,
  suit,
  sunscreen,
  treatment,
  ugali,
  vitamins,
};
const folder = fileURLToPath(new URL('../local-server/pictures/', import.meta.url));
/** Only the middle, in the shape of the frames in which shops show their goods. */
const middle = (scene) => [550, 440, at(-85, 0, scene)];
// Of the 720 wide scene, x from 85 to 635 remains, so what matters in a drawing has to stay
// between them. pilau goes through asPhoto and is added after the others under its own name.
await savePictures(folder, {
  ...Object.fromEntries(
    Object.entries(scenes).map(([name, scene]) => [`${name}.webp`, [...middle(scene), 640]]),
  ),
  'pilau.webp': asPhoto(...middle(pilau), 1080),
});
