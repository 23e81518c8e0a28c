/*
 * Renders the news list and the article page against spied api methods, and checks both the
 * requests they send and the text they show. Fake timers control the search delay, so each test
 * has to move time on itself before it looks at the result.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import BlogDetailScreen from './BlogDetail';
import NewsScreen from './News';

const getNews = jest.spyOn(api, 'getNews');
const getArticle = jest.spyOn(api, 'getBlogDetail');

beforeEach(() => jest.useFakeTimers());

/**
 * The async act also lets promises settle, so wait(0) is enough for a mocked reply to reach the
 * screen.
 */
const wait = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const type = (text: string) =>
  fireEvent.changeText(screen.getByPlaceholderText('Search stories'), text);

it('searches after a pause in typing, on the chosen page and in the chosen category', async () => {
  // A search returns no articles, which brings up the “Clear search” button pressed later.
  getNews.mockImplementation(async (filters = {}) => ({
    success: true,
    articles: filters.search ? [] : [{ id: 3, title: 'Karibu' }],
    categories: [
      { id: 0, name: 'All' },
      { id: 2, name: 'Payouts' },
    ],
    page: filters.page,
    total_pages: 3,
  }));
  render(<NewsScreen onNavigate={jest.fn()} onBack={jest.fn()} />);
  await wait(0);
  expect(getNews).toHaveBeenLastCalledWith({});
  await act(async () => fireEvent.press(screen.getByText('Payouts')));
  expect(getNews).toHaveBeenLastCalledWith({ blog_id: 2 });
  await act(async () => fireEvent.press(screen.getByText('Next')));
  expect(getNews).toHaveBeenLastCalledWith({ blog_id: 2, page: 2 });

  // Drops the recorded calls but keeps the mocked reply, so the exact comparison below proves that
  // three quick changes send one request. That request has the trimmed text and no longer asks for
  // page 2.
  getNews.mockClear();
  for (const text of ['m', 'mp', 'mpe ']) type(text);
  await wait(350);
  expect(getNews.mock.calls).toEqual([[{ blog_id: 2, search: 'mpe' }]]);
  await act(async () => fireEvent.press(screen.getByText('Clear search')));
  await wait(0);
  expect(getNews).toHaveBeenLastCalledWith({ blog_id: 2 });
});

// The replies cover a wrapped and a bare article, the teaser standing in for missing content, tags
// and numeric entities, and replies with no article in them.
it.each([
  [{ article: { title: 'News', content: '<p>One</p><p>Two</p>' } }, /^One Two$/],
  [{ title: 'News', teaser: 'Short &amp; good' }, /^Short & good$/],
  [
    { title: 'News', teaser: 'Kenya&#8217;s &#x201c;<font color=red>best</font>&rdquo;' },
    /^Kenya’s “best&rdquo;$/,
  ],
  [{ title: 'News' }, /^No content\.$/],
  [{ success: false, error: 'It is gone.' }, /not available/],
  [{}, /^Please try again\.$/],
])('an article from %j', async (reply, pattern) => {
  getArticle.mockResolvedValue(reply);
  const params = { articleId: '12' };
  render(<BlogDetailScreen params={params} onBack={jest.fn()} onRecReady={jest.fn()} />);
  await wait(0);
  // The route parameter is the string '12', but the request must carry a number.
  expect(getArticle).toHaveBeenLastCalledWith(12);
  screen.getByText(pattern);
});
