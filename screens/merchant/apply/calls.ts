import { api } from '@/api/backend';
import {
  flag,
  listOf,
  maybeNumberFrom,
  maybeTextFrom,
  numberFrom,
  recordOf,
  textFrom,
} from '@/api/fields';
import { callWithFiles } from '@/api/files';
import { CHECK_CONNECTION, Unconfirmed } from '@/utils/failure';
import { isRecord, list, number, record, records, text } from '@/utils/json';
import { type Reply, requireReply } from '@/utils/reply';

const PATH = '/api/v1/community/merchant-application';

/** The title of each step, by its number. */
export const STEP_TITLES = [
  '',
  'Set up your merchant account',
  'Business details',
  'Business location',
  'Owner details',
  'Verify your identity',
  'Business documents',
  'Store profile',
  'Business operations',
  'Delivery setup',
  'Payout setup',
  'Review and submit',
] as const;

export const LAST_STEP = STEP_TITLES.length - 1;

export type ReviewerRequest = ReturnType<typeof toRequest>;

const toRequest = recordOf({
  step: maybeNumberFrom('step'),
  reason: textFrom('reason'),
  note: maybeTextFrom('note'),
});

export type MerchantApplication = ReturnType<typeof toApplication>;

const toApplication = recordOf({
  id: numberFrom('id'),
  ref: textFrom('ref'),
  /** "draft", "changes" or "approved". Any other word means that it is under review. */
  state: textFrom('state'),
  /** The step at which a draft continues. */
  step: numberFrom('step'),
  merchantId: maybeNumberFrom('merchant_id'),
  merchantCode: textFrom('merchant_code'),
  merchantState: textFrom('merchant_state'),
  /** Whether the shop has published a listing. */
  hasPublished: flag('has_published'),
  submittedAt: textFrom('submitted_at'),
  resubmittedAt: textFrom('resubmitted_at'),
  stepsDone: ({ steps_done }) => list(steps_done).map((step) => number(step)),
  requests: listOf('requests', toRequest),
  /** The saved answers. For a file, they only say that there is one. */
  values: ({ values }) => record(values),
});

/** Whether the member can still change it. */
export const isEditable = ({ state }: MerchantApplication): boolean =>
  state === 'draft' || state === 'changes';

export interface Category {
  id: number;
  name: string;
}

export interface MissingField {
  field: string;
  message: string;
}

export interface SaveResult {
  application: MerchantApplication | undefined;
  missing: MissingField[];
}

export const applyApi = {
  get: async () => toApplicationPage(await api.read(PATH)),

  start: async () => toApplicationPage(await api.call(`${PATH}/start`)),

  /** Pass `advance` if the member continues to the next step. */
  async save(step: number, values: object, advance = false): Promise<SaveResult> {
    const params = { step, values, advance };
    // The request can be repeated: saving the same answers again changes nothing.
    const reply = requireSaved(
      await callWithFiles('merchant-application', `${PATH}/save`, params, { isRepeatable: true }),
    );
    const missing = records(reply.missing);
    return {
      application: applicationIn(reply),
      missing: missing.map(({ field, message }) => ({
        field: text(field),
        message: text(message),
      })),
    };
  },

  submit: async () => applicationIn(requireSaved(await api.call(`${PATH}/submit`))),
};

function toApplicationPage(data: Reply | null) {
  const reply = requireSaved(data);
  const categories = records(record(reply.options).categories);
  return {
    application: applicationIn(reply),
    categories: categories.map(({ id, name }): Category => ({ id: number(id), name: text(name) })),
  };
}

/** Undefined for a member who hasn't applied. */
const applicationIn = ({ application }: Reply) =>
  isRecord(application) ? toApplication(application) : undefined;

function requireSaved(reply: Reply | null): Reply {
  if (!isRecord(reply)) throw new Unconfirmed(CHECK_CONNECTION);
  return requireReply(reply, 'That could not be saved.');
}
