import { records, type Wire } from '../../utils/json';

/** A failure that a test orders: for the next calls of a path, as often as it says. */
export interface Fault {
  path: string;
  times?: number;
  delayMs?: number;
  status?: number;
  body?: unknown;
  result?: unknown;
  drop?: boolean;
}

/** "*" alone spares these: a test still gets in, and the page still gets its own files. */
const SPARED = [
  ...['/api/mobile/auth/login', '/web/session/', '/api/profile/completeness'],
  ...['/_expo/', '/assets/'],
];

export class Faults {
  private faults: Fault[] = [];

  order(value: unknown): void {
    this.faults = records(value).filter(
      (fault): fault is Fault & Wire => typeof fault.path === 'string',
    );
  }

  /** The failure that this call gets, used up by it. */
  take(path: string): Fault | undefined {
    const fault = this.faults.find((known) => known.times !== 0 && covers(known.path, path));
    if (fault?.times !== undefined) fault.times -= 1;
    return fault;
  }
}

function covers(pattern: string, path: string): boolean {
  if (pattern === '*') return !SPARED.some((start) => path.startsWith(start));
  if (!pattern.includes('*')) return pattern === path;
  const parts = pattern.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`).test(path);
}
