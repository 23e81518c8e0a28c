import type { ScreenProps } from '@/utils/routes';
import { DetailsForm } from './DetailsForm';
import { StorePage } from './StorePage';

/** What members see of the shop. Some changes need Brivano's approval first. */
export default function MerchantStoreDetails(props: Pick<ScreenProps, 'onNavigate' | 'onBack'>) {
  return (
    <StorePage title="Business details" sub="What customers see on your public store." {...props}>
      {(store, refresh) => <DetailsForm store={store} onSaved={refresh} onBack={props.onBack} />}
    </StorePage>
  );
}
