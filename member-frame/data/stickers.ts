/*
 * Lists, favorites and creates stickers and sticker packs, and turns the replies into typed values
 * with the two mappers. Requests go to the chat service through callChat, except for the picture
 * of a new sticker, which goes to the backend first. The address that comes back from that upload
 * is then part of the chat request, so the two calls can't change places.
 */
import { api } from '@/api/backend';
import { callChat, requireRecord } from '@/api/chat';
import { flag, numberFrom, recordOf, textFrom } from '@/api/fields';
import type { Id } from '@/api/methods/route';
import { currentIdempotencyKey, withIdempotencyKey } from '@/api/request';
import { record, records, text } from '@/utils/json';
import { toPathSegment } from '@/utils/url';

export type Sticker = ReturnType<typeof toSticker>;
export type StickerPack = ReturnType<typeof toPack>;

const toSticker = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  /** A server path or a full address. */
  imageUrl: textFrom('imageUrl'),
  isFavorite: flag('isFavorite'),
});

const toPack = recordOf({
  id: numberFrom('id'),
  name: textFrom('name'),
  stickerCount: numberFrom('stickerCount'),
});

export type StickerScope = 'mine' | 'favorites' | 'public';

interface NewSticker {
  /** A PNG as base64 text. */
  image: string;
  name: string;
  tags?: string[];
  packId?: Id;
  isPublic?: boolean;
}

const CHAT = '/api/v1/chat';

export async function listStickers(
  options: { scope?: StickerScope; packId?: Id; q?: string } = {},
): Promise<Sticker[]> {
  // Falsy options are left out: { scope: 'mine', q: '' } gives scope=mine, and no options at all
  // leave the path ending in a bare question mark.
  const queryParts = (['scope', 'packId', 'q'] as const)
    .filter((name) => options[name])
    .map((name) => `${name}=${encodeURIComponent(options[name] ?? '')}`);
  const { data } = await callChat('GET', `${CHAT}/stickers?${queryParts.join('&')}`);
  return records(data).map(toSticker);
}

export async function listStickerPacks(): Promise<StickerPack[]> {
  const { data } = await callChat('GET', `${CHAT}/sticker-packs`);
  return records(data).map(toPack);
}

export async function favoriteSticker(stickerId: Id, isOn: boolean): Promise<void> {
  await callChat('POST', `${CHAT}/stickers/${toPathSegment(stickerId)}/favorite`, { on: isOn });
}

/** Creates a sticker. The backend stores the picture, and the chat service the sticker. */
export async function createSticker(sticker: NewSticker): Promise<Sticker> {
  const { image, name, tags = [], packId, isPublic = false } = sticker;
  // Read before the upload is awaited, so that the chat request below runs under the key that was
  // current when this call began.
  const key = currentIdempotencyKey();
  const reply = record(await api.call('/api/v1/community/sticker/upload', { image, name }));
  // The upload's fields may sit under data or directly in the reply.
  const upload = record(reply.data ?? reply);
  const imageUrl = text(upload.url);
  if (!imageUrl) throw new Error(text(upload.message) || 'That image could not be saved.');
  // Without a pack the field is absent from the body; a packId of '7' is sent as the number 7.
  const body = { name, imageUrl, tags, ...(packId && { packId: Number(packId) }), isPublic };
  const { data } = await withIdempotencyKey(key, () => callChat('POST', `${CHAT}/stickers`, body));
  return toSticker(requireRecord(data));
}

export async function createStickerPack(pack: { name: string }): Promise<StickerPack> {
  const { data } = await callChat('POST', `${CHAT}/sticker-packs`, pack);
  return toPack(requireRecord(data));
}
