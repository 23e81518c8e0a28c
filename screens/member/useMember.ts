import { useState } from 'react';
import { type CommunityPerson, community } from '../../api/community';
import { follow, writeTo } from '../../member-frame/data/people';
import { inWords } from '../../member-frame/kit/errorText';
import { useAction } from '../../member-frame/kit/useAction';
import { useKept } from '../../member-frame/kit/useKept';
import { messageOf, Unanswered } from '../../utils/failure';
import type { Navigate, RouteParams } from '../../utils/routes';

export type Member = CommunityPerson & { name: string };

/** The member whom a page is about, with what each of these pages offers to do. */
export function useMember(params: RouteParams, go: Navigate) {
  const id = Number(params.id) || 0;
  const load = useKept('member', () => read(id), [id]);
  const [following, setFollowing] = useState<boolean>();
  const found = load.data?.member;
  const member = found && { ...found, isFollowing: following ?? found.isFollowing };

  const toggling = useAction(async (atOnce: boolean) => {
    if (!member) return;
    const wanted = !member.isFollowing;
    if (atOnce) setFollowing(wanted);
    const reply = await follow(member.id, wanted);
    setFollowing(reply ? (reply.isFollowing ?? wanted) : !wanted);
  });
  const writing = useAction(async () => {
    if (member) await writeTo(member, go);
  });

  return {
    member: load.loading ? undefined : member,
    error: load.data?.refusal ?? (load.error && inWords(load.error)),
    toggling,
    writing,
  };
}

/**
 * What the server refuses is an answer too: only on a lost connection does the page of an earlier
 * visit stand, for its member may have blocked this one since.
 */
async function read(id: number): Promise<{ member?: Member; refusal?: string }> {
  if (!id) return { refusal: 'No member was specified.' };
  try {
    const member = await community.getMember(id);
    if (!member.id) throw new Error('Could not load that member.');
    return { member: { ...member, name: member.name ?? '' } };
  } catch (error) {
    if (error instanceof Unanswered) throw error;
    return { refusal: inWords(messageOf(error)) };
  }
}

/** The photos to page through. Who has none but the profile picture is shown with that. */
export function photosOf({ gallery = [], photo }: Member): string[] {
  return gallery.length > 0 || !photo ? gallery : [photo];
}
