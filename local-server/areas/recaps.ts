/*
 * Lists a member's finished rounds as video recaps and links them to one fixed sample file.
 * Loading the list creates a recap for each round on it, and a later generate or render call finds
 * that recap by its id and sets a flag. Nothing is rendered: the flags alone decide whether the
 * list shows a link and whether the download route answers. The recaps live in the shared world
 * state.
 */
import { join } from 'node:path';
import { area } from '@/local-server/kernel/area';
import { kenyanClock } from '@/local-server/kernel/days';
import { serveFile } from '@/local-server/kernel/files';
import { HttpFailure } from '@/local-server/kernel/http';
import { pageParams } from '@/local-server/kernel/params';
import {
  type HttpRoutes,
  type MemberCall,
  member,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import { newToken } from '@/local-server/kernel/secrets';
import type { World } from '@/local-server/kernel/world';
import { judgedRounds } from './rounds/attempts';
import { configById } from './rounds/configs';

/** This server films nothing, so every recap is the same sample video. */
const SAMPLE_VIDEO = join(__dirname, 'learning', 'files', 'car-wash.mp4');
const PAGE_SIZE = 20;
/**
 * Turns the number of questions into `frame_count`: a round of 10 questions reports 120 frames.
 */
const FRAMES_A_QUESTION = 12;

interface Recap {
  /** Impossible to guess, because anyone with the link can see the video. */
  id: string;
  /**
   * Checked before a recap is changed, but not for a download, where the id alone is enough.
   */
  userId: number;
  attemptId: number;
  /**
   * Set by `generate-video`. Nothing here clears it, so a repeated call returns the same link.
   */
  raw: boolean;
  cinema: boolean;
}

declare module '@/local-server/kernel/world' {
  interface State {
    recaps: Recap[];
  }
}

/** Returns the recap of a finished round. The first call creates it. */
function recapOf(world: World, userId: number, attemptId: number): Recap {
  const { recaps } = world.state;
  // Looking for the round first keeps one recap for each round, so its id and links stay the same
  // whenever the list is loaded again.
  const existing = recaps.find((one) => one.attemptId === attemptId);
  if (existing) return existing;
  const recap = { id: newToken(), userId, attemptId, raw: false, cinema: false };
  recaps.push(recap);
  return recap;
}

const linkTo = ({ id }: Recap) => `/api/recap/${id}/download`;

function ownRecap({ world, caller, pathParams }: MemberCall): Recap {
  // An unknown id and another member's recap get the same refusal.
  const recap = world.state.recaps.find(
    ({ id, userId }) => id === pathParams.id && userId === caller.id,
  );
  if (!recap) throw new Refusal('This recap is no longer available.');
  return recap;
}

const rpcRoutes: RpcRoutes = {
  '/api/recap/sessions': member(({ world, caller }, params) => ({
    success: true,
    sessions: judgedRounds(world, caller.id)
      .slice(-pageParams(params, PAGE_SIZE).limit)
      .reverse()
      .map(({ id, configId, asked, result }) => {
        const recap = recapOf(world, caller.id, id);
        return {
          session_id: recap.id,
          category: configById(world, configId)?.category.name,
          frame_count: asked.length * FRAMES_A_QUESTION,
          state: recap.raw || recap.cinema ? 'rendered' : 'ready',
          score: result.score,
          total_questions: asked.length,
          raw_video_url: recap.raw ? linkTo(recap) : '',
          cinema_video_url: recap.cinema ? linkTo(recap) : '',
          created: kenyanClock(result.at),
        };
      }),
  })),

  '/api/recap/:id/generate-video': member((call) => {
    const recap = ownRecap(call);
    recap.raw = true;
    return { success: true, video_url: linkTo(recap) };
  }),

  '/api/recap/:id/render-cinema': member((call) => {
    const recap = ownRecap(call);
    recap.cinema = true;
    return { success: true, url: linkTo(recap) };
  }),
};

const httpRoutes: HttpRoutes = {
  'GET /api/recap/:id/download': async ({ world, pathParams }, request, response) => {
    const recap = world.state.recaps.find(({ id }) => id === pathParams.id);
    // A recap with neither flag set gets the same 404 as an unknown id.
    if (!recap?.raw && !recap?.cinema) throw new HttpFailure(404, 'Not found');
    await serveFile(SAMPLE_VIDEO, 'video/mp4', request, response);
  },
};

export default area({ seed: () => ({ recaps: [] }), rpcRoutes, httpRoutes });
