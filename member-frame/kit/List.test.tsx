/*
 * Tests the list through two small screens: one with a search and filters over `useAsync`, and one
 * with further pages over `usePages`. Each test holds back the replies and sends them by number,
 * counted from 0 in the order of the requests, so it can let them arrive late, fail or overtake
 * each other. A wrong count of requests therefore shifts all later numbers in a test.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { Text } from 'react-native';
import { comeBack } from '@/services/testing/comeBack';
import { HistoryStep } from './historyStep';
import { List } from './List';
import { useAsync } from './useAsync';
import { type PageStart, usePages } from './usePages';

interface Shop {
  id: number;
  name: string;
}

/**
 * `shops(3, 3)` gives the ids 3, 4 and 5, so overlapping ranges stand for the same shops on two
 * pages.
 */
const shops = (from: number, count: number): Shop[] =>
  Array.from({ length: count }, (_, index) => ({ id: from + index, name: `Shop ${from + index}` }));

const keyOf = ({ id }: Shop) => id;

/** Replies that the test sends itself, in any order. */
function fakeReplies<T>() {
  // Each request keeps its place here even after its reply, so an index stays valid for the whole
  // test.
  const requests: { give: (reply: T) => void; fail: (error: Error) => void }[] = [];
  return {
    ask: () => new Promise<T>((give, fail) => requests.push({ give, fail })),
    // Sends nothing if that request was never made. `act` lets the state updates finish before the
    // test goes on.
    give: (index: number, reply: T) => act(async () => requests[index]?.give(reply)),
    fail: (index: number) => act(async () => requests[index]?.fail(new Error('offline'))),
    count: () => requests.length,
  };
}

/**
 * Finds the pull control by its `refreshing: false`, so it throws while a refresh is already
 * running.
 */
const pull = () =>
  act(async () => screen.UNSAFE_getByProps({ refreshing: false }).props.onRefresh());

/**
 * Shared by the tests in this file, so a test must empty it before it counts.
 */
const renders: string[] = [];

function drawShop({ name }: Shop) {
  renders.push(name);
  return <Text>{name}</Text>;
}

function Shops({ ask }: { ask: (query: string, kind: string) => Promise<Shop[]> }) {
  const [query, setQuery] = useState('');
  const [kind, setKind] = useState<'all' | 'open'>('all');
  // Every new query or filter is a new request, because both are dependencies of the load.
  const load = useAsync(() => ask(query, kind), [ask, query, kind]);
  return (
    <List
      load={load}
      rows={load.data}
      keyOf={keyOf}
      search={{ value: query, onChange: setQuery, placeholder: 'Find a shop' }}
      filters={{
        value: kind,
        onChange: setKind,
        options: [
          { key: 'all', label: 'All', count: 3 },
          { key: 'open', label: 'Open', count: 0 },
        ],
      }}
      empty={{ title: 'No shops here' }}
    >
      {drawShop}
    </List>
  );
}

it('renders only the rows that have changed', async () => {
  const { ask, give } = fakeReplies<Shop[]>();
  render(<Shops ask={ask} />);
  await give(0, shops(1, 5));
  // Drops the first five renders, so that only those caused by the refresh are left.
  renders.length = 0;
  await pull();
  await give(1, [...shops(1, 4), { id: 5, name: 'Java Corner' }]);
  // A set, as a changed row may render more than once. Shops 1 to 4 arrive as new objects with the
  // same content and must not render again.
  expect(new Set(renders)).toEqual(new Set(['Java Corner']));
});

it('keeps the search and the filters while the rows load, fail or are empty', async () => {
  const { ask, give, fail } = fakeReplies<Shop[]>();
  render(<Shops ask={ask} />);
  await give(0, shops(1, 3));
  fireEvent.press(screen.getByRole('tab', { name: 'Open  0' }));
  // Request 1 has no reply yet, but the rows of the former filter must already be gone.
  expect(screen.queryByText('Shop 1')).toBeNull();
  fireEvent.changeText(screen.getByLabelText('Find a shop'), 'duka');
  // Request 1 is outdated, since typing has started request 2. Its rows must not appear.
  await give(1, shops(1, 3));
  expect(screen.queryByText('Shop 1')).toBeNull();
  await give(2, []);
  expect(screen.getByText('No shops here')).toBeOnTheScreen();
  fireEvent.press(screen.getByRole('tab', { name: 'All  3' }));
  // Going back to All is request 3. Its failure shows the retry button, which sends request 4.
  await fail(3);
  fireEvent.press(screen.getByText('Try again'));
  await give(4, shops(7, 1));
  expect(screen.getByText('Shop 7')).toBeOnTheScreen();
});

