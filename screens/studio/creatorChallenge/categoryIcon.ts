/** The first row that matches the category's name is used. */
const ICONS: readonly [icon: string, words: RegExp][] = [
  ['🤖', /\bai\b|robot|automation/i],
  ['📣', /affiliate|referr/i],
  ['🧮', /book|account|finance|tax/i],
  ['📞', /sales|outreach|cold call/i],
  ['🤝', /communit/i],
  ['✍️', /writ|copy|content/i],
  ['🎧', /support|service|customer/i],
  ['📊', /data|spreadsheet|excel/i],
  ['🛒', /commerce|selling|shop|retail/i],
  ['✉️', /email|mail/i],
  ['🎨', /design|graphic|brand/i],
  ['📈', /market|advert|seo/i],
  ['📱', /social|tiktok|instagram/i],
  ['🎬', /photo|video|film|edit/i],
  ['💻', /code|develop|program|software|web/i],
  ['⚕️', /health|care|medic/i],
  ['🎓', /teach|tutor|educat|learn/i],
  ['🌾', /farm|agri/i],
  ['🍲', /food|cook|catering|bak/i],
  ['🚚', /transport|driv|delivery|logist/i],
  ['💇', /beauty|salon|hair/i],
  ['🔧', /build|construct|repair|plumb|electric/i],
  ['⚖️', /legal|law/i],
  ['✈️', /travel|tour/i],
  ['⚽', /sport|football|fitness|gym/i],
  ['🎵', /music|audio/i],
];

/**
 * The order of the rows decides when several match: "Social Media Marketing" fits both `market`
 * and `social`, and gets 📈 because that row stands higher. Words also match inside longer ones, so
 * "Career" contains `care` and gives ⚕️. `\bai\b` needs a whole word, which is why "Maintenance"
 * falls through to 🎯.
 */
export const categoryIcon = (name: string): string =>
  ICONS.find(([, pattern]) => pattern.test(name))?.[0] ?? '🎯';
