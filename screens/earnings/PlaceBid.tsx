/*
 * Shows a fixed message directing members to the task detail page, where bids are made; it takes
 * no props.
 */
import { Headline } from '@/member-frame/kit/mint/Headline';
import { MintPage } from '@/member-frame/kit/mint/MintPage';

const TEXT =
  'Bidding is done directly from the task detail page. Tap a task to view details and place your bid.';

export default function PlaceBidScreen() {
  return (
    <MintPage centred>
      <Headline title="Place Bid" text={TEXT} />
    </MintPage>
  );
}
