import { records, type Wire } from '@/utils/json';

/**
 * A failure that a test asks for. It applies to the next `times` calls of `path`, or to all of
 * them.
 */
export interface Fault {
  path: string;
  times?: number;
  delayMs?: number;
  status?: number;
  body?: unknown;
  result?: unknown;
  /**
   * `true` closes the connection before the server does anything. "answer" closes it instead of
   * sending the first reply; a browser usually repeats the call automatically, and then gets the
   * reply. "answers" drops the replies to repeated calls too.
   */
  drop?: boolean | 'answer' | 'answers';
}

/** "*" doesn't match these paths, so that tests can still sign in and load the app's files. */
const SPARED_PATHS = [
  '/api/mobile/auth/login',
  '/web/session/',
  '/api/profile/completeness',
  '/_expo/',
  '/assets/',
];

export class Faults {
  private faults: Fault[] = [];
  private readonly usedFaults = new Set<Fault>();
  /** The faults of calls whose reply was dropped, by idempotency key. */
  private readonly droppedCalls = new Map<string, Fault>();

  /** The paths of the faults that no call has met yet. */
  get unmet(): string[] {
    return this.faults.filter((fault) => !this.usedFaults.has(fault)).map(({ path }) => path);
  }

  /** Replaces all faults. Calls whose reply was dropped before can now be repeated. */
  replace(value: unknown): void {
    this.droppedCalls.clear();
    this.faults = records(value).filter(
      (fault): fault is Fault & Wire => typeof fault.path === 'string',
    );
  }

  /**
   * Returns the fault for this call, and counts it as used. Replies to calls without an idempotency
   * key are never dropped.
   */
  take(path: string, callId?: string): Fault | undefined {
    const earlierFault = callId && this.droppedCalls.get(callId);
    if (earlierFault) return earlierFault.drop === 'answers' ? earlierFault : undefined;
    const fault = this.faults.find((one) => one.times !== 0 && covers(one.path, path));
    const isReplyDropped = typeof fault?.drop === 'string';
    if (isReplyDropped && !callId) return undefined;
    if (fault?.times !== undefined) fault.times -= 1;
    if (fault) this.usedFaults.add(fault);
    if (isReplyDropped && callId) this.droppedCalls.set(callId, fault);
    return fault;
  }
}

function covers(pattern: string, path: string): boolean {
  if (pattern === '*') return !SPARED_PATHS.some((start) => path.startsWith(start));
  if (!pattern.includes('*')) return pattern === path;
  const parts = pattern.split('*').map((part) => part.replace(/[.+?^${}()|[\]\\]/g, '\\$&'));
  return new RegExp(`^${parts.join('.*')}$`).test(path);
}
