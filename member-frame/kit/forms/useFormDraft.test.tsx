/*
 * Tests how `useFormDraft` keeps typed text, first for a single history step and then in the
 * phone's storage. The helper `open` stands for a page: it mounts the hook under a step and first
 * unmounts the page opened before. Its functions go on working after that, which lets the tests
 * act on pages that the member has left. The drafts live outside the components and aren't reset
 * between tests, so several tests start with a new step or clear up at their end.
 */
import { act, renderHook } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { account } from '@/api/account';
import { pendingReply } from '@/api/fakeFetch';
import { HistoryStep, useHistorySteps } from '@/member-frame/kit/historyStep';
import { useAction } from '@/member-frame/kit/useAction';
import { storage } from '@/platform/storage';
import { unsentForms } from '@/services/unsentForms';
import { type DraftLifetime, useFormDraft } from './useFormDraft';

/**
 * Takes the place of the phone's storage. It outlives `endApp`, and tests can look into it to see
 * what is really stored.
 */
const stored = new Map<string, string>();
storage.get = async (key) => stored.get(key) ?? null;
storage.set = async (key, value) => void stored.set(key, value);

const NOTHING = { name: '', town: '' };

/** One page is open at a time. */
let leaveLastPage = () => {};

/**
 * Two calls with the same `step` are the same page opened again, and a new object is another page.
 * `saved` is what the server would have, the starting point for the draft.
 */
function open(
  step: object,
  {
    saved = NOTHING,
    formName = 'form',
    lifetime,
  }: { saved?: typeof NOTHING; formName?: string; lifetime?: DraftLifetime } = {},
) {
  leaveLastPage();
  const wrapper = ({ children }: { children: ReactNode }) => (
    <HistoryStep value={step}>{children}</HistoryStep>
  );
  const { result, unmount } = renderHook(() => useFormDraft(formName, () => saved, lifetime), {
    wrapper,
  });
  // Unmounting here is left to the next `open`, or to a test that needs the page gone earlier.
  leaveLastPage = unmount;
  return {
    all: () => result.current[0],
    name: () => result.current[0].name,
    type: (name: string) => act(() => result.current[1]({ name })),
    // The hook returns a tuple: the values, the change function, `forget` and `empty`.
    forget: () => act(() => result.current[2]()),
    empty: () => act(() => result.current[3]()),
    leave: unmount,
  };
}

test('typed text is still there when the member goes back, until it is saved or another member signs in', () => {
  account.setMember(11);
  const step = {};
  const first = open(step);
  first.type('Ginger tea');
  first.leave();
  // Once with the same form name on another step, once with another name on the same step. Neither
  // may find the text.
  const elsewhere = [open({}), open(step, { formName: 'reply' })];
  expect(elsewhere.map(({ name }) => name())).toEqual(['', '']);
  expect(open(step).name()).toBe('Ginger tea');

  open(step).forget();
  expect(open(step).name()).toBe('');

  open(step).type('Ginger tea');
  // The step stays the same, so the change of member alone must hide the text.
  account.setMember(12);
  expect(open(step).name()).toBe('');
});

test('typed text stays if the page is opened again while it is open, also in forms that are hidden', () => {
  account.setMember(11);
  const nextStep = {};
  let step = {};
  open(step, { formName: 'hidden' }).type('Water tank');
  // Unmounts the hidden form, so that just its draft is left on the step when the step is
  // exchanged.
  leaveLastPage();
  const { result, rerender, unmount } = renderHook(() => useFormDraft('form', () => NOTHING), {
    wrapper: (props) => <HistoryStep value={step} {...props} />,
  });
  act(() => result.current[1]({ name: 'Ginger tea' }));
  // The wrapper reads this variable when it renders. The form stays mounted and gets a new step,
  // and its draft has to move there, together with the draft of the hidden form.
  step = nextStep;
  rerender({});
  unmount();
  expect(open(nextStep).name()).toBe('Ginger tea');
  expect(open(nextStep, { formName: 'hidden' }).name()).toBe('Water tank');
});

test('after the member has left, text that was sent is cleared, and text that was refused is kept', async () => {
  account.setMember(11);
  for (const [isTaken, text] of [
    [true, ''],
    [false, 'Ginger tea'],
  ] as const) {
    const step = {};
    const { promise: reply, answer } = pendingReply<object>();
    const wrapper = ({ children }: { children: ReactNode }) => (
      <HistoryStep value={step}>{children}</HistoryStep>
    );
    const { result, unmount } = renderHook(
      () => {
        const [values, change, forget] = useFormDraft('form', () => NOTHING);
        // The draft's `forget` goes to `useAction`, which has to call it after the reply, when
        // this component no longer exists.
        return { values, change, sending: useAction(() => reply, { draft: { args: [], forget } }) };
      },
      { wrapper },
    );
    act(() => result.current.change({ name: 'Ginger tea' }));
    act(() => void result.current.sending.run());
    // The member leaves before the reply arrives.
    unmount();
    // A reply with `success: false` counts as a refusal, so the second round must keep the text.
    await act(async () => answer({ success: isTaken }));
    expect(open(step).name()).toBe(text);
  }
});

