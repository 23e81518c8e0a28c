/*
 * Shows two ways to list many rows from one array of made-up shops. The first list searches and
 * filters all of them at once; the second asks for a few at a time and adds more on request. Both
 * read through async functions that pause first, so their loading states can be seen, and each
 * sits in a `Frame` that limits its height.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { Card, Screen, Section } from '@/member-frame/kit';
import { List } from '@/member-frame/kit/List';
import { ListRow } from '@/member-frame/kit/ListRow';
import { Pager } from '@/member-frame/kit/Pager';
import { useAsync, useDebounced } from '@/member-frame/kit/useAsync';
import { type PageStart, usePages } from '@/member-frame/kit/usePages';
import { type } from '@/theme/tokens';
import { pause } from '@/utils/pause';
import { LONG, TOWNS } from './examples';
import { Frame } from './Pages';

/**
 * Indexes 3, 10, 17 and so on get a long name. Every third shop from index 0 is closed, which
 * makes 667 closed and 1,333 open; `SearchedList` has these counts written out, so they must
 * change along with this rule.
 */
const SHOPS = Array.from({ length: 2_000 }, (_, index) => ({
  id: index,
  name: index % 7 === 3 ? `${LONG} ${index}` : `Shop ${index}`,
  town: TOWNS[index % TOWNS.length] ?? '',
  isOpen: index % 3 > 0,
}));

type Filter = 'all' | 'open' | 'closed';

async function findShops(query: string, filter: Filter) {
  await pause(400);
  // Both sides are lowercased, so case does not matter. An empty query is part of every name and
  // keeps all shops.
  const matches = SHOPS.filter(({ name }) => name.toLowerCase().includes(query.toLowerCase()));
  // With 'open' the right side is true and with 'closed' it is false, so one comparison serves
  // both.
  return matches.filter(({ isOpen }) => filter === 'all' || isOpen === (filter === 'open'));
}

async function readShops({ offset }: PageStart) {
  await pause(600);
  // Six rows a page: offsets 0, 6 and 12 report more, and offset 18 does not, so the list ends
  // after 24 shops.
  return { rows: SHOPS.slice(offset, offset + 6), hasMore: offset < 18 };
}

export function Lists() {
  const [page, setPage] = useState(2);
  return (
    <Section title="List">
      <Frame>
        <SearchedList />
      </Frame>
      <Frame>
        <PagedList />
      </Frame>
      <Pager page={page} pageCount={3} onPage={setPage} />
    </Section>
  );
}

function SearchedList() {
  const [searchText, setSearchText] = useState('');
  const [filter, setFilter] = useState<Filter>('all');
  // The field shows `searchText` at once, while the load depends on this delayed copy, so a search
  // need not start at each keystroke.
  const query = useDebounced(searchText);
  const load = useAsync(() => findShops(query, filter), [query, filter]);
  return (
    <Screen title="2,000 shops" scroll={false}>
      <List
        load={load}
        rows={load.data}
        keyOf={({ id }) => id}
        search={{ value: searchText, onChange: setSearchText, placeholder: 'Find a shop' }}
        filters={{
          value: filter,
          onChange: setFilter,
          options: [
            { key: 'all', label: 'All', count: 2_000 },
            { key: 'open', label: 'Open', count: 1_333 },
            { key: 'closed', label: 'Closed', count: 667 },
          ],
        }}
        steady
        empty={{ icon: 'storefront-outline', title: 'No shop has that name' }}
      >
        {({ name, town }) => <ListRow icon="storefront-outline" title={name} text={town} />}
      </List>
    </Screen>
  );
}

/**
 * The props from `usePages` are spread first, and then loading by hand and the button's label are
 * set on top of them.
 */
function PagedList() {
  const load = usePages('street', readShops, []);
  return (
    <Screen title="Page by page" scroll={false}>
      <List
        load={load}
        rows={load.data?.rows}
        keyOf={({ id }) => id}
        columns={2}
        morePages={{ ...load.morePages, byHand: true, label: 'Load more shops' }}
      >
        {({ name }) => (
          <Card>
            <Text style={type.h3}>{name}</Text>
          </Card>
        )}
      </List>
    </Screen>
  );
}
