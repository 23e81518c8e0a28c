/*
 * Maps content screens to Unnamed. ScreenParams doesn't extend this map, so a key here is a
 * RouteKey only if another map declares it too.
 */
import type { Unnamed } from './params';

export interface ContentParams {
  'community-earn': Unnamed;

  'community-chat-bonus': Unnamed;

  'community-engagement': Unnamed;

  'community-creator-submit': Unnamed;

  events: Unnamed;

  'event-detail': Unnamed;

  'event-leaderboard': Unnamed;

  'flash-challenge': Unnamed;

  learn: Unnamed;

  'learn-video': Unnamed;

  'news-page': Unnamed;
  news: Unnamed;

  'blog-detail': Unnamed;

  'creator-tips': Unnamed;

  industries: Unnamed;

  'transformation-stories': Unnamed;
}

/**
 * Derived from the interface, so a key added there joins this union.
 */
export type ContentKey = keyof ContentParams;
