import type { Delivery, Hours, Merchant, Papers } from '../market/state';

/** Numbers, texts and flags under the names that the app has for them. */
export type Answers = Record<string, unknown> & {
  hours?: Hours;
  delivery_area_mode?: Delivery['areaMode'];
  delivery_fee_mode?: Delivery['feeMode'];
};

/** A member's wish to sell. What staff review is the shop that is made from it. */
export interface Application {
  id: number;
  userId: number;
  /** How far the member has come. */
  step: number;
  answers: Answers;
  /** Photos of a person, and documents: for staff alone. */
  papers: Papers;
  /** The cover and the logo. */
  files: Record<string, string>;
  photos: string[];
  /** None before the first submission. */
  merchantId?: number;
  /** What the last submission made of the shop. */
  handedIn?: Partial<Merchant>;
  submittedAt?: number;
  resubmittedAt?: number;
}

declare module '../../kernel/world' {
  interface State {
    applications: Application[];
  }
}
