/*
 * Presents selling to the member and offers one button that fits the state of their application.
 * The application is loaded once for the page, and the footer waits for that load to finish
 * without an error, so that nobody is invited to start an application they already have. Workplace
 * loads its own data separately, so its notice can appear before or after the rest.
 */
import { Async, Button } from '@/member-frame/kit';
import { Notice } from '@/member-frame/kit/Notice';
import { NOTHING_DONE } from '@/member-frame/kit/once';
import { useAction } from '@/member-frame/kit/useAction';
import { pullToRefresh, useAsync } from '@/member-frame/kit/useAsync';
import { staffInvites, workspaceApi } from '@/screens/merchant/calls';
import { NOT_MERCHANT, orNotMerchant } from '@/screens/merchant/gate';
import type { Navigate, ScreenProps } from '@/utils/routes';
import { ApplyScreen } from './ApplyScreen';
import { applyApi, LAST_STEP, type MerchantApplication } from './calls';
import { Overview } from './Overview';

/**
 * Invites the member to sell on Brivano. The button continues their application, if they have one.
 */
export default function MerchantApplyIntro({
  onNavigate,
  onBack,
}: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  const load = useAsync(applyApi.get, []);
  const { data, loading, error } = load;
  return (
    <ApplyScreen
      onBack={onBack}
      refresh={pullToRefresh(load)}
      footer={
        data &&
        !loading &&
        !error && <ApplicationButton application={data.application} onNavigate={onNavigate} />
      }
    >
      <Workplace onNavigate={onNavigate} />
      <Async load={load}>{() => <Overview />}</Async>
    </ApplyScreen>
  );
}

/** Links to the shop whose team the member is on, and to invitations from shops. */
function Workplace({ onNavigate }: { onNavigate: Navigate }) {
  // Just the data of these two loads is used. While they run, or if they fail, no notice appears
  // and the page goes on working.
  const { data: shop } = useAsync(() => orNotMerchant(workspaceApi.dashboard()), []);
  const { data: invites = [] } = useAsync(staffInvites.list, []);
  // Invitations take priority over the link to a shop. Two of them, from A and B, are joined into
  // one notice: "A, B invited you to join the team."
  if (invites.length > 0) {
    return (
      <Notice
        icon="storefront-outline"
        title="Shop invitation"
        text={`${invites.map(({ merchant }) => merchant).join(', ')} invited you to join the team.`}
        onPress={() => onNavigate('merchant-staff-invite')}
      />
    );
  }
  // Past this line the member is known to be on a shop's staff. An owner gets no notice here.
  if (!shop || shop === NOT_MERCHANT || shop.role !== 'staff') return null;
  return (
    <Notice
      icon="storefront-outline"
      title="Go to your store"
      text={`You're on the team of ${shop.name}.`}
      onPress={() => onNavigate('merchant-dashboard')}
    />
  );
}

interface ApplicationButtonProps {
  application: MerchantApplication | undefined;
  onNavigate: Navigate;
}

function ApplicationButton({ application, onNavigate }: ApplicationButtonProps) {
  // This hook has to stay above the returns below, because React needs the same hooks in the same
  // order on every render.
  const starting = useAction(() => applyApi.start(), {
    alert: 'Could not start',
    once: {
      name: 'start of a shop application',
      describe: () => ['your application', 'started'],
      // Tells whether a start took effect by loading the application again: the page if one
      // exists, otherwise NOTHING_DONE.
      check: async () => {
        const page = await applyApi.get();
        return page.application ? page : NOTHING_DONE;
      },
      awayButton: 'Continue',
    },
    onDone: () => onNavigate('merchant-apply', { step: 1 }),
  });
  if (!application) {
    return (
      <Button
        title={starting.busy ? 'Starting…' : 'Start application'}
        busy={starting.busy}
        onPress={() => void starting.run()}
      />
    );
  }
  const { state, step } = application;
  // The steps open from 1, so a draft at step 0 opens step 1, while one at step 3 opens step 3.
  if (state === 'draft') {
    return (
      <Button
        title={`Resume application (step ${step} of ${LAST_STEP})`}
        onPress={() => onNavigate('merchant-apply', { step: Math.max(1, step) })}
      />
    );
  }
  if (state === 'changes') {
    return (
      <Button title="Answer the reviewer" onPress={() => onNavigate('merchant-apply-changes')} />
    );
  }
  if (state === 'approved') {
    return <Button title="Go to your store" onPress={() => onNavigate('merchant-dashboard')} />;
  }
  // Any state not handled above ends here.
  return (
    <Button
      title="View application status"
      onPress={() => onNavigate('merchant-application-status')}
    />
  );
}
