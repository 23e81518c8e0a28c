/*
 * Draws a named icon as a single stroked SVG path. PATHS maps names to path data, and its keys
 * form IconName, so a new entry there is enough to make a name valid for callers. CIRCLE and
 * square are pieces of path text that several entries join with their own.
 */
import { Path, Svg } from '@/platform/Svg';

/**
 * Two half arcs of radius 9 run from (12, 3) to (12, 21) and back, so the centre is (12, 12). It
 * closes with z, and text joined after it must start with its own M.
 */
const CIRCLE = 'M12 3a9 9 0 1 0 0 18 9 9 0 0 0 0-18z';
/**
 * x and y give the top left corner of a 6 x 6 square with corners of radius 1. All steps after the
 * M are relative, so square(14, 4) covers 14 to 20 across and 4 to 10 down.
 */
const square = (x: number, y: number) =>
  `M${x + 1} ${y}h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1h-4a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1z`;

/** SVG paths in a 24 x 24 view box. */
const PATHS = {
  home: 'M3 11l9-8 9 8M5 9.5V21h14V9.5',
  test: `${CIRCLE}M10 8.5l5.5 3.5-5.5 3.5z`,
  trophy:
    'M7 4h10v6a5 5 0 0 1-10 0zM7 5.5H4a3 3 0 0 0 3.5 4M17 5.5h3a3 3 0 0 1-3.5 4M12 15v4M8 20h8',
  users:
    'M9 11a3.5 3.5 0 1 0 0-7 3.5 3.5 0 0 0 0 7zM3 20v-1a5 5 0 0 1 5-5h2a5 5 0 0 1 5 5v1M17 14.5a5 5 0 0 1 4 4.9v.6',
  brief: 'M4 8h16v11H4zM9 8V5h6v3M4 13h16',
  video: 'M3 6.5h12v11H3zM15 11l6-3.5v9L15 13',
  wallet: 'M4 6h16v13H4zM4 10h16M15.5 14.5h.01',
  settings:
    'M12 9a3 3 0 1 0 0 6 3 3 0 0 0 0-6zM12 6a6 6 0 1 0 0 12 6 6 0 0 0 0-12zM12 3v3M12 18v3M3 12h3M18 12h3M5.6 5.6l2.2 2.2M16.2 16.2l2.2 2.2M5.6 18.4l2.2-2.2M16.2 7.8l2.2-2.2',
  search: 'M11 4a7 7 0 1 0 0 14 7 7 0 0 0 0-14zM16 16l4.5 4.5',
  bell: 'M6 17v-6a6 6 0 0 1 12 0v6l1.5 1.5h-15zM10 21h4',
  shop: 'M5 8h14l1 12H4zM9 10.5V7a3 3 0 0 1 6 0v3.5',
  globe: `${CIRCLE}M4 9h16M4 15h16M12 3c-5 5-5 13 0 18M12 3c5 5 5 13 0 18`,
  grid: square(4, 4) + square(14, 4) + square(4, 14) + square(14, 14),
  award: 'M12 3a6 6 0 1 0 0 12 6 6 0 0 0 0-12zM8.5 14L7 21l5-3 5 3-1.5-7',
  chat: 'M4 5h16v11H10l-5 4v-4H4z',
  book: 'M5 5a2 2 0 0 1 2-2h12v18H7a2 2 0 0 1-2-2zM5 19a2 2 0 0 1 2-2h12',
  menu: 'M4 7h16M4 12h16M4 17h16',
  close: 'M6 6l12 12M18 6L6 18',
  logout: 'M13 4H5v16h8M10 12h11M17 8l4 4-4 4',
  check: 'M5 12.5l4.5 4.5L19 7',
  back: 'M15 5l-7 7 7 7',
  lock: 'M6 11h12v9H6zM8.5 11V8a3.5 3.5 0 0 1 7 0v3',
  play: 'M7 5l12 7-12 7z',
  doc: 'M6 3h8l4 4v14H6zM14 3v4h4',
  chevRight: 'M9 5l7 7-7 7',
  circle: CIRCLE,
  clock: `${CIRCLE}M12 7v5l3.5 2`,
} as const;

export type IconName = keyof typeof PATHS;

interface IconProps {
  name: IconName;
  size?: number;
  color?: string;
  /** In units of the 24 x 24 view box. */
  strokeWidth?: number;
}

/**
 * The stroke scales with the icon: 2.4 units at size 20 are 2.4 * 20 / 24 = 2 points wide.
 */
export function Icon({ name, size = 20, color = 'currentColor', strokeWidth = 2.4 }: IconProps) {
  // Round caps do more than soften the ends: the last segment of "wallet" is 0.01 units long and
  // shows as a dot because of them. A name outside the table draws nothing.
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path
        d={PATHS[name] ?? ''}
        fill="none"
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
