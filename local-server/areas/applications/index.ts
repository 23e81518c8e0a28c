/*
 * Collects what a member says about a shop in numbered steps, and turns it into a shop that staff
 * can review. Each member has one application, which must be started before it can be saved or
 * submitted. The first submission creates the shop, and later ones fill the same shop again. The
 * application stores no state of its own: the shop's state decides whether it is open for changes.
 * Shops that already have an owner are given a finished application, so the same routes serve
 * them.
 */
import { merchantById } from '@/local-server/areas/shops';
import { itemsOf } from '@/local-server/areas/shops/listings';
import { merchantCode, newMerchant, submitForReview } from '@/local-server/areas/shops/merchants';
import { samplePaper } from '@/local-server/areas/shops/papers';
import type { Merchant } from '@/local-server/areas/shops/state';
import { area } from '@/local-server/kernel/area';
import { newId } from '@/local-server/kernel/ids';
import { idParam } from '@/local-server/kernel/params';
import { extraFields } from '@/local-server/kernel/plain';
import { type MemberCall, member, Refusal } from '@/local-server/kernel/routes';
import type { World } from '@/local-server/kernel/world';
import { record, text } from '@/utils/json';
import { toServerTime } from '@/utils/time';
import { missingIn, stepsDone } from './missing';
import { LAST_STEP, saveStep } from './questions';
import { answersOf, detailsIn, fillShop } from './shop';
import type { Application } from './state';

const PATH = '/api/v1/community/merchant-application';

/** The steps in which a member can fix what staff asked about. No other step is open then. */
const STEPS_BY_REASON: Record<string, number[]> = {
  'Business details incomplete': [1, 2],
  'Owner identity unclear': [4, 5],
  'Registration document missing or unreadable': [6],
  'KRA PIN certificate missing or unreadable': [6],
  'Location wrong': [3],
};

/**
 * A reason can open several steps, so 'Owner identity unclear' gives requests for steps 4 and 5. A
 * reason that isn't in the table still gives one request, without a step. The note of staff goes
 * on the first request alone, so it isn't repeated.
 */
function requestsIn({ vetting: { reasons, note } }: Merchant) {
  const requests = reasons.flatMap((reason) =>
    (STEPS_BY_REASON[reason] ?? [undefined]).map((step) => ({ step, reason })),
  );
  return requests.map((request, index) => ({ ...request, note: index === 0 ? note : '' }));
}

const applicationOf = ({ world, caller }: MemberCall): Application | undefined =>
  world.state.applications.find(({ userId }) => userId === caller.id);

/**
 * There is no shop until the first submission.
 */
const shopOf = (world: World, { merchantId }: Application) =>
  merchantId === undefined ? undefined : merchantById(world, merchantId);

/** Returns the state of an application, which follows that of its shop. */
function stateOf(world: World, application: Application): string {
  // A rejected shop counts as 'changes', which lets its owner correct and resubmit it. A suspended
  // one stays 'approved' here, and the reply carries the shop's real state beside it.
  const state = shopOf(world, application)?.state ?? 'draft';
  if (state === 'rejected') return 'changes';
  return state === 'suspended' ? 'approved' : state;
}

/** Returns the member's own application. Throws if it can't be changed now. */
function editableApplication(call: MemberCall): Application {
  const application = applicationOf(call);
  if (!application) throw new Refusal('not_found', 'Start your application first.');
  if (['draft', 'changes'].includes(stateOf(call.world, application))) return application;
  throw new Refusal('not_open', 'We are reviewing your application, so you can’t change it now.');
}

function reply(world: World, application: Application) {
  // The shop's name is spread after the answers and so replaces the owner's. In 'changes' it is
  // left out, because the owner may be editing the name and must see their own text.
  const merchant = shopOf(world, application);
  const state = stateOf(world, application);
  const { submittedAt, resubmittedAt } = application;
  return {
    id: application.id,
    ref: `MA-${application.id}`,
    state,
    step: application.step,
    merchant_id: merchant?.id,
    merchant_code: state === 'approved' && merchant ? merchantCode(merchant) : '',
    merchant_state: merchant?.state,
    ...extraFields({
      has_published:
        !!merchant &&
        itemsOf(world, merchant.id).some(({ publishedAt }) => publishedAt !== undefined),
    }),
    submitted_at: submittedAt && toServerTime(submittedAt),
    resubmitted_at: resubmittedAt && toServerTime(resubmittedAt),
    steps_done: stepsDone(world, application),
    requests: state === 'changes' && merchant ? requestsIn(merchant) : [],
    values: {
      ...visibleAnswers(application),
      // Staff, and later the owner, may have changed the name.
      ...(merchant && state !== 'changes' && { name: merchant.name }),
    },
  };
}

