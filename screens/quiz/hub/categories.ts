import type { QuizCategory } from '@/member-frame/data/quizEconomy';
import { lookUp } from '@/utils/lookUp';

/** The categories that are shown if the server sends none. */
const FALLBACK_CATEGORIES: readonly [emoji: string, name: string, code: string][] = [
  ['🧠', 'General Knowledge', 'general'],
  ['🍔', 'Food & Drinks', 'food'],
  ['🚗', 'Cars & Vehicles', 'cars'],
  ['👗', 'Fashion & Style', 'fashion'],
  ['⚽', 'Sports', 'sports'],
  ['🇰🇪', 'Kenyan History', 'kenya'],
  ['🎬', 'Movies & TV', 'movies'],
  ['🎵', 'Music', 'music'],
  ['✝️', 'Religion & Bible', 'religion'],
  ['🌍', 'Geography', 'geography'],
  ['💰', 'Business & Money', 'business'],
  ['💪', 'Health & Wellness', 'health'],
];

const GROUP_CODES = {
  career: `career data_entry content_writing social_media virtual_assistant customer_support
    bookkeeping challenge_category_cold_outreach_sales challenge_category_email_marketing
    challenge_category_seo_search_marketing challenge_category_affiliate_marketing
    challenge_category_community_management challenge_category_e_commerce_online_selling
    challenge_category_graphic_design_visual challenge_category_paid_advertising
    challenge_category_research_fact_finding challenge_category_transcription_captioning
    challenge_category_video_editing_production challenge_category_podcasting_audio
    challenge_category_voice_ai_speech challenge_category_wordpress_web
    challenge_category_influencer_marketing`,
  academic: 'bsc ba bed eng law med nurse pharm pubhealth psych theo cpa cs econ comm arch science',
  culture: 'kenya culture cultures lang religion politics geography agric hosp proc',
  finance: 'acct business bcom money',
  tech: 'tech challenge_category_ai_tools_skills',
};

/** Groups by category code. All other categories are in “fun”. */
const CATEGORY_GROUPS = new Map(
  Object.entries(GROUP_CODES).flatMap(([group, codes]) =>
    codes.split(/\s+/).map((code): [string, string] => [code, group]),
  ),
);

export const groupOf = (code: string): string => CATEGORY_GROUPS.get(code) ?? 'fun';

/** A category as the hub shows it. */
export interface HubCategory {
  emoji: string;
  name: string;
  code: string;
  /** Its own entry fee in US dollars; 0 is free. */
  fee: number;
  /** The entry fees on offer; 0 pays Silver. */
  tiers: readonly number[];
  difficulty: string;
  quizCount: number;
}

/**
 * Returns the server's categories in their order, or the built-in ones, all free, if it sends none.
 */
export function toHubCategories(categories: readonly QuizCategory[]): HubCategory[] {
  if (categories.length === 0) {
    return FALLBACK_CATEGORIES.map(([emoji, name, code]) => {
      return { emoji, name, code, fee: 0, tiers: [0], difficulty: 'mixed', quizCount: 0 };
    });
  }
  return categories.map(({ code, name, entryFee, tiers, difficulty, quizCount }) => {
    const [emoji, builtIn] = FALLBACK_CATEGORIES.find(([, , one]) => one === code) ?? ['📚', code];
    return {
      emoji,
      name: name || builtIn,
      code,
      fee: entryFee,
      tiers: tiers.length > 0 ? tiers : [entryFee],
      difficulty,
      quizCount,
    };
  });
}

export const paidTiers = ({ tiers }: HubCategory): number[] => tiers.filter((tier) => tier > 0);

const normalize = (name: string): string => name.toLowerCase().replaceAll('-', ' ');

/**
 * Returns the category that another page asks for, by its code or part of its name. Some pages
 * write hyphens instead of spaces.
 */
export const findCategory = (categories: readonly HubCategory[], query: string) =>
  categories.find(({ code, name }) => code === query || normalize(name).includes(normalize(query)));

export interface Filters {
  /** "all", "free" or an entry fee. */
  price: string;
  group: string;
  difficulty: string;
  sort: string;
  search: string;
}

export const NO_FILTERS: Filters = {
  price: 'all',
  group: 'all',
  difficulty: 'all',
  sort: 'popular',
  search: '',
};

/** Returns how many filters are set, without the search. */
export const countActiveFilters = ({ search: _, ...filters }: Filters): number =>
  Object.entries(filters).filter(([name, value]) => value !== NO_FILTERS[name as keyof Filters])
    .length;

export const isOfLevel = ({ difficulty }: HubCategory, level: string): boolean =>
  level === 'all' || ['', 'mixed', level].includes(difficulty);

export function filterCategories(categories: readonly HubCategory[], filters: Filters) {
  const { price, group, difficulty } = filters;
  const query = filters.search.trim().toLowerCase();
  const fee = price === 'free' ? 0 : Number(price);
  return categories.filter(
    (category) =>
      (group === 'all' || groupOf(category.code) === group) &&
      (price === 'all' || category.tiers.includes(fee)) &&
      isOfLevel(category, difficulty) &&
      category.name.toLowerCase().includes(query),
  );
}

const ORDERS: Record<string, (a: HubCategory, b: HubCategory) => number> = {
  popular: (a, b) => b.quizCount - a.quizCount,
  low: (a, b) => a.fee - b.fee,
  high: (a, b) => b.fee - a.fee,
  az: (a, b) => a.name.localeCompare(b.name),
};

export const sortCategories = (list: readonly HubCategory[], sort: string): HubCategory[] =>
  [...list].sort(lookUp(ORDERS, sort));

/** Returns the fee that a card shows: the chosen price, or else the category's own. */
export const cardFeeOf = ({ fee }: HubCategory, price: string): number =>
  price === 'all' ? fee : Number(price) || 0;
