import {
  flag,
  listOf,
  maybeTextFrom,
  media,
  numberAsSent,
  numberFrom,
  recordOf,
  textFrom,
  texts,
  toCounts,
} from '@/api/fields';
import type { PickedFile } from '@/member-frame/kit/media';
import { records, type Wire } from '@/utils/json';
import { callStaff, readStaff, requireParts } from './call';
import { toListingRow } from './listings';

export type MerchantRow = ReturnType<typeof toMerchantRow>;
export type AdminMerchantRecord = ReturnType<typeof toMerchant>;
export type AdminOptions = ReturnType<typeof toOptions>;
export type MerchantSaveResult = ReturnType<typeof toSaveResult>;
export type MerchantApprovalResult = ReturnType<typeof toApproval>;
export type ReviewChecks = ReturnType<typeof toChecks>;

const ROW = {
  id: numberFrom('id'),
  code: textFrom('code'),
  name: textFrom('name'),
  category: textFrom('category'),
  categoryId: numberFrom('category_id'),
  addressText: textFrom('address_text'),
  /**
   * "draft", "pending_review", "approved", "rejected" or "suspended". Staff can do nothing in any
   * other state.
   */
  state: textFrom('state'),
  /** The name of the state, as a text from the server. */
  statusLabel: textFrom('status_label'),
  /** Whether members can find it. */
  isListed: flag('is_listed'),
  listingCount: numberFrom('listing_count'),
  photoUrl: media('photo_url'),
  createdAt: textFrom('created_at'),
  submittedAt: textFrom('submitted_at'),
};

const toMerchantRow = recordOf(ROW);

const toOwner = recordOf({
  name: textFrom('name'),
  phone: textFrom('phone'),
  role: textFrom('role'),
  idNumber: textFrom('id_number'),
  idLast4: textFrom('id_last4'),
});

const toDocument = recordOf({ present: flag('present'), name: textFrom('name') });

const toPaper = recordOf({
  check: textFrom('check'),
  label: textFrom('label'),
  fileUrl: media('url'),
});

const toDocuments = recordOf({
  registration: ({ registration }) => toDocument(registration),
  /** The tax certificate. */
  kra: ({ kra }) => toDocument(kra),
});

/** What staff check before they approve a shop. */
const toChecks = recordOf({
  business: flag('business'),
  owner: flag('owner'),
  registration: flag('registration'),
  kra: flag('kra'),
});

const toReview = recordOf({
  note: textFrom('note'),
  /** What the shop was last asked to change. */
  changesRequested: textFrom('changes_requested'),
  checks: ({ checks }) => toChecks(checks),
});

const toMerchant = recordOf({
  ...ROW,
  phone: textFrom('phone'),
  email: textFrom('email'),
  about: textFrom('about'),
  hours: textFrom('hours'),
  latitude: numberAsSent('latitude'),
  longitude: numberAsSent('longitude'),
  isOnlineOnly: flag('is_online_only'),
  verifiedOn: textFrom('verified_on'),
  owner: ({ owner }) => toOwner(owner),
  documents: ({ documents }) => toDocuments(documents),
  /** All documents. Each is for one of the checks. */
  papers: ({ papers }) => records(papers).map(toPaper),
  review: ({ review }) => toReview(review),
  listings: listOf('listings', toListingRow),
});

const toOptions = recordOf({
  merchantCategories: listOf(
    'merchant_categories',
    recordOf({ id: numberFrom('id'), name: textFrom('name') }),
  ),
  itemCategories: texts('item_categories'),
  itemUnits: texts('item_units'),
  ownerRoles: listOf('owner_roles', recordOf({ key: textFrom('key'), label: textFrom('label') })),
});

const toSaveResult = recordOf({
  merchantId: numberFrom('merchant_id'),
  code: textFrom('code'),
  created: flag('created'),
  isListed: flag('is_listed'),
  /** Why members can't find it yet. */
  listingProblem: maybeTextFrom('listing_problem'),
  notice: maybeTextFrom('notice'),
});

