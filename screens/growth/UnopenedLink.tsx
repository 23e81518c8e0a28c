import { Button } from '@/member-frame/kit';
import { toMemberText } from '@/member-frame/kit/errorText';
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';

interface UnopenedLinkProps {
  symbol: string;
  error: string;
  /** Shown if the error has no message. */
  failure: string;
  /** Undefined if trying again wouldn't help. */
  onRetry?: () => void;
  /** The title of the main button, which opens another page. */
  title: string;
  onPress: () => void;
}

/** Shown if a friend's link could not be opened. */
export function UnopenedLink({
  symbol,
  error,
  failure,
  onRetry,
  title,
  onPress,
}: UnopenedLinkProps) {
  return (
    <MintPage centred>
      <Headline symbol={symbol} title={toMemberText(error, failure)} />
      <Button title={title} onPress={onPress} style={{ marginBottom: 8 }} />
      {onRetry && <Button title="Try again" variant="secondary" onPress={onRetry} />}
    </MintPage>
  );
}
