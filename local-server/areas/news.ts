import { shortDateWithYear } from '../../utils/dates';
import { area } from '../kernel/area';
import { DAY } from '../kernel/days';
import { numberParam, textParam } from '../kernel/params';
import { member, type RpcRoutes } from '../kernel/routes';

const PAGE = 10;

interface Article {
  id: number;
  category: 'Announcements' | 'Tasks' | 'Payouts' | 'Features';
  title: string;
  teaser: string;
  at: number;
}

declare module '../kernel/world' {
  interface State {
    /** The latest first. */
    news: Article[];
  }
}

const seedNews = (now: number): Article[] => [
  {
    id: 4,
    category: 'Features',
    title: 'Look back over your quizzes',
    teaser: 'A finished round can be read again, question by question, with the right answers.',
    at: now - 2 * DAY,
  },
  {
    id: 3,
    category: 'Tasks',
    title: 'How tasks are matched to you',
    teaser: 'Complete your profile and choose your skills: both decide which tasks come first.',
    at: now - 6 * DAY,
  },
  {
    id: 2,
    category: 'Payouts',
    title: 'Check your number before you withdraw',
    teaser: 'Money goes to the M-Pesa number that you confirm. Look at it once more each time.',
    at: now - 12 * DAY,
  },
  {
    id: 1,
    category: 'Announcements',
    title: 'Karibu Brivano',
    teaser: 'Chat, learn, play and earn diamonds that local merchants take.',
    at: now - 60 * DAY,
  },
];

const routes: RpcRoutes = {
  '/api/news': member(({ world }, params) => {
    const search = textParam(params, 'search').toLowerCase();
    const page = Math.max(1, Math.trunc(numberParam(params, 'page') ?? 1));
    const found = world.state.news.filter(({ title, teaser }) =>
      `${title} ${teaser}`.toLowerCase().includes(search),
    );
    return {
      success: true,
      articles: found
        .slice((page - 1) * PAGE, page * PAGE)
        .map(({ at, ...article }) => ({ ...article, date: shortDateWithYear(at) })),
      total: found.length,
      total_pages: Math.max(1, Math.ceil(found.length / PAGE)),
    };
  }),
};

export default area({ seed: (now) => ({ news: seedNews(now) }), routes });
