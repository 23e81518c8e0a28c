import { Button } from '../../member-frame/kit';
import { inWords } from '../../member-frame/kit/errorText';
import { Headline } from '../../member-frame/kit/mint/Headline';
import { Page } from '../../member-frame/kit/mint/Page';

interface UnopenedProps {
  sign: string;
  error: string;
  /** For an error without words. */
  failure: string;
  /** None where trying again is of no use. */
  onRetry?: () => void;
  /** The way on from here. */
  title: string;
  onPress: () => void;
}

/** In place of what a friend's link should have opened. */
export function Unopened({ sign, error, failure, onRetry, title, onPress }: UnopenedProps) {
  return (
    <Page centred>
      <Headline sign={sign} title={inWords(error, failure)} />
      <Button title={title} onPress={onPress} style={{ marginBottom: 8 }} />
      {onRetry && <Button title="Try again" variant="secondary" onPress={onRetry} />}
    </Page>
  );
}
