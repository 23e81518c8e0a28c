export { AdminHead, MerchantHead } from './AdminHead';
export { Check } from './Check';
export { Field, Select } from './Field';
export { Notice } from './Notice';
export { StatCard } from './StatCard';
export { Steps } from './Steps';
export { stockText, when } from './texts';
