import type { FieldView } from '@/member-frame/kit/forms/showField';
import type { Answers } from '@/screens/merchant/apply/answers';
import type { Category, MerchantApplication } from '@/screens/merchant/apply/calls';
import type { Navigate } from '@/utils/routes';

/** A question on the page: `<Field label="Area" {...field('area')} />`. */
export interface Question {
  value: unknown;
  onChange: (answer: unknown) => void;
  /** What is wrong with the answer, as a text from the server. */
  error: string | undefined;
  /** Lets the page scroll to a question with an error. */
  ref: (place: FieldView | null) => void;
}

export interface StepProps {
  field: (name: string) => Question;
  /** The answers of this step, as they are on the page. */
  answers: Answers;
  /** Changes several answers at once. */
  change: (changes: Answers) => void;
  /** The saved application. Its `values` have the answers of all steps. */
  application: MerchantApplication;
  categories: readonly Category[];
  onNavigate: Navigate;
}
