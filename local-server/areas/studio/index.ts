/*
 * Declares the studio's share of the server state and connects its requests to the functions that
 * do the work. An RPC handler reads its parameters, looks up the clip with `ownClip` for changes
 * or `visibleClip` for views, likes and bookmarks, and then hands over to the imported functions.
 * Video bytes take the two HTTP routes instead: an upload becomes a file in `world.folder`, and a
 * clip refers to it by name. Work that depends on time passing is done in `catchUp`.
 */
import { rm } from 'node:fs/promises';
import { join } from 'node:path';
import { area } from '@/local-server/kernel/area';
import { readFileCall } from '@/local-server/kernel/fileCall';
import { serveFile } from '@/local-server/kernel/files';
import { HttpFailure, sendJson } from '@/local-server/kernel/http';
import { byId } from '@/local-server/kernel/ids';
import {
  choiceParam,
  idParam,
  numberParam,
  pageParams,
  requiredText,
  textParam,
} from '@/local-server/kernel/params';
import { savePicture } from '@/local-server/kernel/pictures';
import {
  type HttpRoutes,
  member,
  membersOnly,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import { newToken } from '@/local-server/kernel/secrets';
import { number, type Wire } from '@/utils/json';
import { MAX_LENGTHS } from '@/utils/maxLengths';
import { originOf } from '@/utils/url';
import { type ChallengeProof, proveChallenge } from './challengeProofs';
import {
  type Clip,
  clipRow,
  clipsOf,
  deleteClip,
  type Edits,
  feedRow,
  maySeeClip,
  ownClip,
  proveClip,
  publishClip,
  publishedClips,
  saveClip,
  saveVideo,
  seedClips,
  submissionRow,
  toggleMember,
  verifyProofs,
  videoPath,
  visibleClip,
  withMember,
} from './clips';
import { type Contest, closeContests, contestRows, seedContests } from './contests';
import { creatorPage, ranking, statsOf, walletOf } from './creators';
import { payInviteSteps, seedTaskers } from './taskers';
import { todaysHand, topicsFor } from './topics';

/** The app sends up to 200.0 MB, rounded to one decimal place. */
const MAX_VIDEO_BYTES = 200.05 * 1_048_576;
/**
 * Ten minutes, compared with the rounded duration: 600.4 becomes 600 and is accepted, 600.5
 * becomes 601 and is refused.
 */
const MAX_SECONDS = 600;

/**
 * Merges `studio` into the kernel's `State` type, so `world.state.studio` is typed wherever it is
 * used. A field added here also needs a starting value in `seed` below.
 */
declare module '@/local-server/kernel/world' {
  interface State {
    studio: {
      clips: Clip[];
      contests: Contest[];
      /** Links that were sent for clips, including deleted ones. */
      posts: string[];
      proofs: ChallengeProof[];
      /** The topics for which members were already paid. */
      paidTopics: { userId: number; id: number }[];
    };
  }
}

/**
 * Reads the fields that saving and updating have in common, and changes nothing itself, so a
 * refusal here leaves the clip as it was. An update has to send the whole set: without
 * `caption_on` the caption is switched off, and without `cover_frame` the frame goes back to 0.
 * Only a real `true` switches the caption on, not 1 or 'true'.
 */
function editedParams(params: Wire): Edits {
  const coverFrame = numberParam(params, 'cover_frame') ?? 0;
  // Frames count from 0, so 7 is the eighth and last; 8, -1 and 2.5 are refused.
  if (!Number.isInteger(coverFrame) || coverFrame < 0 || coverFrame > 7) {
    throw new Refusal('invalid_params', 'Choose one of the eight cover frames.');
  }
  return {
    caption: textParam(params, 'caption'),
    overlayText: textParam(params, 'overlay_text'),
    effect: textParam(params, 'selected_effect', MAX_LENGTHS.name),
    music: textParam(params, 'selected_music', MAX_LENGTHS.name),
    captionOn: params.caption_on === true,
    coverFrame,
  };
}

/**
 * Lists are cut to the limit before their rows are built, so no row is made for a clip that isn't
 * sent.
 */
const rpcRoutes: RpcRoutes = {
  '/api/studio/my-clips': member(({ world, caller }, params) => ({
    success: true,
    clips: clipsOf(world, caller.id)
      .slice(0, pageParams(params, 50).limit)
      .map((clip) => clipRow(world, caller.id, clip)),
  })),

  '/api/studio/feed': member(({ world, caller }, params) => ({
    success: true,
    clips: publishedClips(world, caller)
      .slice(0, pageParams(params, 20).limit)
      .map((clip) => feedRow(world, caller.id, clip)),
  })),

  '/api/studio/save-clip': member(({ world, caller }, params) => {
    // A missing duration counts as 0, which is allowed.
    const duration = Math.round(numberParam(params, 'duration') ?? 0);
    if (duration < 0 || duration > MAX_SECONDS) {
      throw new Refusal('invalid_params', 'A clip can be at most ten minutes long.');
    }
    // A clip without a topic name is called 'Free Record'.
    const details = {
      ...editedParams(params),
      name: textParam(params, 'topic_name', MAX_LENGTHS.text) || 'Free Record',
      topicId: idParam(params, 'topic_id'),
      duration,
    };
    // Comes after the other parameters were read, so that a refused cover frame or duration
    // doesn't leave a saved picture that no clip uses.
    const cover = params.cover_b64 ? savePicture(world, params.cover_b64) : '';
    // The reply takes the name from the saved clip, not from the request.
    const { id, name } = saveClip(world, caller, { ...details, cover });
    return { success: true, clip_id: id, clip_name: name };
  }),

  '/api/studio/update-clip': member(({ world, caller }, params) => {
    const clip = ownClip(world, caller, idParam(params, 'clip_id'));
    // Read before the cover is replaced, because a refusal after that would leave the clip half
    // updated.
    const edits = editedParams(params);
    // Without a new picture the clip keeps its cover. With one, `savePicture` also gets the old
    // cover.
    if (params.cover_b64) clip.cover = savePicture(world, params.cover_b64, clip.cover);
    // Overwrites just the fields that `editedParams` returns; likes, viewers and the topic stay.
    Object.assign(clip, edits);
    return { success: true };
  }),

  '/api/studio/publish': member(({ world, caller }, params) => {
    publishClip(world, ownClip(world, caller, idParam(params, 'clip_id')));
    return { success: true };
  }),

  '/api/studio/delete-clip': member(async ({ world, caller }, params) => {
    // Awaited, so success is reported only once the deletion has finished, and a failure reaches
    // the caller.
    await deleteClip(world, ownClip(world, caller, idParam(params, 'clip_id')));
    return { success: true };
  }),

  '/api/studio/submit-proof': member(({ world, caller }, params) => {
    const clip = ownClip(world, caller, idParam(params, 'clip_id'));
    const url = requiredText(params, 'post_url', MAX_LENGTHS.link);
    // Checked before `proveClip`, so text without an origin is never recorded as a proof.
    if (!originOf(url)) throw new Refusal('invalid_params', 'That link does not lead to a post.');
    proveClip(world, clip, url);
    return { success: true, message: 'We will verify your post within 72 hours.' };
  }),

  '/api/studio/view': member(({ world, caller }, params) => {
    const clip = visibleClip(world, caller, idParam(params, 'clip_id'));
    // Owners who watch their own clips are not added to the viewers.
    if (clip.ownerId !== caller.id) clip.viewers = withMember(clip.viewers, caller.id);
    return { success: true };
  }),

  '/api/studio/like': member(({ world, caller }, params) => {
    const clip = visibleClip(world, caller, idParam(params, 'clip_id'));
    clip.likedBy = toggleMember(clip.likedBy, caller.id);
    // Read after the toggle, so the reply describes the new state: if caller 7 turns [5] into [5,
    // 7], it says liked with 2 likes.
    const isLiked = clip.likedBy.includes(caller.id);
    return { success: true, liked: isLiked, likes: clip.likedBy.length };
  }),

  '/api/studio/save-clip-bookmark': member(({ world, caller }, params) => {
    const clip = visibleClip(world, caller, idParam(params, 'clip_id'));
    clip.savedBy = withMember(clip.savedBy, caller.id);
    return { success: true };
  }),

  '/api/creator-challenge/submit-proof': member(({ world, caller }, params) => {
    const url = requiredText(params, 'tiktok_url', MAX_LENGTHS.link);
    // The screenshot is passed as a function, which leaves it to `proveChallenge` whether and when
    // to save it. Saving it here would store a picture even for a proof that is then refused.
    proveChallenge(world, caller, idParam(params, 'activity_id'), url, () =>
      savePicture(world, params.whatsapp_screenshot_b64),
    );
    return { success: true };
  }),

  '/api/studio/stats': member(({ world, caller }) => statsOf(world, caller)),

  '/api/studio/wallet': member(({ world, caller }) => walletOf(world, caller.id)),

  '/api/studio/topics': member(({ world, caller }) => ({ topics: topicsFor(world, caller.id) })),

  '/api/studio/todays-hand': member(({ world, caller }) => ({
    success: true,
    items: todaysHand(world, caller.id),
  })),

  '/api/studio/challenge-submissions': member(({ world, caller }, params) => {
    const topicId = idParam(params, 'challenge_id');
    const { limit } = pageParams(params, 20);
    // Filtering comes before the cut, so the limit counts only clips on this topic. The other way
    // round, a topic whose clips come late in the list could seem empty.
    return {
      success: true,
      submissions: publishedClips(world, caller)
        .filter((clip) => clip.topicId === topicId)
        .slice(0, limit)
        .map((clip) => submissionRow(world, caller.id, clip)),
    };
  }),

  '/api/studio/contests': member(({ world, caller }) => ({
    success: true,
    contests: contestRows(world, caller.id),
  })),

  '/api/studio/leaderboard': member(({ world, caller }, params) => {
    // A missing or empty tab means 'all'; only a tab that was sent is checked against the choices.
    const tab = params.tab ? choiceParam(params, 'tab', ['all', 'new']) : 'all';
    return ranking(world, caller, tab, pageParams(params, 50).limit);
  }),

  '/api/studio/creator-profile': member(({ world, caller }, params) =>
    creatorPage(world, caller, idParam(params, 'user_id')),
  ),
};

/**
 * Routes that work on the raw request and response, since a video is too large to pass around as
 * an ordinary parameter. The upload still answers in the JSON-RPC form.
 */
const httpRoutes: HttpRoutes = {
  'POST /api/studio/upload-video': membersOnly(async ({ world, caller }, request, response) => {
    // The name is made here and not taken from the request, so a client can't choose the path, and
    // a new upload doesn't overwrite an earlier file.
    const name = `${newToken()}.mp4`;
    const path = join(world.folder, name);
    let isKept = false;
    try {
      // The clip's id arrives in the same body as the video, so the file is already written when
      // `saveVideo` can first judge the clip. That is why a refusal has to be followed by a
      // removal.
      const params = await readFileCall(request, 'video_b64', path, MAX_VIDEO_BYTES);
      const result = await saveVideo(world, caller, number(params.clip_id), name);
      // Set before the reply is sent: if sending fails, the clip already refers to the file, which
      // must stay.
      isKept = result.success;
      sendJson(response, 200, { jsonrpc: '2.0', id: null, result });
    } finally {
      // Reached with `isKept` false after an interrupted body, an exception or an unsuccessful
      // result. `force` ignores a file that was never created, so that the first error isn't
      // replaced by one about a missing file.
      if (!isKept) await rm(path, { force: true });
    }
  }),

  'GET /studio/clips/:id/video': membersOnly(
    async ({ world, caller, pathParams }, request, response) => {
      const clip = byId(world.state.studio.clips, number(pathParams.id));
      // An unknown clip, one without a video and one that the caller may not see all get the same
      // answer, so it doesn't reveal which clips exist.
      if (!clip?.video || !maySeeClip(world, caller, clip)) throw new HttpFailure(404, 'Not found');
      await serveFile(videoPath(world, clip.video), 'video/mp4', request, response);
    },
  ),
};

export default area({
  seed: (now) => ({
    studio: {
      clips: seedClips(now),
      contests: seedContests(now),
      posts: [],
      proofs: [],
      paidTopics: [],
    },
  }),
  past: [[2, seedTaskers]],
  rpcRoutes,
  httpRoutes,
  // May run again and again: `payInviteSteps` notes on the invite what it has handled, so nothing
  // is paid twice. It dates a step with the time of the run that notices it, and the 14 days
  // before cash is paid count from then.
  catchUp(world) {
    verifyProofs(world);
    payInviteSteps(world);
    closeContests(world);
  },
});
