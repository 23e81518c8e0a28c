/*
 * Lets members upload a video for a clip of theirs, list their clips and play them back. An upload
 * is written to a fresh file first, is then checked against the clip, and takes the place of an
 * earlier video; the clip in the state holds just the file's name. Playback goes through a route
 * that checks who may see the clip, so the replies give that route's path and not the file's.
 */
import { rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import { number } from '../../utils/json';
import { toServerTime } from '../../utils/time';
import { area } from '../kernel/area';
import { HOUR } from '../kernel/days';
import { readFileCall } from '../kernel/fileCall';
import { serveFile } from '../kernel/files';
import { HttpFailure, sendJson } from '../kernel/http';
import { pageParams } from '../kernel/params';
import { type HttpRoutes, member, type RpcRoutes } from '../kernel/routes';
import { newToken } from '../kernel/secrets';
import type { Account, World } from '../kernel/world';

/** The app sends up to 200.0 MB, rounded to one decimal. */
const LARGEST_VIDEO = 200.05 * 1_048_576;

interface Clip {
  id: number;
  ownerId: number;
  name: string;
  state: 'draft' | 'submitted' | 'in_review' | 'published';
  /** The name of the stored file; none until the upload has arrived. */
  video?: string;
  createdAt: number;
}

declare module '../kernel/world' {
  interface State {
    studio: {
      clips: Clip[];
    };
  }
}

const seedClips = (now: number): Clip[] => [
  { id: 1, ownerId: 11, name: 'Free Record', state: 'draft', createdAt: now - 3 * HOUR },
  { id: 2, ownerId: 12, name: 'Nairobi in a minute', state: 'draft', createdAt: now - HOUR },
];

const clipOf = (world: World, id: unknown): Clip | undefined =>
  world.state.studio.clips.find((clip) => clip.id === number(id));

/** Drafts are their maker's alone; staff see them for the review. */
const maySee = (caller: Account, { state, ownerId }: Clip): boolean =>
  state === 'published' || ownerId === caller.id || caller.isSystem;

/** Takes over a file that has arrived whole, in place of an earlier one. */
async function keepVideo(world: World, caller: Account, id: unknown, name: string) {
  const clip = clipOf(world, id);
  // An absent clip has an undefined owner, which equals no caller's id, so it gets the same answer
  // as someone else's clip.
  if (clip?.ownerId !== caller.id) return { success: false, error: 'This clip was not found' };
  const { size } = await stat(join(world.folder, name));
  if (size === 0) return { success: false, error: 'The video is empty' };
  const before = clip.video;
  clip.video = name;
  // The new name is saved before the old file goes. In the other order, a stop in between would
  // leave a stored clip that names a deleted file.
  await world.saved();
  if (before) await rm(join(world.folder, before), { force: true });
  return { success: true, video_url: videoUrl(clip) };
}

const videoUrl = ({ id, video }: Clip) => video && `/studio/clips/${id}/video`;

const clipView = (clip: Clip) => ({
  id: clip.id,
  name: clip.name,
  state: clip.state,
  video_url: videoUrl(clip),
  create_date: toServerTime(clip.createdAt),
});

const routes: RpcRoutes = {
  '/api/studio/my-clips': member(({ world, caller }, params) => ({
    success: true,
    clips: world.state.studio.clips
      .filter(({ ownerId }) => ownerId === caller.id)
      .sort((a, b) => b.createdAt - a.createdAt)
      .slice(0, pageParams(params, 50).limit)
      .map(clipView),
  })),

  '/api/studio/stats': member(({ world, caller }) => ({
    success: true,
    referral_code: caller.referralCode,
    referrals: world.state.earn.invites.filter((invite) => invite.by === caller.id).length,
  })),
};

const pages: HttpRoutes = {
  'POST /api/studio/upload-video': async ({ world, caller }, request, response) => {
    if (!caller) throw new HttpFailure(401, 'Session expired');
    const name = `${newToken()}.mp4`;
    const path = join(world.folder, name);
    let kept = false;
    try {
      // The clip's id arrives in the same body as the file, so the owner can be checked only after
      // the file has been written.
      const params = await readFileCall(request, 'video_b64', path, LARGEST_VIDEO);
      const result = await keepVideo(world, caller, params.clip_id, name);
      // Set before the reply goes out: if sending fails, the clip already names this file, and it
      // must stay.
      kept = result.success;
      sendJson(response, 200, { jsonrpc: '2.0', id: null, result });
    } finally {
      // Covers an upload that broke off as well as a refused clip or an empty file. With force, a
      // file that was never created is no error.
      if (!kept) await rm(path, { force: true });
    }
  },

  'GET /studio/clips/:id/video': async ({ world, caller, path }, request, response) => {
    const clip = clipOf(world, path.id);
    // The same 404 for all these cases, so the reply doesn't tell a stranger that a draft exists.
    if (!caller || !clip?.video || !maySee(caller, clip)) throw new HttpFailure(404, 'Not found');
    await serveFile(join(world.folder, clip.video), 'video/mp4', request, response);
  },
};

export default area({ seed: (now) => ({ studio: { clips: seedClips(now) } }), routes, pages });