test('text that was sent is also cleared where the page is open again, unless it was changed there', () => {
  account.setMember(11);
  const step = {};
  const first = open(step);
  first.type('Asante!');
  const second = open(step);
  expect(second.name()).toBe('Asante!');
  // Opening `second` has unmounted `first`. Its `empty` still has to reach the open form, as that
  // shows the very text that was sent.
  first.empty();
  expect(second.name()).toBe('');
  expect(open(step).name()).toBe('');

  const third = open(step);
  third.type('Asante!');
  const fourth = open(step);
  fourth.type('Asante sana!');
  // `fourth` has changed the text since, so clearing what `third` had typed must not touch it.
  third.empty();
  expect(fourth.name()).toBe('Asante sana!');
});

test('a page that the member has left can still clear its text', () => {
  account.setMember(11);
  const step = {};
  const first = open(step);
  first.type('Ginger tea');
  first.leave();
  // If this change were lost after unmounting, the old text would come back at the next opening.
  first.type('');
  expect(open(step).name()).toBe('');
});

test('typed text does not overwrite a field that was saved elsewhere since', () => {
  account.setMember(11);
  const step = {};
  const first = open(step, { saved: { name: 'Duka', town: 'Nakuru' } });
  first.type('Duka la Juma');
  first.leave();
  // Each field is judged by itself. The saved name is still "Duka", as when the member typed, so
  // the typed name stays. The town wasn't typed, so the new "Thika" is shown.
  expect(open(step, { saved: { name: 'Duka', town: 'Thika' } }).all()).toEqual({
    name: 'Duka la Juma',
    town: 'Thika',
  });
  // Now the saved name differs from the "Duka" that the member started from, so the typed name
  // gives way.
  expect(open(step, { saved: { name: 'Juma & Sons', town: 'Thika' } }).name()).toBe('Juma & Sons');
});

