/*
 * Holds the names and introductions of the views, and the contract between them and the screen
 * around them. The keys in the list define the `View` type, and a view passes such a key back to
 * switch to another one.
 */
import type { Navigate } from '@/utils/routes';
import type { Payment } from './PaySheet';
import type { HubData } from './useHub';

/** In the order of their chips. */
export const VIEWS = [
  {
    key: 'Overview',
    label: 'Overview',
    title: 'Compete',
    line: 'Compete against other people for a share of a real prize pool. Same questions, same order, same clock — the only variable is what you know.',
  },
  {
    key: 'Pools',
    label: 'Pools',
    title: 'Squad pools',
    line: 'Five to fifty taskers per pool. Each pool carries a single prize, and the top three take 50, 30 and 20 percent of it.',
  },
  {
    key: 'Duel',
    label: 'Duel',
    title: '1v1 duel',
    line: 'One opponent, ten questions, winner takes both stakes minus the platform cut. Matched on level and recent accuracy, not on wallet size.',
  },
  {
    key: 'Tournament',
    label: 'Tournament',
    title: 'Tournament',
    line: 'One entry buys a weekend. Four rounds, everyone answering the same set in the same window — you advance on score, not on the draw.',
  },
  {
    key: 'Friends',
    label: 'Leaderboard',
    title: 'Leaderboards',
    line: 'Weekly boards reset Monday at 00:00 your local time. Score is correct answers across paid rounds only — practice tests do not count.',
  },
] as const;

/**
 * Follows from the list through `as const`, so a new entry extends the type by itself. It is made
 * of keys and not labels: the view labelled "Leaderboard" is "Friends" here.
 */
export type View = (typeof VIEWS)[number]['key'];

/** The props of each view. */
export interface ViewProps {
  /**
   * One set of loads for the views, so switching needs no separate `useHub` call in each.
   */
  hub: HubData;
  onShow: (view: View) => void;
  /** Shows what something costs. The member pays only after agreeing. */
  onPay: (payment: Payment) => void;
  onNavigate: Navigate;
}
