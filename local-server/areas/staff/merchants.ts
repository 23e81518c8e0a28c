/*
 * Answers the staff requests that list shops, show one, save its details and take it through
 * review, pausing and reactivation. The handlers read the parameters, find the shop with
 * merchantOf and leave the change of state to the functions of the shops area. They record the
 * activity after the change has succeeded and build the reply last, so that it shows the new
 * state. The detail of a shop is its list row with more fields. Submitting and approving can be
 * repeated after a lost reply without a second activity.
 */
import { copyNewAnswers } from '@/local-server/areas/applications/shop';
import { notifyOfAddress } from '@/local-server/areas/orders/due';
import { coverOf, merchantById } from '@/local-server/areas/shops';
import { itemsOf } from '@/local-server/areas/shops/listings';
import {
  addressOf,
  approveMerchant,
  categoryOf,
  isListed,
  merchantCode,
  pinReply,
  publicAddress,
  reactivateMerchant,
  requestChanges,
  submitForReview,
  suspendMerchant,
  whyUnlisted,
} from '@/local-server/areas/shops/merchants';
import { papersReply } from '@/local-server/areas/shops/papers';
import {
  CHECKS,
  type Checks,
  type Merchant,
  type MerchantState,
  type Paper,
} from '@/local-server/areas/shops/state';
import { countByFilter, type Filters } from '@/local-server/kernel/filters';
import { choiceParam, idParam, textParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { Refusal, type RpcRoutes, staff } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { list, record, text, type Wire } from '@/utils/json';
import { kenyanDate, toServerTime } from '@/utils/time';
import { noteActivity } from './activity';
import { listingRow } from './listingReply';
import { firstMatches } from './lists';
import { refuseIncomplete, saveMerchant } from './saveMerchant';

/**
 * The wording differs from the state names: an approved shop reads "Active" and a suspended one
 * "Paused". The Record type demands a label for each new state.
 */
const LABELS: Record<MerchantState, string> = {
  draft: 'Draft',
  pending_review: 'Pending review',
  approved: 'Active',
  rejected: 'Changes requested',
  suspended: 'Paused',
  left: 'Owner left',
};

/**
 * Makes a filter that accepts a shop in one of the given states.
 */
const hasState =
  (...states: MerchantState[]) =>
  ({ state }: Merchant) =>
    states.includes(state);

/**
 * The keys are the accepted values of the status parameter and the names of the counts. A shop
 * whose owner left appears under "all" alone, so the other counts need not add up to it.
 */
const FILTERS: Filters<Merchant> = {
  all: () => true,
  active: hasState('approved'),
  pending: hasState('pending_review'),
  // Somebody still has to complete both of these.
  draft: hasState('draft', 'rejected'),
  paused: hasState('suspended'),
};

const SORTS = ['newest', 'oldest', 'name', 'listings'] as const;

/**
 * Drafts and paused listings count too; archived ones do not.
 */
const countListings = (world: World, { id }: Merchant): number =>
  itemsOf(world, id).filter(({ state }) => state !== 'archived').length;

/**
 * The state and is_listed are sent separately because an approved shop can still be hidden from
 * members, for instance while it has no photo.
 */
const merchantRow = (world: World, merchant: Merchant) => ({
  id: merchant.id,
  code: merchantCode(merchant),
  name: merchant.name,
  category: categoryOf(world, merchant),
  category_id: merchant.categoryId,
  address_text: addressOf(merchant),
  state: merchant.state,
  status_label: LABELS[merchant.state],
  is_listed: isListed(world, merchant),
  listing_count: countListings(world, merchant),
  photo_url: coverOf(merchant),
  created_at: toServerTime(merchant.createdAt),
  submitted_at: merchant.submittedAt ? toServerTime(merchant.submittedAt) : null,
});

/**
 * Sends whether there is a paper and its name, not its contents. A missing paper gives false and
 * an empty name.
 */
const documentReply = (paper?: Paper) => ({ present: !!paper, name: paper?.name ?? '' });

/**
 * The shop's phone is stored without a plus and gets one unless it is empty. The owner's phone
 * gets one just in front of 254, so "254722000111" becomes "+254722000111" and text that starts
 * otherwise stays as it is. A permit stands in for the registration when that is missing. Archived
 * listings are left out, as in the count of the row.
 */
const merchantDetail = (world: World, merchant: Merchant) => ({
  ...merchantRow(world, merchant),
  phone: merchant.phone && `+${merchant.phone}`,
  email: merchant.email,
  about: merchant.about,
  ...pinReply(merchant),
  is_online_only: merchant.isOnlineOnly,
  verified_on: merchant.verifiedAt ? kenyanDate(merchant.verifiedAt) : null,
  owner: {
    name: merchant.owner.name,
    phone: merchant.owner.phone.replace(/^(?=254)/, '+'),
    role: merchant.owner.role,
    id_number: merchant.owner.idNumber,
    id_last4: merchant.owner.idNumber.slice(-4),
  },
  documents: {
    registration: documentReply(
      merchant.documents.registration_doc ?? merchant.documents.permit_doc,
    ),
    kra: documentReply(merchant.documents.kra_doc),
  },
  ...extraFields({ papers: papersReply(world, merchant) }),
  review: {
    note: merchant.vetting.note,
    changes_requested: merchant.vetting.reasons.join(', '),
    checks: merchant.vetting.checks,
  },
  listings: itemsOf(world, merchant.id)
    .filter(({ state }) => state !== 'archived')
    .map((item) => listingRow(world, item)),
});

function merchantsReply(world: World, params: Wire) {
  const query = textParam(params, 'q').toLowerCase();
  const sort = params.sort === undefined ? 'newest' : choiceParam(params, 'sort', SORTS);

  const { merchants: shops, categories } = world.state.market;
  // Built once per request, so the search does not go through the categories again for each shop.
  const categoryNames = new Map(categories.map(({ id, name }) => [id, name]));
  const countOf = (merchant: Merchant) => countListings(world, merchant);
  const comparators: Record<(typeof SORTS)[number], (a: Merchant, b: Merchant) => number> = {
    newest: (a, b) => b.createdAt - a.createdAt || b.id - a.id,
    oldest: (a, b) => a.createdAt - b.createdAt || a.id - b.id,
    name: (a, b) => a.name.localeCompare(b.name),
    // Shops with the most listings come first, and the name decides between equal numbers. The
    // count runs for both shops in each comparison, so itemsOf has to stay fast.
    listings: (a, b) => countOf(b) - countOf(a) || a.name.localeCompare(b.name),
  };
  // Searches the four texts as one, with line breaks between them so that a one-line query cannot
  // match across two. An unknown category adds an empty line, since join turns undefined into
  // nothing.
  const isMatch = (merchant: Merchant) =>
    [
      merchant.name,
      merchantCode(merchant),
      categoryNames.get(merchant.categoryId),
      addressOf(merchant),
    ]
      .join('\n')
      .toLowerCase()
      .includes(query);
  // Without a query this is the stored array itself. That works because firstMatches filters it
  // into a new array before sorting; sorting it directly would reorder the state.
  const matches = query ? shops.filter(isMatch) : shops;
  const { total, rows } = firstMatches(matches, FILTERS, params, comparators[sort]);
  return {
    success: true,
    // The page shows these counts at its top, whatever is searched for.
    counts: countByFilter(shops, FILTERS),
    total,
    merchants: rows.map((merchant) => merchantRow(world, merchant)),
  };
}

/**
 * Throws for an unknown id, so the handlers that start with it stop before they change anything.
 */
function merchantOf(world: World, params: Wire): Merchant {
  const merchant = merchantById(world, idParam(params, 'merchant_id'));
  if (!merchant) throw new Refusal('not_found', 'We could not find that merchant.');
  return merchant;
}

/**
 * The result has an entry for each name in CHECKS. Just the value true counts as checked: a
 * missing entry, 1 or "true" gives false, and names that are not in CHECKS are dropped.
 */
function checksIn(params: Wire): Checks {
  const checks = record(params.checks);
  return Object.fromEntries(CHECKS.map((name) => [name, checks[name] === true])) as Checks;
}

/**
 * Blank reasons are dropped before the limit of ten is applied, so they take no places: of twelve
 * reasons with three blank ones, nine remain. Trimming comes before the cut, so leading spaces do
 * not use up the 200 characters.
 */
const reasonsIn = (params: Wire): string[] =>
  list(params.reasons)
    .map((reason) => text(reason).trim().slice(0, 200))
    .filter(Boolean)
    .slice(0, 10);

export const merchantRoutes: RpcRoutes = {
  '/api/v1/admin/community/merchants': staff(({ world }, params) => merchantsReply(world, params)),

  '/api/v1/admin/community/merchant': staff(({ world }, params) => ({
    success: true,
    merchant: merchantDetail(world, merchantOf(world, params)),
  })),

  '/api/v1/admin/community/merchant/save': staff(({ world, caller }, params) => {
    // Leaving out the id creates a shop. An id that is given but unknown is refused rather than
    // treated as a new shop.
    const editedMerchant = params.merchant_id === undefined ? undefined : merchantOf(world, params);
    // Has to be read before the save, after which the shop has its new address.
    const previousAddress = editedMerchant && publicAddress(editedMerchant);
    const { merchant, created } = saveMerchant(world, params, editedMerchant);
    // Compared with undefined because an earlier address may be an empty string, which still
    // counts as an edit. A new shop has no earlier address and is skipped.
    if (previousAddress !== undefined) notifyOfAddress(world, merchant, previousAddress);
    noteActivity(world, caller, created ? 'merchant_created' : 'merchant_edited', [
      'merchant',
      merchant,
    ]);
    // The reason loses its full stop and its first capital to fit into that sentence: "Add a photo
    // of the shop." becomes "add a photo of the shop". An empty reason stays empty.
    return {
      success: true,
      merchant_id: merchant.id,
      code: merchantCode(merchant),
      created,
      is_listed: isListed(world, merchant),
      // Ends a sentence: "Not shown to members yet: publish your first listing."
      listing_problem: whyUnlisted(world, merchant)
        .replace(/\.$/, '')
        .replace(/^./, (first) => first.toLowerCase()),
      notice: null,
    };
  }),

  '/api/v1/admin/community/merchant/submit': staff(({ world, caller }, params) => {
    const merchant = merchantOf(world, params);
    if (params.confirm !== true) throw new Refusal('unconfirmed', 'Confirm the details first.');
    // Comes before the check for completeness so that answers copied here count towards it.
    copyNewAnswers(world, merchant);
    refuseIncomplete(merchant);
    // After a lost reply this is called again, when the shop is already waiting.
    if (merchant.state !== 'pending_review') {
      // Kept inside the condition together with the activity, so a repeated call neither submits
      // again nor adds a second entry.
      submitForReview(world, merchant);
      noteActivity(world, caller, 'merchant_submitted', ['merchant', merchant]);
    }
    return { success: true, merchant: merchantRow(world, merchant) };
  }),

  '/api/v1/admin/community/merchant/approve': staff(({ world, caller }, params) => {
    const merchant = merchantOf(world, params);
    const comment = textParam(params, 'note');
    const { already, published, token } = approveMerchant(
      world,
      merchant,
      comment,
      checksIn(params),
      caller.id,
    );
    // Approving a shop that is already approved still gets a full reply, but it is recorded once.
    if (!already) noteActivity(world, caller, 'merchant_approved', ['merchant', merchant]);
    // The reason is worded for the owner, so "your" becomes "the" for staff. The word boundaries
    // keep "yours" as it is.
    return {
      success: true,
      already,
      merchant: merchantRow(world, merchant),
      published: published.map((item) => listingRow(world, item)),
      listed: isListed(world, merchant),
      listed_reason: whyUnlisted(world, merchant).replace(/\byour\b/g, 'the'),
      merchant_token: token,
      owner_notified: !!merchant.ownerId,
    };
  }),

  '/api/v1/admin/community/merchant/request-changes': staff(({ world, caller }, params) => {
    const merchant = merchantOf(world, params);
    // The reasons keep the order in which they were sent, and the detail later shows them joined
    // with commas.
    requestChanges(world, merchant, reasonsIn(params), textParam(params, 'note'));
    noteActivity(world, caller, 'merchant_changes_requested', ['merchant', merchant]);
    return { success: true, merchant: merchantRow(world, merchant) };
  }),

  '/api/v1/admin/community/merchant/set-state': staff(({ world, caller }, params) => {
    const merchant = merchantOf(world, params);
    // With two accepted values, the else below can only mean reactivate.
    const action = choiceParam(params, 'action', ['pause', 'reactivate']);
    if (action === 'pause') suspendMerchant(world, merchant);
    else reactivateMerchant(world, merchant);
    // Gives merchant_pause or merchant_reactivate. If the change is refused with an error, this is
    // not reached and no activity is recorded.
    noteActivity(world, caller, `merchant_${action}`, ['merchant', merchant]);
    return { success: true, merchant: merchantRow(world, merchant) };
  }),
};
