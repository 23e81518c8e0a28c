import { Headline } from '../../member-frame/kit/mint/Headline';
import { Page } from '../../member-frame/kit/mint/Page';

const TEXT =
  'Bidding is done directly from the task detail page. Tap a task to view details and place your bid.';

export default function PlaceBidScreen() {
  return (
    <Page centred>
      <Headline title="Place Bid" text={TEXT} />
    </Page>
  );
}
