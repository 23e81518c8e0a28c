/*
 * Loads one merchant and shows it to staff, with the review steps added while it is pending. The
 * loaded record goes into a local copy, and everything on the screen draws from that copy, so the
 * result of an action appears before the next load is back. The review hook and the footer both
 * report their results here, where they change the copy, load again or move to another screen.
 */
import { useRef } from 'react';
import { View } from 'react-native';
import { Async, Button, Screen } from '@/member-frame/kit';
import { AdminHead, PortalNotice } from '@/member-frame/kit/portal';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { useLocalCopy } from '@/member-frame/kit/useLocalCopy';
import { type AdminMerchantRecord, adminApi } from '@/screens/staff/calls';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Footer, hasActions } from './Footer';
import { Identity } from './Identity';
import { Listings } from './Listings';
import { Checklist, Reasons, ReviewNote } from './Review';
import { Settings } from './Settings';
import { useReview } from './useReview';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onBack'>;

/** One merchant, which staff review and approve here, and can pause or edit later. */
export default function AdminMerchant({ params, onNavigate, onBack }: Props) {
  const read = () => adminApi.merchant(number(params.merchantId));
  // Doesn't load again when staff come back from a document: they have checked the merchant as it
  // was.
  const load = useAsync(read, [params.merchantId], { isForm: true });
  // Undefined until the first load is done, so the code below has to allow for a missing merchant.
  // It also takes the place of the loaded data in what the content is drawn from; otherwise local
  // changes wouldn't be seen.
  const [merchant, change] = useLocalCopy(load.data);
  // Points at the checklist, so that the message about missing checks can be tied to the place
  // where they are made.
  const checklistRef = useRef<View>(null);
  // Approval leaves for the result screen and takes the answer along. A newer record replaces the
  // local copy outright, and other changes load the merchant again.
  const review = useReview(merchant, {
    onApproved: (result) =>
      onNavigate('admin-merchant-approved', { result, merchantId: result.merchant.id }),
    onNewer: (newer) => change(() => newer),
    onChange: load.refresh,
  });
  // Does nothing until the merchant is there.
  const edit = () => merchant && onNavigate('admin-merchant-new', { merchantId: merchant.id });
  // False while loading too. It turns on the checklist, the note and the reasons, as well as the
  // message that appears while fewer than four checks are done.
  const isPending = merchant?.state === 'pending_review';
  return (
    <Screen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      missing={
        isPending &&
        review.doneCount < 4 && { text: 'Complete all four checks first.', field: checklistRef }
      }
      footer={
        merchant &&
        hasActions(merchant) && (
          <Footer
            merchant={merchant}
            review={review}
            onNavigate={onNavigate}
            onChange={(row) => {
              // The row is laid over the previous record, so fields it doesn't carry are kept
              // until the load that follows brings the full record.
              change((previous) => previous && { ...previous, ...row });
              load.refresh();
            }}
          />
        )
      }
    >
      <Async load={{ ...load, data: merchant }}>
        {(current) => (
          <>
            <AdminHead
              title={isPending ? 'Review merchant' : current.name}
              action={
                isLive(current) && <Button title="Edit" icon="create-outline" onPress={edit} />
              }
            />
            <Identity merchant={current} />
            <HiddenNotice merchant={current} onEdit={edit} />
            {isPending && (
              <View ref={checklistRef}>
                <Checklist merchant={current} review={review} />
              </View>
            )}
            <Settings merchant={current} />
            <Listings merchant={current} onNavigate={onNavigate} />
            {isPending && <ReviewNote review={review} />}
            {isPending && review.reasons && (
              <Reasons review={review} selectedReasons={review.reasons} />
            )}
          </>
        )}
      </Async>
    </Screen>
  );
}

/**
 * Decides who can be edited from the heading: a pending or rejected merchant gets no Edit button
 * there.
 */
const isLive = ({ state }: AdminMerchantRecord) => state === 'approved' || state === 'suspended';

/** Says why members can't find the merchant, if somebody has to do something about it. */
function HiddenNotice({ merchant, onEdit }: { merchant: AdminMerchantRecord; onEdit: () => void }) {
  // Covers two cases. A rejected merchant who was asked for changes gets that request repeated,
  // and an approved one that isn't listed is told what it still needs. Any other state shows
  // nothing, including a rejection without a request.
  const { state, review, isListed, photoUrl } = merchant;
  if (state === 'rejected' && review.changesRequested) {
    return <PortalNotice text={`Changes requested: ${review.changesRequested}`} />;
  }
  if (state !== 'approved' || isListed) return null;
  // With a photo only the offer or listing is named. Without one the photo is named too, and a
  // button below opens the edit screen to add it.
  const requirements = photoUrl
    ? 'a live offer or a published listing'
    : 'a photo, and a live offer or a published listing';
  return (
    <>
      <PortalNotice text={`Approved, but not shown to members yet: it needs ${requirements}.`} />
      {!photoUrl && <Button title="Add a photo" icon="camera-outline" onPress={onEdit} />}
    </>
  );
}
