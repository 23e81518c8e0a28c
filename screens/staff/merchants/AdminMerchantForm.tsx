import { Async, Button, Screen } from '../../../member-frame/kit';
import { useLeave } from '../../../member-frame/kit/forms/useLeave';
import { AdminHead, PortalNotice, Steps } from '../../../member-frame/kit/portal';
import type { PageProps } from '../../../member-frame/kit/Screen';
import { useAsync } from '../../../member-frame/kit/useAsync';
import { useFileCleanup } from '../../../member-frame/kit/useFileCleanup';
import { number } from '../../../utils/json';
import type { ScreenProps } from '../../../utils/routes';
import { adminApi } from '../calls';
import { Business } from './form/Business';
import { Footer } from './form/Footer';
import { Owner } from './form/Owner';
import { type FillingProps, useMerchantForm } from './form/useMerchantForm';

type Props = Pick<ScreenProps, 'params' | 'onNavigate' | 'onForward' | 'onBack'>;

/** Creates a merchant and submits it for review, or edits one. */
export default function AdminMerchantForm({ params, ...ways }: Props) {
  const merchantId = number(params.merchantId) || undefined;
  const load = useAsync(
    () => Promise.all([adminApi.options(), merchantId ? adminApi.merchant(merchantId) : undefined]),
    [merchantId],
    { neverAgain: true },
  );
  if (load.data) {
    const [options, merchant] = load.data;
    return <Filling options={options} merchant={merchant} {...ways} />;
  }
  return (
    <Page isNew={!merchantId} onBack={ways.onBack} footer={<Button title="Continue" disabled />}>
      <Async load={load}>{() => null}</Async>
    </Page>
  );
}

function Filling(props: FillingProps) {
  const { options, merchant, onBack } = props;
  const filling = useMerchantForm(props);
  const { form, step, toBusiness, isLive } = filling;
  const { photo, registration, kra } = form.values;
  useFileCleanup(photo, () => form.change({ photo: undefined }));
  useFileCleanup(registration?.file, () => form.change({ registration: undefined }));
  useFileCleanup(kra?.file, () => form.change({ kra: undefined }));
  const wishes = merchant?.review.changesRequested;
  const words = 'What you entered since the last save will be lost.';
  const leave = useLeave(form.changed, onBack, { form: form.name, words });
  return (
    <Page
      isNew={!merchant}
      isLive={isLive}
      step={step}
      scrollRef={form.scrollRef}
      onBack={step === 1 ? leave : toBusiness}
      missing={step === 2 && !filling.isReady && !filling.busy && OWNER_MISSING}
      footer={<Footer {...filling} resubmits={!!wishes} />}
    >
      {wishes && <PortalNotice text={`Changes requested: ${wishes}`} />}
      {step === 1 ? (
        <Business {...filling} options={options} merchant={merchant} />
      ) : (
        <Owner {...filling} options={options} />
      )}
    </Page>
  );
}

const OWNER_MISSING = {
  words: 'Owner details, both documents and the confirmation are needed to create the merchant.',
};

interface HeadedProps extends PageProps {
  isNew: boolean;
  isLive?: boolean;
  step?: number;
  onBack: () => void;
}

function Page({ isNew, isLive, step = 1, children, ...page }: HeadedProps) {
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