const toApproval = recordOf({
  /** Whether it was already approved before this request. */
  already: flag('already'),
  merchant: ({ merchant }) => toMerchantRow(merchant),
  /** The listings that went on sale with the approval. */
  published: listOf('published', toListingRow),
  listed: flag('listed'),
  listedReason: textFrom('listed_reason'),
  /** The shop's access code, which the server sends only once. */
  merchantToken: textFrom('merchant_token'),
  ownerNotified: flag('owner_notified'),
});

/** Only the fields that a save changes. */
export interface MerchantInput {
  merchantId?: number;
  /** For a new merchant, from `newAdminRef`. Each attempt must send the same one. */
  adminRef?: string;
  name?: string;
  categoryId?: number | null;
  phone?: string;
  email?: string;
  addressText?: string;
  latitude?: number | null;
  longitude?: number | null;
  about?: string;
  photo?: PickedFile;
  ownerName?: string;
  ownerPhone?: string;
  ownerRole?: string;
  ownerIdNumber?: string;
  registration?: PickedFile;
  kra?: PickedFile;
}

export interface ListFilter {
  q?: string;
  status?: string;
  sort?: string;
}

/**
 * Whether staff can add listings. They can't if the merchant is paused or gone, as nobody could buy
 * them.
 */
export const takesListings = ({ state }: MerchantRow): boolean =>
  ['draft', 'pending_review', 'approved', 'rejected'].includes(state);

const rowOf = (reply: Wire): MerchantRow => toMerchantRow(requireParts(reply, 'merchant').merchant);

export const merchantsApi = {
  /** The choices in the forms for merchants and listings. */
  options: async () => toOptions(await readStaff('/options')),

  async merchants(filter: ListFilter = {}) {
    const { counts, total, merchants } = await readStaff('/merchants', filter);
    return {
      counts: toCounts(counts),
      total: Number(total) || 0,
      merchants: records(merchants).map(toMerchantRow),
    };
  },

  async merchant(merchantId: number) {
    const { merchant } = await readStaff('/merchant', { merchant_id: merchantId });
    return toMerchant(requireParts(merchant, 'owner', 'review'));
  },

  saveMerchant: async (input: MerchantInput) =>
    toSaveResult(
      await callStaff('/merchant/save', {
        merchant_id: input.merchantId,
        admin_ref: input.adminRef,
        name: input.name,
        category_id: input.categoryId,
        phone: input.phone,
        email: input.email,
        address_text: input.addressText,
        latitude: input.latitude,
        longitude: input.longitude,
        about: input.about,
        photo: input.photo,
        owner_name: input.ownerName,
        owner_phone: input.ownerPhone,
        owner_role: input.ownerRole,
        owner_id_number: input.ownerIdNumber,
        registration: input.registration,
        kra: input.kra,
      }),
    ),

  submitMerchant: async (merchantId: number, confirm: boolean) =>
    rowOf(await callStaff('/merchant/submit', { merchant_id: merchantId, confirm })),

  approveMerchant: async (merchantId: number, note: string | undefined, checks: ReviewChecks) =>
    toApproval(
      requireParts(
        await callStaff('/merchant/approve', { merchant_id: merchantId, note, checks }),
        'merchant',
      ),
    ),

  /**
   * Returns the result of an earlier approval, without the access code, which the server sends only
   * once.
   */
  async approvalOf(merchantId: number) {
    const { merchant } = await readStaff('/merchant', { merchant_id: merchantId });
    const { state, listings, is_listed: listed } = requireParts(merchant);
    const published = records(listings).filter(({ status }) => status === 'active');
    return state === 'approved'
      ? toApproval({ already: true, merchant, published, listed })
      : undefined;
  },

  requestChanges: async (merchantId: number, reasons: string[], note?: string) =>
    rowOf(await callStaff('/merchant/request-changes', { merchant_id: merchantId, reasons, note })),

  setMerchantState: async (merchantId: number, action: 'pause' | 'reactivate') =>
    rowOf(await callStaff('/merchant/set-state', { merchant_id: merchantId, action })),
};
