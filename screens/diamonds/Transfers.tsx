/*
 * Shows a member's diamond transfers page by page, with a filter, and lets them claim or cancel
 * each one. An action runs through useOptimisticChanges into claimOrCancel, which reports the
 * outcome, remembers finished transfers in endedIds and reloads the list. The rows on screen are
 * the loaded ones with the buttons of those finished transfers switched off. Failures are kept
 * with the id of their transfer, so the text appears in the right row.
 */
import { useState } from 'react';
import {
  type DiamondTransfer,
  diamondRepository,
  TRANSFERS_PER_PAGE,
  type TransferDirection,
} from '@/member-frame/data/diamonds';
import { Button, Screen } from '@/member-frame/kit';
import { Chips } from '@/member-frame/kit/Chips';
import { errorText } from '@/member-frame/kit/errorText';
import { List } from '@/member-frame/kit/List';
import { Notice } from '@/member-frame/kit/Notice';
import { useOptimisticChanges } from '@/member-frame/kit/useOptimisticChanges';
import { usePages } from '@/member-frame/kit/usePages';
import { bvAlert } from '@/services/alert';
import { refreshDiamonds } from '@/services/balance';
import { formatCount } from '@/utils/currency';
import { messageOf, NoReply } from '@/utils/failure';
import type { ScreenProps } from '@/utils/routes';
import { isArchivedSoon } from './transfers/status';
import { TransferRow } from './transfers/TransferRow';

type TransfersProps = Pick<ScreenProps, 'onNavigate' | 'onBack'>;

/**
 * "as const" keeps the keys as literal types, so that a chosen key fits TransferDirection.
 */
const FILTERS = [
  { key: 'all', label: 'All' },
  { key: 'received', label: 'Received' },
  { key: 'sent', label: 'Sent' },
] as const;

const EMPTY_TITLES: Record<TransferDirection, string> = {
  all: 'No diamond transfers yet',
  received: 'Nobody has sent you diamonds yet',
  sent: 'You have not sent any diamonds yet',
};

/** These refusals mean that the transfer has changed since the list was loaded. */
const OUTDATED_CODES = ['transfer_not_pending', 'transfer_expired'];

const UNCONFIRMED = 'Not confirmed yet. Check before you try again.';

/** Lists the diamonds that the member has sent and received, to claim or cancel them. */
export default function V1Transfers({ onNavigate: go, onBack }: TransfersProps) {
  const [filter, setFilter] = useState<TransferDirection>('all');
  const transfers = usePages(
    'diamond transfers',
    async ({ offset }) => {
      const rows = await diamondRepository.transfers(filter, offset);
      // A full page is taken as a sign that more follow. With 51 transfers and 50 to a page, the
      // first request gives 50 and asks for more, the second gives 1 and ends it. If the last page
      // is exactly full, one more request returns an empty page.
      return { rows, hasMore: rows.length === TRANSFERS_PER_PAGE };
    },
    [filter],
  );
  // Holds one failure at a time; isLost marks those where it is unknown whether the action was
  // done.
  const [fault, setFault] = useState<{ id: number; text: string; isLost: boolean }>();
  /** Transfers that were claimed or cancelled here. The next list may not show that yet. */
  const [endedIds, setEndedIds] = useState<readonly number[]>([]);
  // The id is made a number again because it goes into endedIds, where includes() compares
  // strictly with the numeric id of a transfer.
  const acting = useOptimisticChanges<'claim' | 'cancel'>((id, action) =>
    claimOrCancel(Number(id), action),
  );

  // Handles the failures of the request itself, so the promise given to useOptimisticChanges is
  // fulfilled after a refusal too. The code after the catch runs for a success and for an outdated
  // transfer.
  async function claimOrCancel(id: number, action: 'claim' | 'cancel'): Promise<void> {
    setFault(undefined);
    try {
      const isClaim = action === 'claim';
      const { transfer } = isClaim
        ? await diamondRepository.claimTransfer(id)
        : await diamondRepository.cancelTransfer(id);
      // A claim reports the net amount that the recipient gets, a cancellation the whole amount
      // that returns to the sender.
      bvAlert(
        'Done',
        isClaim
          ? `${formatCount(transfer.netAmount)} diamonds are now in your wallet.`
          : `${formatCount(transfer.amount)} diamonds are back in your wallet.`,
      );
      void refreshDiamonds();
    } catch (error) {
      const code = messageOf(error);
      const isLost = error instanceof NoReply;
      setFault({ id, text: isLost ? UNCONFIRMED : errorText(code), isLost });
      // The server may have done the action although no reply came, so both the list and the
      // balance are loaded again to show the real state.
      if (isLost) {
        transfers.refresh();
        void refreshDiamonds();
      }
      // After any other failure the transfer keeps its buttons, so the member can try again. An
      // outdated one goes on to be marked as ended, because its claim or cancellation can't
      // succeed any more.
      if (!OUTDATED_CODES.includes(code)) return;
    }
    // Builds on the previous array, because two actions can finish close together and one would
    // otherwise drop the id of the other.
    setEndedIds((previous) => [...previous, id]);
    transfers.refresh();
  }

  /**
   * Returns the error to show. If a reply was lost but the action was done, the transfer shows that
   * itself.
   */
  const problemOf = ({ id, canClaim, canCancel }: DiamondTransfer) =>
    fault?.id === id && (canClaim || canCancel || !fault.isLost) ? fault.text : undefined;

  // Ended transfers stay in the list without their buttons. This also keeps them out of the notice
  // about waiting diamonds below, even if the reloaded list still calls them claimable.
  const rows = (transfers.data?.rows ?? []).map((transfer) =>
    endedIds.includes(transfer.id) ? { ...transfer, canClaim: false, canCancel: false } : transfer,
  );
  // The notices wait for a finished load without an error, so they don't urge the member to act on
  // a list that is being replaced.
  const isLoaded = !transfers.loading && !transfers.error;
  // Used in the empty state and in the footer. The footer needs at least one row, so the button
  // doesn't appear twice.
  const sendButton = <Button title="Send diamonds" onPress={() => go('community-send-diamonds')} />;
  return (
    <Screen title="Diamond transfers" onBack={onBack} scroll={false}>
      <List
        load={transfers}
        rows={rows}
        keyOf={({ id }) => id}
        morePages={transfers.morePages}
        header={
          <>
            <Chips value={filter} options={FILTERS} onChange={setFilter} />
            {isLoaded && rows.some(isArchivedSoon) && (
              <Notice
                tone="blue"
                icon="hourglass-outline"
                text="Some diamonds you were sent are close to being archived. Spend them at a merchant this week to keep them."
              />
            )}
            {isLoaded && rows.some(({ canClaim }) => canClaim) && (
              <Notice
                icon="gift-outline"
                text="You have diamonds waiting. Claim them before the deadline or they go back to whoever sent them."
              />
            )}
          </>
        }
        empty={{
          icon: 'swap-vertical-outline',
          title: EMPTY_TITLES[filter],
          hint: 'Send diamonds to a Brivano member using their email address or phone number.',
          action: sendButton,
        }}
        footer={rows.length > 0 && sendButton}
      >
        {(transfer) => (
          <TransferRow
            transfer={transfer}
            busy={acting.pendingValueOf(transfer.id) !== undefined}
            problem={problemOf(transfer)}
            onClaim={() => acting.change(transfer.id, 'claim')}
            onCancel={() => acting.change(transfer.id, 'cancel')}
          />
        )}
      </List>
    </Screen>
  );
}
