/*
 * Connects the chat's HTTP and backend calls to the functions that do the work. `chatRoute` wraps
 * the HTTP handlers: it checks the token, reads a JSON body, runs the handler, saves after
 * anything but a GET, and turns a `Refusal` into an error reply. `dataRoute` builds on it and puts
 * the result under `data`. Handlers therefore pick their parameters and signal failure by
 * throwing. The backend calls go through `member` instead and shape their own replies.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { sendFileHeaders } from '@/local-server/kernel/files';
import { bearerOf, hasJson, readJson, sendJson } from '@/local-server/kernel/http';
import { idParam, requiredText, textParam } from '@/local-server/kernel/params';
import { savePicture } from '@/local-server/kernel/pictures';
import { extraFields } from '@/local-server/kernel/plain';
import {
  type HttpRoute,
  type HttpRoutes,
  member,
  Refusal,
  type RpcRoutes,
} from '@/local-server/kernel/routes';
import type { Account, World } from '@/local-server/kernel/world';
import { list, number, toNumericId, type Wire } from '@/utils/json';
import {
  answerRequest,
  blockedIdsOf,
  blockMember,
  contactsOf,
  findMembers,
  registerDevice,
  reportMember,
  reportMessage,
  requestsFor,
  unblockMember,
} from './contacts';
import {
  addMembers,
  conversationView,
  createGroup,
  listConversations,
  memberViews,
  openDirectChat,
  removeMember,
  renameGroup,
  requireSeat,
} from './conversations';
import { deleteUnusedFile, fileHeaders, readAttachment, readFileDraft } from './files';
import { chatCaller, mintToken } from './identity';
import {
  deleteForEveryone,
  forwardMessage,
  hideMessage,
  markRead,
  messagePage,
  messageView,
  sendMessage,
  toggleReaction,
  visibleMessage,
} from './messages';
import { createPack, createSticker, listPacks, listStickers, setFavourite } from './stickers';

/**
 * What a handler gets for one request.
 */
interface ChatCall {
  world: World;
  me: Account;
  /** Reads a variable part of the path. All of them are ids. */
  id: (name?: string) => number;
  /**
   * A parameter that is absent reads as null.
   */
  query: URLSearchParams;
  /**
   * An empty object for a GET and for a body that is not JSON. The fields are unchecked, so each
   * handler has to validate what it uses.
   */
  body: Wire;
  /**
   * For handlers that read the body themselves, as the upload does.
   */
  request: IncomingMessage;
  /**
   * A handler that writes here itself must return undefined, or `chatRoute` would reply a second
   * time.
   */
  response: ServerResponse;
}

/**
 * Codes that are not listed become 400, such as 'invalid_params' and 'too_long'.
 */
const STATUS: Record<string, number> = {
  unauthorized: 401,
  forbidden: 403,
  blocked: 403,
  not_found: 404,
};

/** Makes a route of the chat service. Its result is the `data` of the reply. */
const dataRoute = (run: (call: ChatCall) => unknown): HttpRoute =>
  chatRoute(async (call) => ({ data: (await run(call)) ?? null }));

/**
 * An unknown token, an expired one and an ended session all get the same refusal, as `chatCaller`
 * returns undefined for each.
 */
function requireAccount(world: World, request: IncomingMessage): Account {
  const me = chatCaller(world, bearerOf(request) ?? '');
  if (!me) throw new Refusal('unauthorized', 'Please sign in again.');
  return me;
}

function chatRoute(run: (call: ChatCall) => Promise<object | undefined>): HttpRoute {
  const handle: HttpRoute = async ({ world, pathParams }, request, response) => {
    try {
      // Checked before the body is read, so that nothing is read for a caller who is not signed
      // in.
      requireAccount(world, request);
      // A body that is not JSON stays unread, so the attachment route can still take its file from
      // the stream.
      const body = request.method !== 'GET' && hasJson(request) ? await readJson(request) : {};
      const result = await run({
        world,
        // Look up the member again: the record may have been replaced while the body arrived.
        me: requireAccount(world, request),
        // Without a name, this reads `:id`. Routes with `:userId` ask for it by that name.
        id: (name = 'id') => number(pathParams[name]),
        query: new URL(request.url ?? '/', 'http://chat').searchParams,
        body,
        request,
        response,
      });
      // The handler has already written the response. This can't happen through `dataRoute`, which
      // wraps even an empty result in an object.
      if (!result) return;
      // Saved before the reply, so that a change reported as done is not lost. A GET handler that
      // changes something has to save by itself, as `messagePage` does.
      if (request.method !== 'GET') await world.save();
      sendJson(response, 200, result);
    } catch (error) {
      // Only a `Refusal` carries words for the member. Other errors go on to whoever called the
      // route.
      if (!(error instanceof Refusal)) throw error;
      const { code, message } = error;
      sendJson(response, STATUS[code] ?? 400, { error: { ...extraFields({ code }), message } });
    }
  };
  return Object.assign(handle, { access: 'member' } as const);
}

