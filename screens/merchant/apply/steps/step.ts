import type { Place } from '../../../../member-frame/kit/forms/showPlace';
import type { Navigate } from '../../../../utils/routes';
import type { Answers } from '../answers';
import type { Category, MerchantApplication } from '../calls';

/** A question on the page: `<Field label="Area" {...field('area')} />`. */
export interface Question {
  value: unknown;
  onChange: (answer: unknown) => void;
  /** What the server finds wrong with the answer, in words. */
  error: string | undefined;
  /** Lets the page go to a problem. */
  ref: (place: Place | null) => void;
}

export interface StepProps {
  field: (name: string) => Question;
  /** The answers of this step as they stand on the page. */
  answers: Answers;
  /** Changes several at once. */
  change: (some: Answers) => void;
  /** As the server has it; `values` holds the answers of all steps. */
  application: MerchantApplication;
  categories: readonly Category[];
  onNavigate: Navigate;
}
