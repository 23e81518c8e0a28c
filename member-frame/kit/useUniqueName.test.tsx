/*
 * Checks that two parts of a page can't keep something under one name, with small components that
 * call the hooks and draw nothing. The `HistoryStep` value stands for the page, so a clash needs
 * the same step, name and inputs.
 */
import { act, render } from '@testing-library/react-native';
import { useFormDraft } from './forms/useFormDraft';
import { HistoryStep } from './historyStep';
import { useCached } from './useCached';

function List({ of, name = 'list' }: { of: number; name?: string }) {
  useCached(name, async () => of, [of]);
  return null;
}

function Form({ name = 'form' }: { name?: string }) {
  useFormDraft(name, () => ({ text: '' }));
  return null;
}

test.each([
  ['two lists of the same name', [<List key="a" of={1} />, <List key="b" of={1} />], '"list"'],
  ['two forms of the same name', [<Form key="a" />, <Form key="b" />], 'what is typed as "form"'],
])('a page with %s throws in development', (_, parts, partName) => {
  const consoleError = jest.spyOn(console, 'error').mockImplementation(() => undefined);
  // `toThrow` looks for this text anywhere in the message, so the advice after it isn't compared.
  expect(() => render(<HistoryStep value={{}}>{parts}</HistoryStep>)).toThrow(
    `Two parts of this page keep ${partName}.`,
  );
  consoleError.mockRestore();
});

test('a name can be used for other inputs, on another page, and again later', async () => {
  // A new `key` makes React unmount the old parts, which have to give up their names because the
  // step stays `STEP`.
  const page = (key: string) => (
    <HistoryStep value={STEP} key={key}>
      <List of={1} />
      <List of={2} />
      <List of={1} name="others" />
      <Form />
      <Form name="reply" />
    </HistoryStep>
  );
  const { rerender } = render(page('first'));
  rerender(page('again'));
  // Only the children are taken, so the same names are now in use under another step.
  render(<HistoryStep value={{}}>{page('elsewhere').props.children}</HistoryStep>);
  await act(async () => {});
});

const STEP = {};
