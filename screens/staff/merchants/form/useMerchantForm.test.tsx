/*
 * Tests the merchant form's hook without its pages, mostly for what happens while a reply is still
 * on its way. Calls to the server are replaced by promises that a test resolves when it chooses,
 * so it can type, leave or come back in between. Merchant id 9 stands for the record that the
 * first save creates.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { pendingReply } from '@/api/fakeFetch';
import { useLeave } from '@/member-frame/kit/forms/useLeave';
import { HistoryStep } from '@/member-frame/kit/historyStep';
import { adminApi, type MerchantSaveResult } from '@/screens/staff/calls';
import { answerAlert, collectAlerts } from '@/services/testing/alerts';
import { unfinishedWork } from '@/services/unfinishedWork';
import { FileContent } from '@/utils/callBody';
import { useMerchantForm } from './useMerchantForm';

const alerts = collectAlerts();
const go = jest.fn();
/**
 * The three ways to navigate share one mock, so a test can see that staff moved on at all. The
 * hook doesn't read `options`, so an empty object will do.
 */
const props = {
  options: {} as never,
  merchant: undefined,
  onNavigate: go,
  onForward: go,
  onBack: go,
};
/**
 * Together with a name, these values pass `checkBusiness`. The email may stay empty.
 */
const BUSINESS = { categoryId: 6, phone: '0712345678', pin: { lat: -1.28, lng: 36.82 } };

afterEach(() => jest.restoreAllMocks());

test('opens the next page after an upload, even if a letter was typed and deleted meanwhile', async () => {
  jest.spyOn(adminApi, 'saveMerchant').mockResolvedValue({ merchantId: 9 } as MerchantSaveResult);
  // Holds back the reply to the submission, which follows the save of the owner's details, so that
  // the form can be edited between the two.
  const { promise, answer } = pendingReply<never>();
  jest.spyOn(adminApi, 'submitMerchant').mockReturnValueOnce(promise);
  const { result } = renderHook(() => useMerchantForm(props));
  act(() => result.current.form.change({ ...BUSINESS, name: 'Duka' }));
  // Saves the business and moves to step 2, where the next submit also sends the merchant for
  // review.
  await act(async () => result.current.form.submit());
  const file = { name: 'a.pdf', mimetype: 'application/pdf', data: new FileContent('file:a') };
  act(() => result.current.form.change({ kra: { name: 'a.pdf', file } }));
  await act(async () => result.current.form.submit());
  // The save is done although the submission isn't: the picked file is gone from the form and its
  // name remains.
  expect(result.current.form.values.kra).toEqual({ name: 'a.pdf' });
  // The values end as they were, but the form has changed twice since it was sent.
  for (const ownerName of ['A', '']) act(() => result.current.form.change({ ownerName }));
  await act(async () => answer({} as never));
  expect(go).toHaveBeenCalledWith('admin-merchant-created', { merchantId: 9 });
});

test('asks before staff leave a draft that they corrected while it was being saved', async () => {
  const { promise, answer } = pendingReply<MerchantSaveResult>();
  jest.spyOn(adminApi, 'saveMerchant').mockReturnValueOnce(promise);
  const { result } = renderHook(() => {
    const merchantForm = useMerchantForm(props);
    // The hook under test doesn't guard against leaving, so the guard is added here with the same
    // `isChanged` that the hook maintains.
    useLeave(merchantForm.form.isChanged, go, { form: 'the merchant' });
    return merchantForm;
  });
  act(() => result.current.form.change({ ...BUSINESS, name: 'Duka' }));
  await act(async () => result.current.saveDraft());
  // The save carries the old number, so this correction must still count as unsaved after the
  // reply.
  act(() => result.current.form.change({ phone: '0712345679' }));
  await act(async () => answer({ merchantId: 9 } as MerchantSaveResult));
  // `go` is shared with the other tests. Clearing it makes the last expectation cover just the
  // choice in the alert.
  go.mockClear();
  await answerAlert(alerts, 'Back to merchants');
  expect(alerts.at(-1)).toMatchObject({ title: 'Discard changes?' });
  expect(go).not.toHaveBeenCalled();
});

test('continues an unfinished merchant when staff come back, but starts a new one after it was submitted', async () => {
  let answer = () => {};
  const save = jest.spyOn(adminApi, 'saveMerchant').mockImplementation(
    () =>
      new Promise((done) => {
        // Replaced at each save, so `answer` resolves the latest one.
        answer = () => done({ merchantId: 9 } as MerchantSaveResult);
      }),
  );
  jest.spyOn(adminApi, 'submitMerchant').mockResolvedValue({} as never);
  // Passing the same object to each rendering makes them stand for one page in the history that
  // staff leave and reopen.
  const step = {};
  const wrapper = ({ children }: { children: ReactNode }) => (
    <HistoryStep value={step}>{children}</HistoryStep>
  );
  const open = () => renderHook(() => useMerchantForm(props), { wrapper });
  type Page = ReturnType<typeof open>;
  const submit = ({ result }: Page) => act(async () => result.current.form.submit());
  const enter = ({ result }: Page, name: string) =>
    act(() => result.current.form.change({ ...BUSINESS, name }));

  const first = open();
  enter(first, 'Duka A');
  await submit(first);
  // The page closes before the first reply, so the new id arrives when no form is on the screen.
  first.unmount();
  await act(async () => answer());

  const second = open();
  expect(second.result.current.form.values.name).toBe('Duka A');
  await submit(second);
  await act(async () => answer());
  expect(second.result.current.step).toBe(2);
  second.unmount();

  const third = open();
  // Progress is kept as well as the values: the form reopens at step 2.
  expect(third.result.current.step).toBe(2);
  act(() => third.result.current.form.change({ ownerName: 'Juma', ownerId: '30123456' }));
  await submit(third);
  // Read while the owner's details are being saved, when the unfinished call is stored on the
  // phone. Only the business name may be in it.
  const storedText = JSON.stringify(unfinishedWork.store.get());
  expect(storedText).toContain('Duka A');
  expect(storedText).not.toMatch(/Juma|30123456/);
  third.unmount();
  await act(async () => answer());

  const next = open();
  expect(next.result.current.step).toBe(1);
  enter(next, 'Duka B');
  await submit(next);
  // The first save has no id and sends its own reference, the next two send id 9, and the new
  // merchant sends a fresh reference.
  const ids = save.mock.calls.map(([{ merchantId, adminRef }]) => merchantId ?? adminRef);
  expect(ids).toEqual([expect.any(String), 9, 9, expect.any(String)]);
  expect(ids[3]).not.toBe(ids[0]);
});