/** Returns the answers without files, and with only the last digits of the ID number. */
function visibleAnswers({ answers, files, papers, photos }: Application) {
  // Taking the number out first keeps it from slipping into the reply with the other answers. The
  // mask drops the first four characters and then keeps at most three: AK0123456 leaves 23456 and
  // shows 456, five characters show one, and four or fewer show none.
  const { id_number, ...otherAnswers } = answers;
  const documents = ['permit_doc', 'kra_doc', 'address_doc', 'registration_doc'];
  return {
    ...otherAnswers,
    // Never the whole number, however short it is.
    ...(id_number ? { id_number_masked: `•••• ${text(id_number).slice(4).slice(-3)}` } : {}),
    has_id_front: Boolean(papers.id_front),
    has_id_back: Boolean(papers.id_back),
    has_selfie: Boolean(papers.selfie),
    has_cover: Boolean(files.cover),
    has_logo: Boolean(files.logo),
    docs: Object.fromEntries(documents.map((name) => [name, { present: name in papers }])),
    photo_count: photos.length,
  };
}

/**
 * The categories are sent even without an application, which is then null.
 */
function pageReply(world: World, application: Application | undefined) {
  const categories = world.state.market.categories.map(({ id, name }) => ({ id, name }));
  return {
    success: true,
    application: application ? reply(world, application) : null,
    options: { categories },
  };
}

/** Returns the next step. A shop that doesn't deliver skips the delivery terms. */
function stepAfter({ answers }: Application, step: number): number {
  // After step 8 comes 9 with delivery and 10 without. The last step is followed by itself.
  return step === 8 && !answers.fulfil_delivery ? 10 : Math.min(LAST_STEP, step + 1);
}

export default area({
  seed: () => ({ applications: [] }),
  past: [
    [
      0,
      (world) => {
        for (const merchant of world.state.market.merchants) {
          // An application belongs to a member, so a shop without an owner gets none.
          if (!merchant.ownerId) continue;
          const names = ['id_front', 'id_back', 'selfie', 'permit_doc', 'kra_doc', 'address_doc'];
          // The id follows from the shop's: shop 3 gets 9503. The first photo is the cover and the
          // rest are the other photos, and the step is the last one because nothing is left to
          // fill in.
          const application: Application = {
            id: 9_500 + merchant.id,
            userId: merchant.ownerId,
            step: LAST_STEP,
            answers: answersOf(merchant),
            papers: Object.fromEntries(names.map((name) => [name, samplePaper(`${name}.jpg`)])),
            files: { cover: merchant.photos[0] ?? '' },
            photos: merchant.photos.slice(1),
            merchantId: merchant.id,
            submittedAt: merchant.submittedAt,
          };
          // Has to come last, since it is worked out from the finished application. It records
          // these details as already submitted.
          application.submitted = detailsIn(application);
          world.state.applications.push(application);
        }
      },
    ],
  ],
  rpcRoutes: {
    [PATH]: member((call) => pageReply(call.world, applicationOf(call))),

    [`${PATH}/start`]: member((call) => {
      const { world, caller } = call;
      let application = applicationOf(call);
      // Starting twice returns the existing application with its answers, so a repeated request
      // loses nothing and the member never has two.
      if (!application) {
        application = {
          id: newId(world),
          userId: caller.id,
          step: 1,
          answers: {},
          papers: {},
          files: {},
          photos: [],
        };
        world.state.applications.push(application);
      }
      return pageReply(world, application);
    }),

    [`${PATH}/save`]: member((call, params) => {
      const { world } = call;
      // Comes before the step is saved, so a closed application is refused without being touched.
      const application = editableApplication(call);
      const step = idParam(params, 'step');
      if (step < 1 || step > LAST_STEP)
        throw new Refusal('invalid_params', 'There is no such step.');
      // Saves first and then looks for gaps, so incomplete answers are kept and the list of
      // missing fields describes what is now stored.
      saveStep(world, application, step, record(params.values));
      const missing = missingIn(world, application, step);
      const canAdvance = params.advance === true && missing.length === 0;
      const reachedStep = canAdvance ? stepAfter(application, step) : step;
      // This is the furthest step reached, so it doesn't go back. A member at step 7 who corrects
      // step 2 stays at 7, not 3.
      application.step = Math.max(application.step, reachedStep);
      return { success: true, application: reply(world, application), missing };
    }),

    [`${PATH}/submit`]: member((call) => {
      const { world, caller } = call;
      const application = editableApplication(call);
      const doneSteps = stepsDone(world, application);
      // The last step isn't needed for this count. It holds the declaration, which has its own
      // check and its own message below.
      if (doneSteps.length < LAST_STEP - 1) {
        throw new Refusal('incomplete', 'Some steps still need attention. Finish them first.');
      }
      if (!application.answers.declaration) {
        throw new Refusal('undeclared', 'Tick the confirmation at the end of the page first.');
      }
      const merchant = shopOf(world, application) ?? newMerchant(world, caller.id);
      // The shop is filled before it goes to review, so staff get the new answers and not those of
      // the last submission.
      fillShop(world, merchant, application);
      submitForReview(world, merchant);
      // Must be set before the reply is made, which finds the shop and its state through this id.
      // It also makes the next submission reuse the shop.
      application.merchantId = merchant.id;
      // The first date stays as it is. Later submissions move only the second one.
      if (application.submittedAt) application.resubmittedAt = world.now();
      else application.submittedAt = world.now();
      return { success: true, application: reply(world, application) };
    }),
  },
});
