import { account } from '@/api/account';
import { api } from '@/api/backend';
import { mediaUrl } from '@/api/media';
import type { AccountProfile } from '@/api/replies';
import { mayBeDone } from '@/utils/failure';
import { firstFilled, number, text, type Wire } from '@/utils/json';
import { requireReply, throwIfRefused } from '@/utils/reply';
import { sameContent } from '@/utils/same';
import { type Socials, socialsOf } from '@/utils/socials';
import type { Listener } from '@/utils/store';
import { AccountStore } from './accountStore';
import { renameMember } from './auth';
import { pageCache } from './pageCache';

/** The signed-in member in the short form that the header and the community screens show. */
export interface MeProfile {
  userId: number;
  name: string;
  /** For greetings. */
  firstName: string;
  email: string;
  phone: string;
  /** With its "@". Empty if the member has none. */
  handle: string;
  avatarUrl: string | undefined;
  city: string;
  verified: boolean;
  socials: Socials;
}

function toMe(profile: Wire): MeProfile {
  const username = text(profile.username);
  const name = text(profile.name);
  const [firstName = ''] = (text(profile.first_name).trim() || name.trim()).split(' ');
  return {
    userId: number(profile.id),
    name,
    firstName,
    email: text(firstFilled(profile.email, profile.login)),
    phone: text(profile.phone),
    handle: text(profile.handle) || (username && `@${username}`),
    avatarUrl: mediaUrl(text(profile.avatar_url)),
    city: text(profile.city),
    verified: Boolean(profile.verified),
    socials: socialsOf(profile),
  };
}

/** Returns the loaded profile. Keeps the address of a picture that was changed in this app. */
function mergeProfile(profile: Wire, current: MeProfile | undefined): MeProfile {
  const me = toMe(profile);
  // A new picture can have the address of the old one.
  if (me.avatarUrl && current?.avatarUrl?.split(/[?&]v=/)[0] === me.avatarUrl) {
    me.avatarUrl = current.avatarUrl;
  }
  return current && sameContent(me, current) ? current : me;
}

let profileRequest: { sessionNumber: number; response: Promise<AccountProfile | null> } | undefined;

/** Loads the member's own profile. Calls at the same time share one request. */
export function readProfile(): Promise<AccountProfile | null> {
  const sessionNumber = account.sessionNumber();
  if (profileRequest?.sessionNumber === sessionNumber) return profileRequest.response;
  const response = api.getMyProfile().finally(() => {
    if (profileRequest?.response === response) profileRequest = undefined;
  });
  profileRequest = { sessionNumber, response };
  return response;
}

/** Whether the server has the new city. For when the reply to the change was lost. */
const hasCity = (city: string): Promise<boolean> =>
  api
    .getMyProfile()
    .then((profile) => text(requireReply(profile).city) === city)
    .catch(() => false);

/** `refreshIfOld` keeps a profile for this long, as it rarely changes on another phone. */
const FRESH_MS = 60_000;

export class MeStore {
  private readonly store = new AccountStore<MeProfile | undefined>(undefined);
  private choiceCount = 0;
  private requestedAt = 0;

  get = (): MeProfile | undefined => this.store.get();

  /** Calls the listener at once. Loads the profile if there is none yet. */
  subscribe(listener: Listener<MeProfile | undefined>): () => void {
    const unsubscribe = this.store.subscribe(listener);
    if (!this.get()) void this.refresh();
    return unsubscribe;
  }

  /** Loads the profile again. If that fails, the old one stays. */
  async refresh(): Promise<MeProfile | undefined> {
    this.requestedAt = Date.now();
    await this.store.read(
      () => readProfile().then(requireReply),
      (profile, current) =>
        Object.keys(profile).length > 0 ? mergeProfile(profile, current) : current,
    );
    const me = this.get();
    if (me) renameMember(me.userId, me.name);
    return me;
  }

  /**
   * Loads the profile after a page has changed it. A request from before the change isn't shared.
   */
  refreshAfterChange(): Promise<MeProfile | undefined> {
    profileRequest = undefined;
    return this.refresh();
  }

  /** Loads the profile again if it may be out of date. For the frame around every page. */
  async refreshIfOld(): Promise<void> {
    const age = Date.now() - this.requestedAt;
    if (!this.get() || age < 0 || age >= FRESH_MS) await this.refresh();
  }

  /**
   * Shows the city at once, and the old one again if it can't be saved. Returns whether it was
   * saved.
   */
  async setCity(newCity: string): Promise<boolean> {
    const previous = this.get();
    if (!previous) return false;
    this.choiceCount += 1;
    const choiceNumber = this.choiceCount;
    const city = newCity.trim();
    this.store.set({ ...previous, city });
    const saving = api.updateProfile({ city }).then(throwIfRefused);
    const isSaved = await saving.then(
      () => true,
      (error) => mayBeDone(error) && hasCity(city),
    );
    // The open page, too, may show what is near the city.
    if (isSaved) pageCache.invalidate();
    const current = this.get();
    // Leave the profile alone if the member has chosen another city since, or another member is
    // signed in.
    if (choiceNumber === this.choiceCount && current?.userId === previous.userId) {
      // Needed even if the city was saved: a profile that was loaded meanwhile may have the old
      // one.
      this.store.set({ ...current, city: isSaved ? city : previous.city });
    }
    return isSaved;
  }

  /** Shows a new picture at once, instead of the cached copy of the old one. */
  bumpAvatar(path: string): void {
    const current = this.get();
    const url = mediaUrl(path);
    if (!current || !url) return;
    const avatarUrl = `${url}${url.includes('?') ? '&' : '?'}v=${Date.now()}`;
    this.store.set({ ...current, avatarUrl });
  }

  clear(): void {
    this.store.set(undefined);
  }
}

export const meStore = new MeStore();
