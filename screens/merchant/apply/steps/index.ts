import type { ReactNode } from 'react';
import { Business } from './Business';
import { Contact } from './Contact';
import { Delivery } from './Delivery';
import { Documents } from './Documents';
import { Identity } from './Identity';
import { Location } from './Location';
import { Operations } from './Operations';
import { Owner } from './Owner';
import { Payout } from './Payout';
import { Review } from './Review';
import { StorePhotos } from './StorePhotos';
import type { StepProps } from './step';

/** The forms of the steps, in their order. */
export const STEP_FORMS: readonly ((props: StepProps) => ReactNode)[] = [
  Contact,
  Business,
  Location,
  Owner,
  Identity,
  Documents,
  StorePhotos,
  Operations,
  Delivery,
  Payout,
  Review,
];
