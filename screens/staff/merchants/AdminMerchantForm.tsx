/*
 * Loads the choices for the form, and the merchant if there is an id, then shows a form in two
 * steps: business details and owner details. `LoadedForm` is mounted once the data is there and
 * keeps its state in `useMerchantForm`, which it shares with the step's fields and the footer by
 * spreading. `Page` gives the loading view and both steps the same frame, so the heading is in
 * place before the data arrives.
 */
import { Async, Button, Screen } from '@/member-frame/kit';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { AdminHead, PortalNotice, Steps } from '@/member-frame/kit/portal';
import type { PageProps } from '@/member-frame/kit/Screen';
import { useAsync } from '@/member-frame/kit/useAsync';
import { useFileCleanup } from '@/member-frame/kit/useFileCleanup';
import { adminApi } from '@/screens/staff/calls';
import { number } from '@/utils/json';
import type { ScreenProps } from '@/utils/routes';
import { Business } from './form/Business';
import { Footer } from './form/Footer';
import { Owner } from './form/Owner';
import { type LoadedFormProps, useMerchantForm } from './form/useMerchantForm';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Creates a merchant and submits it for review, or edits one. */
export default function AdminMerchantForm({ params, ...props }: Props) {
  // A missing id or 0 becomes undefined, which means a new merchant here and in the checks below.
  const merchantId = number(params.merchantId) || undefined;
  // Both requests run together and the form waits for both, so if one fails, the whole load fails.
  // For a new merchant the second entry is plain undefined, and no merchant is requested.
  const load = useAsync(
    () => Promise.all([adminApi.options(), merchantId ? adminApi.merchant(merchantId) : undefined]),
    [merchantId],
    { neverAgain: true },
  );
  // Mounting the form after the load lets `useMerchantForm` have the options and the merchant from
  // its first render.
  if (load.data) {
    const [options, merchant] = load.data;
    return <LoadedForm options={options} merchant={merchant} {...props} />;
  }
  // The loaded case has returned above, so the child function has nothing to draw and `Async` is
  // here for its other states.
  return (
    <Page isNew={!merchantId} onBack={props.onBack} footer={<Button title="Continue" disabled />}>
      <Async load={load}>{() => null}</Async>
    </Page>
  );
}

function LoadedForm(props: LoadedFormProps) {
  const { options, merchant, onBack } = props;
  const merchantForm = useMerchantForm(props);
  const { form, step, openBusinessStep, isLive } = merchantForm;
  const { photo, registration, kra } = form.values;
  // The three hooks run on both steps, since the values outlive the step that shows them. For the
  // two documents the callback clears the whole entry, not just its `file`.
  useFileCleanup(photo, () => form.change({ photo: undefined }));
  useFileCleanup(registration?.file, () => form.change({ registration: undefined }));
  useFileCleanup(kra?.file, () => form.change({ kra: undefined }));
  const requestedChanges = merchant?.review.changesRequested;
  const words = 'What you entered since the last save will be lost.';
  // This is used for going back from step 1. On step 2, back returns to the business details and
  // nothing is lost, so no warning is needed.
  const leave = useLeave(form.isChanged, onBack, { form: form.name, message: words });
  return (
    <Page
      isNew={!merchant}
      isLive={isLive}
      step={step}
      scrollRef={form.scrollRef}
      onBack={step === 1 ? leave : openBusinessStep}
      missing={step === 2 && !merchantForm.isReady && !merchantForm.busy && OWNER_MISSING}
      footer={<Footer {...merchantForm} resubmits={!!requestedChanges} />}
    >
      {requestedChanges && <PortalNotice text={`Changes requested: ${requestedChanges}`} />}
      {step === 1 ? (
        <Business {...merchantForm} options={options} merchant={merchant} />
      ) : (
        <Owner {...merchantForm} options={options} />
      )}
    </Page>
  );
}

/**
 * Passed as `missing` on step 2 while the form is neither ready nor busy. In other cases `missing`
 * is false.
 */
const OWNER_MISSING = {
  text: 'Owner details, both documents and the confirmation are needed to create the merchant.',
};

interface FormPageProps extends PageProps {
  isNew: boolean;
  isLive?: boolean;
  step?: number;
  onBack: () => void;
}

/**
 * `step` defaults to 1 so that the loading view, which passes none, has the heading of the first
 * step. For a live merchant the subtitle warns about immediate changes and the step counter is
 * left out.
 */
function Page({ isNew, isLive, step = 1, children, ...page }: FormPageProps) {
  const [sub, label] =
    step === 1
      ? ['Create a merchant profile and prepare it for review.', 'Business details']
      : ['Add owner details and submit for review.', 'Owner & review'];
  return (
    // The key makes each step start at the top.
    <Screen key={step} step={step} {...page}>
      <AdminHead
        title={isNew ? 'Add merchant' : 'Edit merchant'}
        sub={isLive ? 'Changes are shown to members as soon as you save.' : sub}
        action={!isLive && <Steps step={step} total={2} label={label} />}
      />
      {children}
    </Screen>
  );
}
