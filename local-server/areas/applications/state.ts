import type { Delivery, Hours, Merchant, Papers } from '@/local-server/areas/shops/state';

/** Numbers, texts and flags, with the app's field names. */
export type Answers = Record<string, unknown> & {
  hours?: Hours;
  delivery_area_mode?: Delivery['areaMode'];
  delivery_fee_mode?: Delivery['feeMode'];
};

/** A member's application to sell. Staff review the shop that is made from it. */
export interface Application {
  id: number;
  userId: number;
  /** The furthest step that the member has reached. */
  step: number;
  answers: Answers;
  /** Photos of the owner and documents, which only staff may see. */
  papers: Papers;
  /** The cover and the logo. */
  files: Record<string, string>;
  photos: string[];
  /** Undefined before the first submission. */
  merchantId?: number;
  /** The shop's details from the last submission. */
  submitted?: Partial<Merchant>;
  submittedAt?: number;
  resubmittedAt?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    applications: Application[];
  }
}
