/*
 * Gathers the route tables of the local server into two arrays, one for RPC routes and one for
 * HTTP routes. Each module keeps its own handlers, and this one only imports and lists them.
 * Consent, email links and the studio export a separate table for each kind, so they appear in
 * both arrays. An exported table is part of neither array until it is added here.
 */
import { pictureRoutes } from '../kernel/pictures';
import type { HttpRoutes, RpcRoutes } from '../kernel/routes';
import { accountRoutes } from './accounts';
import { appRoutes } from './app';
import { assistantRoutes } from './assistant';
import { chatRoutes, chatTokenRoutes } from './chat/routes';
import { consentPages, consentRoutes } from './consent';
import { diamondRoutes } from './diamonds';
import { earnRoutes } from './earn';
import { emailLinkPages, emailLinkRoutes } from './emailLinks';
import { eventRoutes } from './events';
import { guestRoutes } from './guest';
import { learningRoutes } from './learning';
import { marketRoutes } from './market';
import { notificationRoutes } from './notifications';
import { peopleRoutes } from './people';
import { quizRoutes } from './quizzes';
import { redemptionRoutes } from './redemptions';
import { rewardRoutes } from './rewards';
import { signupRoutes } from './signup';
import { studioFiles, studioRoutes } from './studio';
import { taskRoutes } from './tasks';
import { transferRoutes } from './transfers';
import { usernameRoutes } from './usernames';
import { walletRoutes } from './wallet';

/** Every area hands in its routes here. */
export const rpcRoutes: RpcRoutes[] = [
  accountRoutes,
  appRoutes,
  assistantRoutes,
  chatTokenRoutes,
  consentRoutes,
  diamondRoutes,
  earnRoutes,
  emailLinkRoutes,
  eventRoutes,
  guestRoutes,
  learningRoutes,
  marketRoutes,
  notificationRoutes,
  peopleRoutes,
  quizRoutes,
  redemptionRoutes,
  rewardRoutes,
  signupRoutes,
  studioRoutes,
  taskRoutes,
  transferRoutes,
  usernameRoutes,
  walletRoutes,
];

/**
 * The chat's main table belongs here, while its token routes are in the RPC list. The picture
 * routes come from the kernel, not from an area.
 */
export const httpRoutes: HttpRoutes[] = [
  chatRoutes,
  consentPages,
  emailLinkPages,
  pictureRoutes,
  studioFiles,
];