interface Page {
  rows: Shop[];
  hasMore: boolean;
}

function LongStreet({ read }: { read: (start: PageStart) => Promise<Page> }) {
  const load = usePages('street', read, [read]);
  return (
    <List load={load} rows={load.data?.rows} keyOf={keyOf} morePages={load.morePages}>
      {drawShop}
    </List>
  );
}

describe('pages', () => {
  function open() {
    const pageStarts: PageStart[] = [];
    const replies = fakeReplies<Page>();
    // Notes where each page should start before it asks for the reply.
    const read = (start: PageStart) => {
      pageStarts.push(start);
      return replies.ask();
    };
    render(<LongStreet read={read} />);
    return { ...replies, pageStarts, more: () => fireEvent.press(screen.getByText('Load more')) };
  }
  const names = () => screen.getAllByText(/^Shop/).map(({ props }) => props.children);

  it('adds one page at a time, each row once, and can retry a page that failed', async () => {
    const { give, fail, more, pageStarts } = open();
    await give(0, { rows: shops(1, 3), hasMore: true });
    more();
    // If the button disappeared, the list's height would change, and it would load the next page.
    screen.getByRole('button', { name: 'Load more', busy: true });
    await fail(1);
    more();
    // Shop 3 comes again at the start of this page, but must be shown once.
    await give(2, { rows: shops(3, 3), hasMore: false });
    expect(names()).toEqual(['Shop 1', 'Shop 2', 'Shop 3', 'Shop 4', 'Shop 5']);
    // The failed page didn't move the start: both tries ask for page 2 after the 3 rows already
    // there.
    expect(pageStarts.slice(1)).toEqual([
      { page: 2, offset: 3 },
      { page: 2, offset: 3 },
    ]);
    expect(screen.queryByText('Load more')).toBeNull();
  });

  it('ignores a page of the old list after pull-to-refresh', async () => {
    const { give, more } = open();
    await give(0, { rows: shops(1, 2), hasMore: true });
    more();
    await pull();
    // The refresh is request 2 and is answered before the older request 1, whose shops 3 and 4
    // must then be dropped.
    await give(2, { rows: shops(11, 2), hasMore: false });
    await give(1, { rows: shops(3, 2), hasMore: false });
    expect(names()).toEqual(['Shop 11', 'Shop 12']);
  });

  it('are all there when the member goes back, and a new first row hides no other', async () => {
    const { ask, give } = fakeReplies<Page>();
    const read = () => ask();
    // Both visits share this object, which lets the second one find the pages of the first.
    const step = {};
    const visit = () =>
      render(
        <HistoryStep value={step}>
          <LongStreet read={read} />
        </HistoryStep>,
      );
    const { unmount } = visit();
    await give(0, { rows: shops(1, 3), hasMore: true });
    fireEvent.press(screen.getByText('Load more'));
    await give(1, { rows: shops(4, 3), hasMore: true });
    unmount();
    visit();
    // All six rows are back before request 2 gets a reply.
    expect(names()).toHaveLength(6);
    await give(2, { rows: shops(0, 3), hasMore: true });
    // The new first page holds shops 0 to 2. Shop 3 is no longer on it, yet must stay, which makes
    // seven rows.
    const allNames = shops(0, 7).map(({ name }) => name);
    expect(names()).toEqual(allNames);
    await comeBack();
    // Shop 5 has moved to the first page.
    await give(3, { rows: [...shops(5, 1), ...shops(0, 3)], hasMore: true });
    // Shop 5 is now first and must not appear again at its old place between 4 and 6.
    expect(names()).toEqual(['Shop 5', ...allNames.filter((name) => name !== 'Shop 5')]);
  });
});
