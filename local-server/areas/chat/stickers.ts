/*
 * Keeps the stickers and packs of members in the world's state, and answers requests to list,
 * create and favourite them. Everything works on two arrays, `all` and `packs`; a sticker points
 * to its pack by `packId`, and the pack holds no list of its own. New entries go to the end, which
 * is what lets `listStickers` reverse the array to show the newest first. Members get views
 * instead of the stored objects, so owner ids and the list of who favourited a sticker stay on the
 * server.
 */
import { newId } from '@/local-server/kernel/ids';
import { idParam, requiredText } from '@/local-server/kernel/params';
import { pictureIn } from '@/local-server/kernel/pictures';
import { Refusal } from '@/local-server/kernel/routes';
import type { State, World } from '@/local-server/kernel/world';
import { list, type Wire } from '@/utils/json';

interface Sticker {
  id: number;
  ownerId: number;
  name: string;
  imageUrl: string;
  tags: string[];
  packId?: number;
  /** Shared with the community. */
  isPublic: boolean;
  /**
   * Ids of the members who marked it, each at most once, since `setFavourite` removes an id before
   * adding it.
   */
  favouriteOf: number[];
}

interface Pack {
  id: number;
  ownerId: number;
  name: string;
}

declare module '@/local-server/kernel/world' {
  interface State {
    stickers: { all: Sticker[]; packs: Pack[] };
  }
}

const [MEMBER, FRIEND, FAITH] = [11, 12, 101];
const MAX_NAME_LENGTH = 40;

/**
 * The position gives the id: the first is 5101 and the last 5106. Anything in `more` replaces the
 * private, unpacked defaults in `seedStickers`.
 */
const seeds: [picture: string, name: string, ownerId: number, more?: Partial<Sticker>][] = [
  ['sawa', 'Sawa sawa', MEMBER, { favouriteOf: [MEMBER] }],
  ['asante', 'Asante!', MEMBER, { packId: 5151 }],
  ['karibu', 'Karibu sana', MEMBER, { packId: 5151 }],
  ['tuko', 'Tuko pamoja', FRIEND, { isPublic: true }],
  ['pole', 'Pole pole', FAITH, { isPublic: true }],
  ['hongera', 'Hongera!', FAITH, { isPublic: true, favouriteOf: [MEMBER] }],
];

export const seedStickers = (): State['stickers'] => ({
  all: seeds.map(([picture, name, ownerId, more], index) => ({
    id: 5101 + index,
    ownerId,
    name,
    imageUrl: `/media/sticker-${picture}.png`,
    tags: ['text'],
    isPublic: false,
    favouriteOf: [],
    ...more,
  })),
  packs: [{ id: 5151, ownerId: MEMBER, name: 'Polite words' }],
});

const stickerView = ({ id, name, imageUrl, favouriteOf }: Sticker, userId: number) => ({
  id,
  name,
  imageUrl,
  isFavorite: favouriteOf.includes(userId),
});

/**
 * The count is worked out on each call, so nothing has to be updated when a sticker joins a pack.
 */
const packView = (world: World, { id, name }: Pack) => ({
  id,
  name,
  stickerCount: world.state.stickers.all.filter(({ packId }) => packId === id).length,
});

/** Returns whether a message may show this picture: only if it is a known sticker. */
export const isSticker = (world: World, picture: unknown): boolean =>
  world.state.stickers.all.some(({ imageUrl }) => imageUrl === picture);

const isOpenTo = (userId: number) => (sticker: Sticker) =>
  sticker.isPublic || sticker.ownerId === userId;

/** Returns stickers, newest first. Packs are only for their owner. */
export function listStickers(world: World, userId: number, query: URLSearchParams) {
  // A missing `packId` becomes 0 and one that isn't a number becomes NaN. Both count as no pack.
  const packId = Number(query.get('packId'));
  const term = (query.get('q') ?? '').trim().toLowerCase();
  const scope = query.get('scope');
  // With the seeds, member 11 gets 5103, 5102, 5101 by default and 5106, 5101 for `favorites`. An
  // empty search term matches everything. The reversal works on the filtered copy, so the stored
  // order is kept.
  return world.state.stickers.all
    .filter(isOpenTo(userId))
    .filter(({ ownerId, favouriteOf, isPublic, ...sticker }) => {
      // A pack takes precedence over `scope`, which is then ignored.
      if (packId) return sticker.packId === packId && ownerId === userId;
      if (scope === 'favorites') return favouriteOf.includes(userId);
      // `public` includes the member's own shared stickers. Any other scope, or none, lists only
      // their own, shared or not.
      return scope === 'public' ? isPublic : ownerId === userId;
    })
    .filter(({ name, tags }) => [name, ...tags].some((text) => text.toLowerCase().includes(term)))
    .reverse()
    .map((sticker) => stickerView(sticker, userId));
}

export const listPacks = (world: World, userId: number) =>
  world.state.stickers.packs
    .filter(({ ownerId }) => ownerId === userId)
    .map((pack) => packView(world, pack));

export function setFavourite(world: World, userId: number, id: number, isOn: boolean): void {
  const sticker = world.state.stickers.all.find((one) => one.id === id);
  // Someone else's private sticker gets the same answer as an unknown id, so the reply doesn't
  // reveal that it exists.
  if (!sticker || !isOpenTo(userId)(sticker)) {
    throw new Refusal('not_found', 'This sticker is no longer available.');
  }
  // Removing first makes repeated calls harmless: switching on twice still leaves one entry.
  sticker.favouriteOf = sticker.favouriteOf.filter((other) => other !== userId);
  if (isOn) sticker.favouriteOf.push(userId);
}

export function createSticker(world: World, ownerId: number, body: Wire) {
  const imageUrl = pictureIn(requiredText(body, 'imageUrl', 200));
  if (!imageUrl) throw new Refusal('invalid_params', 'Upload the picture first.');
  const packId = idParam(body, 'packId') || undefined;
  const { all, packs } = world.state.stickers;
  // Stickers can only go into a pack of the same owner.
  if (packId && !packs.some((pack) => pack.id === packId && pack.ownerId === ownerId)) {
    throw new Refusal('not_found', 'This pack is no longer available.');
  }
  // The name is checked while this object is built, before the push, so a refused name leaves no
  // sticker behind. Tags that aren't strings are dropped before the cut to ten and don't use up
  // places. Only a real `true` shares the sticker; the string "true" leaves it private.
  const sticker: Sticker = {
    id: newId(world),
    ownerId,
    name: requiredText(body, 'name', MAX_NAME_LENGTH),
    imageUrl,
    tags: list(body.tags)
      .filter((tag) => typeof tag === 'string')
      .map((tag) => tag.slice(0, MAX_NAME_LENGTH))
      .slice(0, 10),
    packId,
    isPublic: body.isPublic === true,
    favouriteOf: [],
  };
  all.push(sticker);
  return stickerView(sticker, ownerId);
}

export function createPack(world: World, ownerId: number, body: Wire) {
  const pack = { id: newId(world), ownerId, name: requiredText(body, 'name', MAX_NAME_LENGTH) };
  world.state.stickers.packs.push(pack);
  return packView(world, pack);
}
