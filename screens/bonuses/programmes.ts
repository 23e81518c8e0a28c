/*
 * Turns the loaded earn summary into what the bonus pages show: a card for each programme and a
 * list of payments. buildCards asks one function per programme for a card and drops those that
 * return undefined because their data or status is absent. listPayments reads the same summary on
 * its own and keeps what has been paid. Nothing here loads or stores data; the cards' onPress
 * handlers just navigate.
 */
import { type EarnSummary, engagementPosts } from '@/member-frame/data/earn';
import { dayAndTime } from '@/member-frame/kit/portal/texts';
import type { IconName } from '@/platform/Icon';
import { ksh } from '@/utils/currency';
import { pluralize } from '@/utils/pluralize';
import type { Navigate } from '@/utils/routes';

export interface Programme {
  key: 'chat' | 'engagement' | 'video';
  icon: IconName;
  title: string;
  reward: string;
  rule: string;
  status: 'ready' | 'review' | 'active' | 'done';
  /**
   * The share is a fraction where 1 means full, and it can exceed 1: 7 friends of 5 give 1.4.
   */
  progress?: { share: number; label: string; toGo?: string };
  /** The state, in a few words. */
  pill?: string;
  cta: string;
  isPrimary: boolean;
  onPress: () => void;
}

/** Returns the cards of the programmes that could be loaded. */
export function buildCards(summary: EarnSummary, navigate: Navigate): Programme[] {
  // The order here is the order of the cards. A programme that failed to load leaves no gap, so a
  // caller can't rely on a card's index and should use its key.
  return [
    chatCard(summary, navigate),
    engagementCard(summary, navigate),
    videoCard(summary, navigate),
  ].filter((card) => card !== undefined);
}

/**
 * Indexed by the chat status, so a new status for this bonus needs a label here to compile.
 */
const CHAT_CTA = { ready: 'Claim', active: 'Continue', done: 'View' } as const;

function chatCard({ bonus, chatStatus }: EarnSummary, navigate: Navigate): Programme | undefined {
  if (!bonus || !chatStatus) return undefined;
  const { required, friendsQualified, amountUsd, paidAt } = bonus;
  const isDone = chatStatus === 'done';
  // Zero or negative once enough friends qualify, in which case the card leaves out the "to go"
  // text.
  const left = required - friendsQualified;
  // Keeps the part before the separator, such as "Today". Without a payment date the pill must
  // read just "Paid", which is why the text is trimmed below.
  const [day = ''] = dayAndTime(paidAt).split(' · ');
  return {
    key: 'chat',
    icon: 'gift',
    title: 'Chat Bonus',
    reward: `Earn $${amountUsd}`,
    rule: `Invite ${required} friends and chat with them.`,
    status: chatStatus,
    progress: isDone
      ? undefined
      : {
          share: friendsQualified / (required || 10),
          label: `${friendsQualified} of ${required} friends`,
          toGo: left > 0 ? `${pluralize(left, 'friend')} to go` : undefined,
        },
    pill: isDone ? `Paid ${day}`.trim() : undefined,
    cta: CHAT_CTA[chatStatus],
    isPrimary: !isDone,
    onPress: () => navigate('community-chat-bonus'),
  };
}

function engagementCard(
  { earn, engagementStatus }: EarnSummary,
  navigate: Navigate,
): Programme | undefined {
  if (!earn || !engagementStatus) return undefined;
  // A cap of 0 gives a share of 0 below, as the division is skipped and can't produce NaN.
  const { done, cap } = engagementPosts(earn);
  // Claims still in review are shown beside the progress and don't change the share here.
  const reviewCount = earn.claims.filter(({ state }) => state === 'submitted').length;
  return {
    key: 'engagement',
    icon: 'chatbubbles',
    title: 'Engagement Bonus',
    reward: `Earn ${ksh(earn.engagement.perPostKes)}`,
    rule: 'Like, comment on and share a Brivano post, then send the screenshot. Paid for each post.',
    status: engagementStatus,
    progress: {
      share: cap && done / cap,
      label: `${done} of ${cap} posts this month`,
      toGo: reviewCount > 0 ? `${reviewCount} in review` : undefined,
    },
    pill: engagementStatus === 'done' ? 'Done for this month' : undefined,
    cta: 'View tasks',
    isPrimary: false,
    onPress: () => navigate('community-engagement'),
  };
}

function videoCard({ earn, videoStatus }: EarnSummary, navigate: Navigate): Programme | undefined {
  if (!earn || !videoStatus) return undefined;
  // Earnings take priority over the started text: one video with 1,500 gives "KSh 1,500 earned",
  // while a video without earnings gives "Started". A status of review overrides both in the pill.
  const earnedTotal = earn.videos.reduce((sum, { earnedKes }) => sum + earnedKes, 0);
  const progress = earn.videos.length > 0 ? 'Started' : 'Not started';
  const statusText = earnedTotal > 0 ? `${ksh(earnedTotal)} earned` : progress;
  return {
    key: 'video',
    icon: 'videocam',
    title: 'Create a video about Brivano',
    reward: 'KSh 50–100',
    rule: 'Post your Brivano video and earn more when it reaches 1,000 views.',
    status: videoStatus,
    pill: videoStatus === 'review' ? 'In review' : statusText,
    cta: 'View details',
    isPrimary: false,
    onPress: () => navigate('creator-challenge'),
  };
}

export interface Payment {
  key: string;
  label: string;
  amount: string;
  /** Undefined if the server sent no date. */
  paidAt?: string;
}

/** Returns what has been paid, according to the server. */
export function listPayments({ bonus, earn }: EarnSummary): Payment[] {
  // If the earn data didn't load, both lists are empty and a paid chat bonus is still listed.
  const { claims = [], videos = [] } = earn ?? {};
  // A list of one or none, so that the bonus can be spread into the result like the others.
  const paidBonuses = bonus?.state === 'paid' ? [bonus] : [];
  // The prefixes keep the keys unique across the kinds, since a claim and a video can both have
  // the id 1. The chat bonus needs no id, as there is at most one.
  return [
    ...paidBonuses.map(({ amountUsd, paidAt }) => ({
      key: 'chat',
      label: 'Chat Bonus',
      amount: `$${amountUsd}`,
      paidAt,
    })),
    ...claims
      .filter(({ state }) => state === 'approved')
      .map(({ id, amount, createdAt }) => ({
        key: `post ${id}`,
        label: 'Engagement Bonus',
        amount: ksh(amount),
        paidAt: createdAt,
      })),
    ...videos
      .filter(({ earnedKes }) => earnedKes > 0)
      .map(({ clipId, title, earnedKes }) => ({
        key: `video ${clipId}`,
        label: `Video: ${title}`,
        amount: ksh(earnedKes),
      })),
  ];
}
