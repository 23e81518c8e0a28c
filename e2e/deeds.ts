import type { Page } from '@playwright/test';
import { balanceOf } from '@/local-server/areas/diamonds';
import type { World } from '@/local-server/kernel/world';
import { type App, agree, expect, holdBack, onTop, openScreen, press } from './app';

/** The member whom `signIn` signs in by default. */
export const WANJIKU = 11;

/** Something that a member pays for, sends or creates with one press. */
export interface Deed {
  name: string;
  /** The path of its call. */
  path: string;
  /** Does everything before the press. */
  prepare(app: App, page: Page): Promise<void>;
  press(page: Page): Promise<void>;
  /** Returns a number that changes by `change` if the server has done it once. */
  count(world: World): number;
  change: number;
}

interface EarlyLeave {
  path: string;
  press(page: Page): Promise<void>;
  /** The message for members who have left the page. */
  message: RegExp;
}

/**
 * Leaves the page between the press and the reply. Checks that the member stays on the other page
 * and gets the message there.
 */
export async function leaveEarly(
  page: Page,
  { path, press: act, message }: EarlyLeave,
  waitForResult: () => Promise<void>,
): Promise<void> {
  const reply = await holdBack(page, (called) => called.endsWith(path));
  await act(page);
  await waitForResult();
  const leaving = openScreen(page, 'about');
  const otherPage = onTop(page).getByRole('heading', { name: 'About Brivano' });
  await expect(otherPage).toBeVisible();
  reply.letGo();
  await leaving;
  await expect(page.getByText(message)).toBeVisible();
  await expect(otherPage).toBeVisible();
}

const diamonds = (world: World) => balanceOf(world, WANJIKU).total;

export const GIFT: Deed = {
  name: 'a gift',
  path: '/api/v1/community/gift/send',
  async prepare(app, page) {
    await app.show('community-thread', { conversationId: 4001 });
    await press(page, /^Share something with/);
    await press(page, 'Gift — Make her day');
    await press(page, 'View all gifts');
    await page.getByPlaceholder('Search gifts').fill('pilau');
    await press(page, 'Plate of pilau, 15 diamonds');
  },
  press: (page) =>
    onTop(page).getByRole('button', { name: 'Send Plate of pilau to Brian Otieno' }).click(),
  count: diamonds,
  change: -15,
};

export const APPLICATION: Deed = {
  name: 'an application',
  path: '/api/tasks/apply',
  async prepare(app, page) {
    await app.show('task-detail', { taskId: 3046 });
    await press(page, 'Apply — 20 diamonds');
    await expect(page.getByText(/Application fee: 20 Diamonds/)).toBeVisible();
  },
  press: (page) => agree(page, 'Pay 20 diamonds & Start Quiz'),
  count: diamonds,
  change: -20,
};

export const MISSION: Deed = {
  name: 'a mission',
  path: '/api/v1/community/mission/create',
  async prepare(app, page) {
    await app.show('community-explore');
    await press(page, 'Start a mission');
    await page.getByLabel('Mission name').fill('Books for Form One');
    await page.getByLabel('Goal in shillings').fill('2,000');
    await press(page, '7 days');
    await page.getByLabel('Beneficiary name').fill('Baraka');
    await page.getByLabel('Beneficiary M-Pesa number').fill('0712 345 678');
  },
  press: (page) => press(page, 'Start this mission'),
  count: (world) => world.state.missions.length,
  change: 1,
};
