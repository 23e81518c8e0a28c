export { AdminHead } from './AdminHead';
export { type ChipOption, Chips } from './Chips';
export { Field } from './Field';
export { Notice } from './Notice';
export { Select, type SelectOption } from './Select';
export { StatCard } from './StatCard';
export { StatusPill } from './StatusPill';
export { Steps } from './Steps';
export { stockText, when } from './texts';
