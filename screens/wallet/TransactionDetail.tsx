/*
 * Renders one transaction as a receipt, straight from the route params when they carry the whole
 * record and otherwise after loading it by id. Both paths end in the same `Receipt`, so they look
 * alike and report a failed share in the same way.
 */
import { readTransaction, toTransaction, type WalletTransaction } from '@/member-frame/data/cash';
import { Button, EmptyState, LoadingState } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { MintPage } from '@/member-frame/kit/mint/MintPage';
import { useAsync } from '@/member-frame/kit/useAsync';
import { bvAlert } from '@/services/alert';
import { messageOf } from '@/utils/failure';
import { firstFilled, isRecord, text } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { ReceiptCard } from './history/ReceiptCard';

type Props = Pick<ScreenProps, 'params' | 'onBack'>;

function showShareFailure(error: unknown): void {
  const words = messageOf(error);
  // This exact message means the member backed out of sharing, so it raises no alert. Any other
  // wording does.
  if (words !== 'User did not share') bvAlert('Share failed', words);
}

/** Shows the receipt of one transaction. Loads it if the params only contain its id. */
export default function TransactionDetailScreen({ params, onBack }: Props) {
  const id = text(firstFilled(params.txId, params.tx_id));
  // With neither a record nor an id there is nothing to load, so the receipt is shown then too,
  // from whatever `toTransaction` makes of `params.tx`.
  const hasTransaction = isRecord(params.tx) || !id;
  return (
    <MintPage title="Receipt" onBack={onBack}>
      {hasTransaction ? (
        <Receipt movement={toTransaction(params.tx)} />
      ) : (
        <FetchedReceipt id={id} onBack={onBack} />
      )}
    </MintPage>
  );
}

const Receipt = ({ movement }: { movement: WalletTransaction }) => (
  <ReceiptCard movement={movement} view="page" onFailed={showShareFailure} />
);

function FetchedReceipt({ id, onBack }: { id: string; onBack: () => void }) {
  const { data, error } = useAsync(() => readTransaction(id), [id]);
  // Data wins over an error. Having neither means that the load is still running.
  if (data) return <Receipt movement={data} />;
  if (!error) return <LoadingState label="Loading transaction..." />;
  return (
    <EmptyState
      emoji="😔"
      title={toMemberText(error, 'Failed to load transaction')}
      action={<Button title="Go Back" onPress={onBack} />}
    />
  );
}