describe('on the phone', () => {
  // Uses a new step at each call, so text that is found again was found by the form's name and not
  // by the page.
  const open3012 = (lifetime: DraftLifetime = 'sent', saved = NOTHING) =>
    open({}, { lifetime, formName: 'work 3012', saved });
  /** Restarts the app: phones end apps in the background. */
  async function endApp() {
    leaveLastPage();
    await unsentForms.read();
    // Empties the store in memory, so that what the next read brings back comes from `stored`.
    unsentForms.store.set({});
    await unsentForms.read();
  }
  beforeEach(() => account.setMember(11));

  test('typed text is there on any page and after a restart, until it is sent', async () => {
    open3012().type('Ginger tea');
    expect(open3012().name()).toBe('Ginger tea');
    await endApp();
    // The draft began with an empty town, which wasn't changed, so the town saved since is filled
    // in beside the typed name.
    const next = open3012('sent', { name: '', town: 'Thika' });
    expect(next.all()).toEqual({ name: 'Ginger tea', town: 'Thika' });
    expect(open({}, { lifetime: 'sent', formName: 'work 3013' }).name()).toBe('');

    open3012().forget();
    await endApp();
    expect(open3012().name()).toBe('');
  });

  test('only the member who typed the text sees it, and it is deleted with the account', async () => {
    open3012().type('Ginger tea');
    account.setMember(undefined);
    account.setMember(12);
    expect(open3012().name()).toBe('');
    open3012().type('Water tank');
    account.setMember(11);
    expect(open3012().name()).toBe('Ginger tea');

    leaveLastPage();
    // Deletes the texts of the member who is signed in, here 11. Those of 12 have to survive, as
    // the end of the test checks.
    await unsentForms.forgetMember();
    await endApp();
    expect(open3012().name()).toBe('');
    expect([...stored.values()].join()).not.toContain('Ginger tea');
    account.setMember(12);
    expect(open3012().name()).toBe('Water tank');
    // Clears up, because a later test expects nothing but an empty object in the storage.
    open3012().forget();
  });

  describe('a copy', () => {
    const lifetime = { copy: 'mission' };
    const home = {};
    // Sets the page on top and the pages below it. A step that is in neither place any more counts
    // as closed, which is when its copy has to go.
    const show = (step: object, history: object[]) => {
      leaveLastPage();
      renderHook(() => useHistorySteps(step, history));
    };
    const isOnPhone = async () => {
      await unsentForms.read();
      return [...stored.values()].join().includes('Ginger tea');
    };
    /** Stores a copy as an earlier run of the app has left it. */
    const keepFromBefore = () =>
      unsentForms.keep(unsentForms.nameOf('copy of mission'), {
        first: NOTHING,
        now: { ...NOTHING, name: 'Ginger tea' },
      });

    test('is there after a restart, and is deleted when its page is closed, even if unchanged', async () => {
      await keepFromBefore();
      const page = {};
      show(page, [home]);
      expect(open(page, { lifetime }).name()).toBe('Ginger tea');
      // The copy now belongs to `page`, so the same form on another page starts empty.
      expect(open({}, { lifetime }).name()).toBe('');
      const other = {};
      // `page` is covered by another page but still in the history, so its copy must stay on the
      // phone.
      show(other, [home, page]);
      expect(await isOnPhone()).toBe(true);
      expect(open(page, { lifetime }).name()).toBe('Ginger tea');
      show(other, [home, page]);
      // Now `page` is gone from the history. Nothing was typed into it in this run, but the copy
      // it took over must go too.
      show(home, []);
      expect(await isOnPhone()).toBe(false);
      expect(open({}, { lifetime }).name()).toBe('');
    });

    test.each([
      ['stays after an expired session', true],
      ['is deleted when the member signs out', false],
    ])('%s', async (_, isExpired) => {
      const page = {};
      show(page, [home]);
      open(page, { lifetime }).type('Ginger tea');
      leaveLastPage();
      // The second argument tells an expired session from signing out. After an expired session
      // the member is expected to go on where they were.
      account.setMember(undefined, isExpired);
      expect(await isOnPhone()).toBe(isExpired);
      account.setMember(11);
      expect(open(page, { lifetime }).name()).toBe(isExpired ? 'Ginger tea' : '');
      // Closes the page, so that its copy isn't left for the next test.
      show(home, []);
    });

    test.each<[string, (form: ReturnType<typeof open>) => void]>([
      ['is sent', (form) => form.forget()],
      ['is reset', (form) => form.empty()],
      ['changes', (form) => form.type('Water tank')],
    ])('stays if the same form on a page that was left %s', async (_, change) => {
      const [first, second] = [{}, {}];
      show(first, [home]);
      const form = open(first, { lifetime });
      form.type('Water');
      show(second, [home, first]);
      open(second, { lifetime }).type('Ginger tea');
      // `form` is on the first page and was unmounted when the second one opened. The copy on the
      // phone is now that of the second page, so nothing done here may delete or replace it.
      change(form);
      expect(await isOnPhone()).toBe(true);
      show(home, []);
      expect(await isOnPhone()).toBe(false);
    });

    test('is deleted when the member signs out, even if its page was not opened since a restart', async () => {
      await keepFromBefore();
      expect(await isOnPhone()).toBe(true);
      // No page has taken over the copy in this run, so closing a page couldn't remove it. Signing
      // out has to do that.
      account.setMember(undefined);
      expect(await isOnPhone()).toBe(false);
    });

    test('waits after an expired session, also while another member uses the phone', async () => {
      const page = {};
      show(page, [home]);
      open(page, { lifetime }).type('Ginger tea');
      leaveLastPage();
      account.setMember(undefined, true);
      account.setMember(12);
      // The page is closed while member 12 is signed in. This must not delete the copy that waits
      // for member 11.
      show(home, []);
      expect(open({}, { lifetime }).name()).toBe('');
      account.setMember(undefined);
      account.setMember(11);
      expect(open(page, { lifetime }).name()).toBe('Ginger tea');
      show(home, []);
    });
  });

  test('a form that is empty again leaves nothing on the phone', async () => {
    open3012().type('Ginger tea');
    open3012().type('');
    await endApp();
    // One entry remains in the storage, and it holds an empty object: text that is back to its
    // saved value isn't kept as a draft.
    expect([...stored.values()]).toEqual(['{}']);
  });

  test('a page that the member has left can still change and send the text, and other open forms follow', () => {
    const first = open3012();
    first.type('Ginger tea');
    const second = open3012();
    // `first` was unmounted when `second` opened, yet both work on the same stored text.
    first.type('Ginger tea, proven');
    expect(second.name()).toBe('Ginger tea, proven');
    first.forget();
    expect(second.name()).toBe('');

    second.type('Water tank');
    const third = open3012();
    third.type('Water tank of steel');
    // `third` has changed the text after `second`, so there is newer text that wasn't sent, and it
    // has to stay.
    second.forget();
    expect(third.name()).toBe('Water tank of steel');
    expect(open3012().name()).toBe('Water tank of steel');
    open3012().forget();
  });

  test('text sent by a page that was left is gone, even if the app was in the background meanwhile', async () => {
    const page = open3012();
    page.type('Ginger tea');
    page.leave();
    // Each return to the app reads the phone's storage again.
    for (let reads = 0; reads < 2; reads++) await unsentForms.read();
    // The page must still recognise the stored text as its own after both reads, or the text that
    // was sent would come back.
    page.forget();
    expect(open3012().name()).toBe('');
  });

  test('text saved by a page that was left still shows in other open forms', () => {
    const first = open3012('saved');
    first.type('Duka');
    const second = open3012('saved');
    first.forget();
    // With "saved", an open form goes on showing the text, while one opened afterwards starts from
    // the saved values. With "sent", as in the tests above, the open form is emptied as well.
    expect(second.name()).toBe('Duka');
    expect(open3012('saved').name()).toBe('');
  });
});
