/*
 * Checks through the whole marketplace screen that a filter which empties the current page leaves
 * the page buttons usable.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { api } from '@/api/backend';
import TaskMarketplaceScreen from '@/screens/tasks/Marketplace';

test('lets the member open other pages if no task on this one matches the filter', async () => {
  // Builds three pages of one task each, and only page 3 holds a 'job'. The jobs filter therefore
  // empties page 1 but keeps Task 3.
  jest.spyOn(api, 'read').mockImplementation(async (_, params) => {
    const { page } = params as { page: number };
    const work_format = page === 3 ? 'job' : 'task';
    return { tasks: [{ id: page, name: `Task ${page}`, work_format }], pages: 3 };
  });
  const press = async (name: string) => {
    fireEvent.press(screen.getByRole('button', { name }));
    // Lets promises started by the press settle inside act before the next step.
    await act(async () => {});
  };
  render(<TaskMarketplaceScreen params={{}} onNavigate={jest.fn()} />);
  await screen.findByText('Task 1');
  await press('Filters');
  await press('Jobs — recurring');
  expect(screen.getByText('No open tasks match those filters on this page')).toBeOnTheScreen();
  await press('Page 3');
  expect(await screen.findByText('Task 3')).toBeOnTheScreen();
});
