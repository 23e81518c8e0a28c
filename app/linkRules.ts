import { decode, parseLink } from '@/utils/link';
import type { RouteKey, RouteParams } from '@/utils/routes';

interface LinkTarget {
  key: RouteKey;
  params?: RouteParams;
  /** The agent whose link this is. */
  agent?: string;
}

interface Rule {
  /** How the path begins. What follows, up to the next "/", is passed to `targetOf`. */
  start: string;
  /** How many characters must follow. 1 by default. */
  minLength?: number;
  targetOf: (segment: string) => LinkTarget | undefined;
}

const RULES: readonly Rule[] = [
  { start: 'spill/', targetOf: (token) => ({ key: 'spills-send', params: { token } }) },
  { start: 'dare/', targetOf: (token) => ({ key: 'dare-respond', params: { token } }) },
  {
    start: 'squad/join/',
    targetOf: (code) => ({ key: 'squad-pool-invite', params: { code } }),
  },
  {
    start: 'friend-quiz/',
    minLength: 2,
    targetOf: (token) => ({ key: 'friend-quiz-play', params: { token } }),
  },
  { start: 'poll/', targetOf: pollTarget },
  {
    start: 'r/',
    targetOf: (agent) =>
      agent ? { key: 'explore', params: { utm_agent: agent }, agent } : undefined,
  },
  { start: 'gift/', targetOf: (token) => ({ key: 'viral-landing', params: { token } }) },
  { start: 'quiz-detail/', targetOf: quizTarget },
  { start: 'merchant/', targetOf: shopTarget },
];

/** Returns the screen that a link opens. `undefined` if the app doesn't know the link. */
export function linkTarget(url: string): LinkTarget | undefined {
  const { path } = parseLink(url);
  const event = leadingNumber(segmentAfter('community/event/', path));
  if (event) return { key: 'community-event', params: { id: event } };
  const rule = RULES.find(
    ({ start, minLength = 1 }) => path.startsWith(start) && path.length >= start.length + minLength,
  );
  if (rule) return rule.targetOf(segmentAfter(rule.start, path));
  if (/employer[-/]register/.test(path)) return { key: 'employer-register' };
  if (path === 'play') return { key: 'explore' };
  return path === 'gift' || path === 'gifts' ? { key: 'gifts-hub' } : undefined;
}

function pollTarget(segment: string): LinkTarget {
  return { key: 'polls', params: { pollId: leadingNumber(segment) } };
}

function shopTarget(segment: string): LinkTarget | undefined {
  const merchantId = leadingNumber(segment);
  return merchantId ? { key: 'community-merchant', params: { merchantId } } : undefined;
}

/** The quiz page loads the missing values. */
function quizTarget(segment: string): LinkTarget | undefined {
  const id = leadingNumber(segment);
  if (!id) return undefined;
  const config = {
    id,
    questions: 10,
    time_limit: '2:30',
    players: 0,
    name: '',
    category: '',
    difficulty: '',
  };
  return { key: 'quiz-detail', params: { configId: id, config } };
}

function segmentAfter(start: string, path: string): string {
  if (!path.startsWith(start)) return '';
  return decode(path.slice(start.length).split('/')[0] ?? '');
}

/**
 * Returns the number at the start of the text, or 0 if there is none or it is too large for an id.
 */
function leadingNumber(text: string): number {
  const parsed = Number.parseInt(text, 10);
  return Number.isSafeInteger(parsed) ? parsed : 0;
}
