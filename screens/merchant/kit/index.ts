export { Check, MerchantHead } from '../../../member-frame/kit/portal';
export { Disc } from './Disc';
export { EditRow } from './EditRow';
export { ListingPreview, ListingStatusPill } from './ListingPreview';
export { PinPicker } from './PinPicker';
export { QuickAction } from './QuickAction';
export { StepBar } from './StepBar';
export { Tip } from './Tip';
