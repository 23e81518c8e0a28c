/*
 * Tests the field sheet as a page would use it, for typed fields and for fields with options. A
 * helper renders the sheet, records saves and closes in one list, and lets a test swap the field
 * to imitate closing and reopening.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { FieldSheet, type SheetField } from './FieldSheet';

const CITY: SheetField = { key: 'city', label: 'Location', placeholder: 'e.g. Nairobi' };
const GENDER: SheetField = {
  key: 'gender',
  label: 'Gender',
  value: 'female',
  options: [
    { value: 'male', label: 'Male' },
    { value: 'female', label: 'Female' },
  ],
};

/**
 * Both callbacks write to the same list, so the expected values also prove that the save comes
 * before the close. Neither changes the field, so the sheet stays open until a test calls show.
 */
function open(field: SheetField) {
  const calls: unknown[][] = [];
  const sheet = (newField?: SheetField) => (
    <FieldSheet
      field={newField}
      onClose={() => calls.push(['close'])}
      onSave={(...saved) => calls.push(saved)}
    />
  );
  const { rerender } = render(sheet(field));
  return { calls, show: (newField?: SheetField) => rerender(sheet(newField)) };
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

it('saves the typed text without surrounding spaces, then closes', () => {
  const { calls } = open(CITY);
  fireEvent.changeText(screen.getByPlaceholderText('e.g. Nairobi'), '  Kisumu ');
  press('Save Location');
  expect(calls).toEqual([['city', 'Kisumu'], ['close']]);
});

it('forgets typed text that was not saved', () => {
  const { calls, show } = open({ ...CITY, value: 'Thika' });
  fireEvent.changeText(screen.getByDisplayValue('Thika'), 'Nyeri');
  // Closing clears the remembered seed. Without this step the field would look unchanged and the
  // typed Nyeri would stay.
  show(undefined);
  show({ ...CITY, value: 'Thika' });
  expect(screen.getByDisplayValue('Thika')).toBeOnTheScreen();
  expect(calls).toEqual([]);
});

it('offers the options, marks the current one and can clear it', () => {
  const { calls, show } = open(GENDER);
  expect(screen.getByRole('radio', { name: 'Female' })).toBeChecked();
  fireEvent.press(screen.getByRole('radio', { name: 'Male' }));
  press('Clear Gender');
  expect(calls).toEqual([['gender', 'male'], ['close'], ['gender', ''], ['close']]);
  show({ ...GENDER, value: '' });
  expect(screen.queryByLabelText('Clear Gender')).toBeNull();
});
