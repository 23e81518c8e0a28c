export { AdminHead } from './AdminHead';
export { Field } from './Field';
export { Notice } from './Notice';
export { Select, type SelectOption } from './Select';
export { StatCard } from './StatCard';
export { Steps } from './Steps';
export { stockText, when } from './texts';
