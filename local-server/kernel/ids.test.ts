/*
 * Checks that `finderByOwner` reads the owner of each entry once while a list grows, and groups a
 * filtered copy afresh.
 */
import { finderByOwner } from './ids';

test('each entry is read once, and entries that are added or removed later are noticed', () => {
  const looks = jest.fn();
  const inShop = finderByOwner<{ id: number; shop: number }>(({ id, shop }) => {
    looks(id);
    return shop;
  });
  const idsIn = (list: { id: number; shop: number }[]) => inShop(list, 1).map(({ id }) => id);
  const items = [1, 2, 3].map((id) => ({ id, shop: id % 2 }));
  expect(idsIn(items)).toEqual([1, 3]);
  items.push({ id: 5, shop: 1 }, { id: 6, shop: 2 });
  expect(idsIn(items)).toEqual([1, 3, 5]);
  expect(idsIn(items)).toEqual([1, 3, 5]);
  // This must come before the filtered copy: a new array has its own cache, so its entries are
  // read again.
  expect(looks.mock.calls.flat()).toEqual([1, 2, 3, 5, 6]);
  expect(idsIn(items.filter(({ id }) => id !== 3))).toEqual([1, 5]);
});
