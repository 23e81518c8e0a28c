/*
 * Defines what the hub views have in common: their chips and headings, the filters for clips, and
 * the props that each view receives. The types are derived from the constant tables, so a new
 * entry in `VIEWS` or `FILTERS` extends the matching type by itself. The chosen filters live in
 * `Selection`, outside the views, which read them from their props and report changes through
 * `onChoose`.
 */
import type { Clip } from '@/member-frame/data/clips';
import { burnsCode, POST_LINK_HINT } from '@/screens/studio/ownCode';
import type { Navigate } from '@/utils/routes';
import type { HubData } from './useHub';

/** In the order of their chips. */
export const VIEWS = [
  {
    key: 'Studio',
    label: 'Studio',
    title: 'Creator studio',
    line: `Record how you test, publish it, and get paid for the people who join because of it. ${POST_LINK_HINT}`,
  },
  {
    key: 'Record',
    label: 'Record a clip',
    title: 'Record a clip',
    line: burnsCode
      ? 'Screen capture with a face bubble, then a trim and a caption. The code goes in automatically -- you never type it.'
      : 'Screen capture with a face bubble, then a caption.',
  },
  {
    key: 'Challenges',
    label: 'Challenges',
    title: 'Daily challenges',
    line: 'Each topic pays differently because each one is worth a different amount to us. Pick the one you can actually make well today.',
  },
  {
    key: 'Contest',
    label: 'Contest',
    title: 'Creator contest',
    line: 'Contests run on taskers brought in, not views. A thousand passive views is worth less than ten people who finish a paid task.',
  },
  {
    key: 'Rewards',
    label: 'Rewards',
    title: 'Rewards',
    line: 'What your referral code has earned this month, split into the coins that pay for attention and the cash that pays when someone you brought actually spends or works.',
  },
  {
    key: 'Clips',
    label: 'My clips',
    title: 'My clips',
    line: 'Per-clip taskers, views and likes, plus what each one has paid. Drafts stay private until you publish them.',
  },
  {
    key: 'Tiers',
    label: 'Tier ladder',
    title: 'Tier ladder',
    line: 'Tiers are earned by taskers brought in, not by follower count. Each one raises what a converted tasker is worth to you.',
  },
  {
    key: 'Feed',
    label: 'Creator feed',
    title: 'Creator feed',
    line: 'Published clips from every creator, newest first. Watch how other people explain the same thing before you record your own.',
  },
] as const;

/**
 * The union of the keys above, so a misspelt view name fails to compile.
 */
export type View = (typeof VIEWS)[number]['key'];

/** The states in each filter. A clip in any other state is in none of them. */
const FILTERS = {
  published: { label: 'Published', states: ['published'] },
  review: { label: 'In review', states: ['in_review', 'submitted'] },
  draft: { label: 'Draft', states: ['draft'] },
} as const;

type ClipFilter = keyof typeof FILTERS;

/**
 * Keeps the order of `FILTERS`. The cast is needed because `Object.entries` types its keys as
 * plain strings.
 */
export const CLIP_FILTERS = Object.entries(FILTERS).map(([key, { label }]) => ({
  key: key as ClipFilter,
  label,
}));

/**
 * Returns a new array in the original order. A clip that is `submitted` counts as in review, just
 * like one that is `in_review`. The states are widened to strings because `includes` would
 * otherwise accept only the literals of the table.
 */
export const clipsIn = (clips: readonly Clip[], filter: ClipFilter): Clip[] =>
  clips.filter(({ state }) => (FILTERS[filter].states as readonly string[]).includes(state));

export type FeedFilter = 'newest' | 'top' | 'following';

/** What the member has chosen in the views. It stays when they open another view. */
export interface Selection {
  /**
   * Independent of `feed`: the member's own clips and the feed are filtered separately.
   */
  clips: ClipFilter;
  feed: FeedFilter;
}

/** The props of each view. */
export interface ViewProps {
  hub: HubData;
  selection: Selection;
  /**
   * Takes only what changes, for example `{ feed: 'top' }`, so a view needn't know the other
   * choice.
   */
  onChoose: (changes: Partial<Selection>) => void;
  /**
   * Switches to another view within the hub, whereas `onNavigate` takes a route of the app.
   */
  onShow: (view: View) => void;
  onNavigate: Navigate;
}

/** From this width, the views have two columns. */
export const WIDE = 820;
