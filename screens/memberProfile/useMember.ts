/*
 * Loads one member for a profile page, keeps a copy that can be changed locally, and lets the page
 * follow that member or open a chat. The id comes from the route and goes through useGated to
 * readMember. The loaded member then feeds the local copy, which both actions read. Following
 * writes its outcome back into that copy.
 */
import {
  type CommunityPerson,
  followOrUnfollow,
  getMember,
  openChatWith,
} from '@/member-frame/data/people';
import { useGoIfOpen } from '@/member-frame/kit/historyStep';
import { useAction } from '@/member-frame/kit/useAction';
import { useGated } from '@/member-frame/kit/useGated';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import type { Navigate, RouteParams } from '@/utils/routes';

/** Loads the member of a page, and returns the actions that all these pages offer. */
export function useMember(params: RouteParams, go: Navigate) {
  // A missing or non-numeric id becomes 0, which readMember rejects before any request is made.
  const id = Number(params.id) || 0;
  const { content, error, retry } = useGated('member', id, readMember);
  const [member, changeMember] = useLocalCopy(content);
  const showFollowing = (isFollowing: boolean) =>
    changeMember((previous) => previous && { ...previous, isFollowing });

  const togglingFollow = useAction(async (isOptimistic: boolean) => {
    if (!member) return;
    const isFollowing = !member.isFollowing;
    if (isOptimistic) showFollowing(isFollowing);
    // The server's answer wins. Without one, the state goes back: following someone not yet
    // followed falls back to false.
    showFollowing((await followOrUnfollow(member.id, isFollowing)) ?? !isFollowing);
  });
  const goIfOpen = useGoIfOpen(go);
  const openingChat = useAction(async () => {
    if (member) await openChatWith(member, goIfOpen);
  });

  return {
    member,
    error,
    retry,
    togglingFollow,
    openingChat,
  };
}

async function readMember(id: number): Promise<CommunityPerson> {
  if (!id) throw new Error('No member was specified.');
  return getMember(id);
}

/** Returns the photos for the gallery, or only the profile picture if there are no others. */
export function photosOf({ gallery, photo }: CommunityPerson): string[] {
  return gallery.length > 0 || !photo ? gallery : [photo];
}