/**
 * `idParam` reads a named field, so each entry is wrapped in an object to get the same check as a
 * single id.
 */
const userIdsIn = (body: Wire): number[] => list(body.userIds).map((id) => idParam({ id }, 'id'));

const PATH = '/api/v1/chat';

/**
 * Each key is a method and a path. The parts that start with a colon are what `id` reads.
 */
export const chatRoutes: HttpRoutes = {
  [`GET ${PATH}/conversations`]: dataRoute(({ world, me, query }) =>
    listConversations(world, me.id, query.get('archived') === 'true'),
  ),
  [`POST ${PATH}/conversations/direct`]: dataRoute(({ world, me, body }) =>
    conversationView(world, openDirectChat(world, me, idParam(body, 'userId')), me.id),
  ),
  [`POST ${PATH}/conversations/group`]: dataRoute(({ world, me, body }) => {
    const group = createGroup(world, me, requiredText(body, 'title'), userIdsIn(body));
    return conversationView(world, group, me.id);
  }),
  [`PATCH ${PATH}/conversations/:id`]: dataRoute(({ world, me, id, body }) => {
    // Both settings are kept on the caller's own seat, so they don't affect the other members.
    // Only real booleans count, so a body can change one and leave the other as it is.
    const { seat } = requireSeat(world, id(), me.id);
    if (typeof body.isMuted === 'boolean') seat.muted = body.isMuted;
    if (typeof body.isArchived === 'boolean') seat.archived = body.isArchived;
  }),
  [`PATCH ${PATH}/conversations/:id/title`]: dataRoute(({ world, me, id, body }) =>
    renameGroup(world, me, id(), requiredText(body, 'title')),
  ),
  [`GET ${PATH}/conversations/:id/messages`]: chatRoute(({ world, me, id, query }) => {
    // Without a limit, a page has 30 messages. A parsed 0 becomes 1, 2.9 becomes 2 and 500 becomes
    // 100. `messagePage` relies on the lower bound.
    const limit = Math.min(Math.max(1, Math.trunc(number(query.get('limit'), 30))), 100);
    // This is a `chatRoute` because the result already has `data`, with `meta` next to it. A
    // `before` of 0 counts as absent and gives the newest page.
    return messagePage(world, me.id, id(), number(query.get('before')) || undefined, limit);
  }),
  [`POST ${PATH}/conversations/:id/read`]: dataRoute(({ world, me, id }) =>
    markRead(world, me.id, id()),
  ),
  [`GET ${PATH}/conversations/:id/members`]: dataRoute(({ world, me, id }) =>
    memberViews(world, me.id, id()),
  ),
  [`POST ${PATH}/conversations/:id/members`]: dataRoute(({ world, me, id, body }) =>
    addMembers(world, me, id(), userIdsIn(body)),
  ),
  [`DELETE ${PATH}/conversations/:id/members/:userId`]: dataRoute(({ world, me, id }) =>
    removeMember(world, me, id(), id('userId')),
  ),

  [`POST ${PATH}/attachments`]: dataRoute(async ({ world, me, request }) => {
    // The file is stored before its message exists, which is why the sending below needs a
    // cleanup.
    const draft = await readFileDraft(world, request);
    try {
      return messageView(world, await sendMessage(world, me, draft), me.id);
    } finally {
      // Runs after a success too, when the new message uses the file and it has to stay. If the
      // send was refused, or a repeated draft returned the first message, nothing uses this file.
      await deleteUnusedFile(world, draft.attachment.file);
    }
  }),
  [`GET ${PATH}/attachments/:id`]: chatRoute(async ({ world, me, id, request, response }) => {
    // The id in the path belongs to the attachment, so its message is found first, and
    // `visibleMessage` then decides whether the caller may have the file. A forwarded copy has its
    // own attachment id, so access to it follows the chat it was sent to.
    const message = world.state.chat.messages.find(({ attachment }) => attachment?.id === id());
    const attachment = message && visibleMessage(world, me.id, message.id).message.attachment;
    if (!attachment) throw new Refusal('not_found', 'This file is no longer available.');
    const data = await readAttachment(world, attachment);
    const part = sendFileHeaders(data.length, fileHeaders(attachment), request, response);
    // `end` is the last byte to send, while `subarray` stops before its second argument: bytes 0
    // to 99 need `subarray(0, 100)`.
    if (part) response.end(data.subarray(part.start, part.end + 1));
    return undefined;
  }),

  [`POST ${PATH}/messages/:id/react`]: dataRoute(({ world, me, id, body }) =>
    toggleReaction(world, me.id, id(), requiredText(body, 'emoji', 32)),
  ),
  [`POST ${PATH}/messages/:id/hide`]: dataRoute(({ world, me, id }) =>
    hideMessage(world, me.id, id()),
  ),
  [`POST ${PATH}/messages/:id/forward`]: dataRoute(({ world, me, id, body }) =>
    forwardMessage(world, me, id(), toNumericId(body.conversationId)),
  ),
  [`DELETE ${PATH}/messages/:id`]: dataRoute(({ world, me, id }) =>
    deleteForEveryone(world, me.id, id()),
  ),

  [`GET ${PATH}/stickers`]: dataRoute(({ world, me, query }) => listStickers(world, me.id, query)),
  [`POST ${PATH}/stickers`]: dataRoute(({ world, me, body }) => createSticker(world, me.id, body)),
  [`POST ${PATH}/stickers/:id/favorite`]: dataRoute(({ world, me, id, body }) =>
    setFavourite(world, me.id, id(), body.on === true),
  ),
  [`GET ${PATH}/sticker-packs`]: dataRoute(({ world, me }) => listPacks(world, me.id)),
  [`POST ${PATH}/sticker-packs`]: dataRoute(({ world, me, body }) =>
    createPack(world, me.id, body),
  ),

  [`GET ${PATH}/people`]: dataRoute(({ world, me }) => contactsOf(world, me.id)),
  [`GET ${PATH}/requests`]: dataRoute(({ world, me }) => ({ requests: requestsFor(world, me.id) })),
  [`POST ${PATH}/requests/:id/accept`]: dataRoute(({ world, me, id }) =>
    answerRequest(world, me.id, id(), true),
  ),
  [`POST ${PATH}/requests/:id/decline`]: dataRoute(({ world, me, id }) =>
    answerRequest(world, me.id, id(), false),
  ),
  [`GET ${PATH}/blocks`]: dataRoute(({ world, me }) => blockedIdsOf(world, me.id)),
  [`POST ${PATH}/blocks`]: dataRoute(({ world, me, body }) =>
    blockMember(world, me.id, idParam(body, 'userId')),
  ),
  [`DELETE ${PATH}/blocks/:userId`]: dataRoute(({ world, me, id }) =>
    unblockMember(world, me.id, id('userId')),
  ),
  [`POST ${PATH}/reports`]: dataRoute(({ world, me, body }) => reportMessage(world, me.id, body)),
  [`POST ${PATH}/devices`]: dataRoute(({ world, me, body }) => registerDevice(world, me.id, body)),
};

/**
 * These calls run on the member's session, not on a chat token. The first one trades that session
 * for the token which the routes above ask for.
 */
export const backendRoutes: RpcRoutes = {
  '/api/v1/auth/chat-token': member(({ world, caller, token }) => ({
    success: true,
    data: mintToken(world, caller, token),
  })),
  '/api/v1/community/sticker/upload': member(({ world }, params) => ({
    success: true,
    data: { url: savePicture(world, params.image) },
  })),
  '/api/users/search': member(({ world, caller }, params) =>
    findMembers(world, caller.id, textParam(params, 'query', 100)),
  ),
  '/report/submit': member(({ world, caller }, params) => {
    // The result is not passed on: the reply reports success unless this throws.
    reportMember(world, caller.id, params);
    return { success: true };
  }),
};
