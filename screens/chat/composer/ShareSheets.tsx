/*
 * Leads from the list of things to share to the page for the chosen kind. Gifts take one more
 * step, a sheet of their own. The composer holds which sheet is open, and each choice changes that
 * before it navigates.
 */
import type { ShareType } from '@/member-frame/data/shareTypes';
import { GiftSheet } from '@/screens/chat/sheets/GiftSheet';
import { ShareSheet } from '@/screens/chat/sheets/ShareSheet';
import type { Peer } from '@/screens/chat/thread/usePeer';
import type { Navigate, RouteParams, RouteTarget } from '@/utils/routes';

/**
 * `undefined` means that no sheet is open. 'attach' is handled by the composer.
 */
export type OpenSheet = 'attach' | 'share' | 'gift' | undefined;

interface ShareSheetsProps {
  openSheet: OpenSheet;
  setOpenSheet: (sheet: OpenSheet) => void;
  peer: Peer;
  conversationId: string;
  onNavigate: Navigate;
}

/** Lets the member choose what to share in a chat. Each kind has its own page. */
export function ShareSheets(props: ShareSheetsProps) {
  const { openSheet, setOpenSheet, peer, conversationId, onNavigate } = props;
  // Every page opened from here gets these, so that it knows the recipient and the chat.
  const recipientParams = {
    recipientId: peer.id,
    recipientName: peer.title,
    recipientAvatar: peer.avatar,
    conversationId,
  };
  const close = () => setOpenSheet(undefined);
  const openSharePage = ({ key }: ShareType) => {
    // A gift swaps one sheet for the other. Any other kind closes the sheet, so that it isn't left
    // open over the new page.
    setOpenSheet(key === 'gift' ? 'gift' : undefined);
    if (key === 'gift') return;
    // The route's name is put together from `key`, so the compiler can't check it. A new kind
    // needs a route called `community-share-` plus its key.
    const go = onNavigate as (target: RouteTarget, params: RouteParams) => void;
    go(`community-share-${key}` as RouteTarget, { shareType: key, ...recipientParams });
  };
  return (
    <>
      <ShareSheet
        visible={openSheet === 'share'}
        recipientName={peer.title}
        onClose={close}
        onPick={openSharePage}
      />
      <GiftSheet
        visible={openSheet === 'gift'}
        recipientName={peer.title}
        onClose={close}
        onPick={(gift) => {
          close();
          onNavigate('community-gift-send', { gift, giftId: gift.id, ...recipientParams });
        }}
        onViewAll={() => {
          close();
          onNavigate('community-gifts', recipientParams);
        }}
      />
    </>
  );
}
