import { join } from 'node:path';
import * as readers from '@/api/fields';
import { findAreas } from '@/local-server/kernel/area';
import { RouteFinder } from '@/local-server/kernel/routes';
import { subjectOf } from '@/utils/link';
import { codeIn } from './sources';

/** Fields that the backend may send, but the local server doesn't. */
const BACKEND_ALONE = [
  // Other names of fields that the local server sends under their first name.
  'applied_count',
  'box_id',
  'budget_per_unit',
  'coin_cost',
  'creator_id',
  'hashtags',
  'last_message_time',
  'mpesa_ref',
  'my_name',
  'paySub',
  'pending_count',
  'reliability',
  'skill_name',
  'submitted_date',
  'time_remaining',
  'transaction_type',
  'tx_id',
  'va',
  'vb',
  'work_duration',
  // Fields that no task, tier, lesson, notification, gift box, profile or crash game on the local
  // server has.
  'cta_label',
  'entry_cost',
  'flag_reason',
  'icon_name',
  'kes_amount',
  'name_color',
  'name_style',
  'reward_label',
  'video_source',
  // Colours of events.
  'primary_color',
  'theme_color',
  'theme_color_primary',
  // On the local server, everybody who watches a live quiz also plays.
  'player_count',
  'viewer_count',
  // The day under which the app lists a notification. The app works it out itself.
  'date_group',
  // Fields about a newer version of the app.
  'apk_size_mb',
  'apk_url',
  'min_required_version',
];

const BY_READER = new RegExp(
  String.raw`\b(?:${Object.keys(readers).join('|')})\(\s*('[^']+'|\[[^\]]+\])`,
  'g',
);
const BY_HAND = /\b[a-z]\w*\??\.([a-z]+(?:_[a-z0-9]+)+)\b(?!['`])/g;

function fieldsIn(text: string) {
  const named = [...text.matchAll(BY_READER)].flatMap(([, names = '']) => names.match(/[\w.]+/g));
  const byHand = [...text.matchAll(BY_HAND)].map(([, name = '']) => name);
  return [...named, ...byHand].flatMap((path) => path?.split('.') ?? []);
}

const APP = ['app', 'screens', 'member-frame', 'services', 'api'];

const readFields = APP.flatMap(codeIn).flatMap(({ file, text }) =>
  fieldsIn(text).map((name) => ({ file, name })),
);

const serverWords = new Set(codeIn('local-server').flatMap(({ text }) => text.match(/\w+/g) ?? []));

test('the local server sends every field that the app reads', () => {
  const isSent = (name: string) => serverWords.has(name) || BACKEND_ALONE.includes(name);
  expect(readFields.length).toBeGreaterThan(1_000);
  expect(readFields.filter(({ name }) => !isSent(name))).toEqual([]);
});

test('the local server has every call that the app uses', () => {
  const areas = findAreas(join(__dirname, '../local-server/areas'));
  const calls = new RouteFinder(areas.map(({ rpcRoutes = {} }) => rpcRoutes));
  const uploads = new RouteFinder(areas.map(({ httpRoutes = {} }) => httpRoutes));
  const calledPaths = APP.flatMap(codeIn).flatMap(({ file, text }) => {
    // Elsewhere, other paths may belong to web pages.
    const isCatalogue = file.startsWith('api/methods/');
    const paths = text.matchAll(isCatalogue ? /'(\/[^']+)'/g : /[(,]\s*'(\/api\/[^']+)'/g);
    return [...paths].map(([, path = '']) => path.replace(/<[^>]+>/g, '7'));
  });
  expect(calledPaths.length).toBeGreaterThan(400);
  const isAnswered = (path: string) => calls.find(path) ?? uploads.find(`POST ${path}`);
  expect(calledPaths.filter((path) => !isAnswered(path))).toEqual([]);
});

test('the app reads every param in the links of notifications', () => {
  const linkParams = codeIn('local-server').flatMap(({ text }) =>
    [...text.matchAll(/`\/[\w-]+\?(\w+)=\$/g)].map(([, name = '']) => name),
  );
  expect(linkParams.length).toBeGreaterThan(5);
  expect(linkParams.filter((name) => !subjectOf({ [name]: '7' }))).toEqual([]);
});

test('the app reads every field of BACKEND_ALONE, and the local server sends none of them', () => {
  const names = new Set(readFields.map(({ name }) => name));
  expect(BACKEND_ALONE.filter((name) => serverWords.has(name) || !names.has(name))).toEqual([]);
});
