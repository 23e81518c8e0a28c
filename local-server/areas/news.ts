/*
 * Serves news articles to members as a searchable, paged list and one at a time, and to anybody as
 * a public web page. The articles sit in one array in the world's state, latest first, and the
 * list route takes its featured article from the front of it. Both member routes build their
 * replies with `articleReply`, which leaves out the HTML; the detail route adds it back. Opening
 * an article there raises its view count, which in turn decides what is trending.
 */
import { area } from '@/local-server/kernel/area';
import { DAY } from '@/local-server/kernel/days';
import { HttpFailure } from '@/local-server/kernel/http';
import { byId } from '@/local-server/kernel/ids';
import { idParam, numberParam, pageOf, textParam } from '@/local-server/kernel/params';
import { type HttpRoutes, member, Refusal, type RpcRoutes } from '@/local-server/kernel/routes';
import { shortDateWithYear } from '@/utils/dates';
import { showPage } from './webSite';

const PAGE_SIZE = 10;

interface Article {
  id: number;
  category: 'Announcements' | 'Tasks' | 'Payouts' | 'Features';
  title: string;
  teaser: string;
  /** HTML. */
  content: string;
  author: string;
  at: number;
  views: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    /** The latest first. */
    news: Article[];
  }
}

/**
 * The order matters: nothing sorts the list by date later, so a new article belongs at the front,
 * with the highest `at`.
 */
const seedNews = (now: number): Article[] => [
  {
    id: 4,
    category: 'Features',
    title: 'Look back over your quizzes',
    teaser: 'You can review a finished round, question by question, with the right answers.',
    content:
      '<p>Every finished round is kept. Open it from your player page and review it, question by question.</p><h3>Why it helps</h3><p>You see <b>your answer &amp; the right one</b> side by side, so the next round starts where this one ended.</p>',
    author: 'Joyce Muthoni',
    at: now - 2 * DAY,
    views: 64,
  },
  {
    id: 3,
    category: 'Tasks',
    title: 'How tasks are matched to you',
    teaser: 'Complete your profile and choose your skills: both decide which tasks come first.',
    content:
      '<p>Two things decide which tasks come first: how complete your profile is, and the skills that you chose.</p><ul><li>Add a photo and your town</li><li>Choose up to five skills</li><li>Finish what you accept</li></ul>',
    author: 'Hassan Ali',
    at: now - 6 * DAY,
    views: 118,
  },
  {
    id: 2,
    category: 'Payouts',
    title: 'Check your number before you withdraw',
    teaser: 'Money goes to the M-Pesa number that you confirm. Check it each time.',
    content:
      '<p>Money goes to the M-Pesa number that you confirm. Once it is sent, nobody can get it back.</p><p>Check the number <i>each time</i>, even if it is your own.</p>',
    author: 'Hassan Ali',
    at: now - 12 * DAY,
    views: 203,
  },
  {
    id: 1,
    category: 'Announcements',
    title: 'Karibu Brivano',
    teaser: 'Chat, learn, play and earn diamonds that local merchants accept.',
    content:
      '<p>Karibu! Here you meet people from your town, learn, play and work.</p><p>Merchants near you accept the diamonds that you earn for a part of the price.</p>',
    author: 'Joyce Muthoni',
    at: now - 60 * DAY,
    views: 541,
  },
];

/**
 * The names must equal the `category` of the articles, because both the filter and the colour
 * lookup compare them. Clients send the id as `blog_id`.
 */
const CATEGORIES = [
  { id: 1, name: 'Announcements', emoji: '📣', color: '#12703F' },
  { id: 2, name: 'Tasks', emoji: '🧰', color: '#A16207' },
  { id: 3, name: 'Payouts', emoji: '💸', color: '#0E4F2D' },
  { id: 4, name: 'Features', emoji: '✨', color: '#C2410C' },
] as const;

const WORDS_A_MINUTE = 150;

/**
 * Taking `content`, `at` and `views` out of the rest keeps the HTML and the raw values out of
 * lists. The last two go out as `date` and `visits`.
 */
function articleReply({ at, views, content, ...article }: Article) {
  // Counts pieces between white space, markup included, and rounds up: 150 pieces take 1 minute
  // and 151 take 2. Splitting gives at least one piece, so the result is never 0.
  const minutes = Math.ceil(content.split(/\s+/).length / WORDS_A_MINUTE);
  return {
    ...article,
    category_color: CATEGORIES.find(({ name }) => name === article.category)?.color,
    date: shortDateWithYear(at),
    read_time: `${minutes} min`,
    visits: views,
  };
}

const rpcRoutes: RpcRoutes = {
  '/api/news': member(({ world }, params) => {
    const search = textParam(params, 'search').toLowerCase();
    // An id that no category has leaves this undefined, and then the filter below lets articles of
    // all categories through.
    const category = CATEGORIES.find(({ id }) => id === numberParam(params, 'blog_id'));
    const { news } = world.state;
    // The search looks at title and teaser only, not at the content. Both sides are in lower case,
    // so "QUIZ" finds "quizzes".
    const matches = news
      .filter((article) => !category || article.category === category.name)
      .filter(({ title, teaser }) => `${title} ${teaser}`.toLowerCase().includes(search));
    const { page, pageCount, rows: articles } = pageOf(params, matches, PAGE_SIZE);
    // With a search, a category or a later page, `featured` is false instead of an article. On the
    // front page the featured article is also the first one in `articles`.
    const isFrontPage = !search && !category && page === 1;
    const [latest] = news;
    // `trending` ignores the search and the category. It sorts a copy, because `sort` works in
    // place and would otherwise put the stored list in order of views, which breaks the rule that
    // the latest comes first.
    return {
      success: true,
      featured: isFrontPage && latest && { ...articleReply(latest), description: latest.teaser },
      articles: articles.map(articleReply),
      categories: CATEGORIES.map(({ id, name, emoji }) => ({ id, name, emoji })),
      trending: [...news]
        .sort((one, other) => other.views - one.views)
        .slice(0, 3)
        .map(articleReply),
      page,
      total_pages: pageCount,
    };
  }),

  '/api/news/detail': member(({ world }, params) => {
    const article = byId(world.state.news, idParam(params, 'post_id'));
    if (!article) throw new Refusal('This article is no longer available.');
    // Counted before the reply is built, so the reader's own visit is included: 64 views become
    // `visits: 65`.
    article.views += 1;
    return { success: true, article: { ...articleReply(article), content: article.content } };
  }),
};

/** The public page of an article, for people who were sent a link to it. */
const httpRoutes: HttpRoutes = {
  'GET /blog/:id': ({ world, pathParams }, _request, response) => {
    // Unlike the member route, this one leaves `views` as it is and fails with an HTTP status
    // instead of a refusal.
    const article = byId(world.state.news, Number(pathParams.id));
    if (!article) throw new HttpFailure(404, 'Not found');
    showPage(response, article.title, article.content);
  },
};

export default area({ seed: (now) => ({ news: seedNews(now) }), rpcRoutes, httpRoutes });
