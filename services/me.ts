import { account } from '../api/account';
import { api } from '../api/backend';
import { mediaUrl } from '../api/media';
import type { AccountProfile } from '../api/wire';
import { mayBeDone } from '../utils/failure';
import { filled, number, text, type Wire } from '../utils/json';
import { answered, unrefused } from '../utils/reply';
import { sameContent } from '../utils/same';
import { type Socials, socialsOf } from '../utils/socials';
import type { Listener } from '../utils/store';
import { AccountStore } from './accountStore';
import { renameMember } from './auth';
import { pageCache } from './pageCache';

/** The signed-in member in the short form that the header and the community screens show. */
export interface MeProfile {
  userId: number;
  name: string;
  /** To greet by. */
  firstName: string;
  email: string;
  phone: string;
  /** With its "@"; empty when the member has none. */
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
    email: text(filled(profile.email, profile.login)),
    phone: text(profile.phone),
    handle: text(profile.handle) || (username && `@${username}`),
    avatarUrl: mediaUrl(text(profile.avatar_url)),
    city: text(profile.city),
    verified: Boolean(profile.verified),
    socials: socialsOf(profile),
  };
}

/** The profile as it was read, with the pictures that the app has seen change. */
function newer(profile: Wire, known: MeProfile | undefined): MeProfile {
  const me = toMe(profile);
  // A new picture can have the address of the old one.
  if (me.avatarUrl && known?.avatarUrl?.split(/[?&]v=/)[0] === me.avatarUrl) {
    me.avatarUrl = known.avatarUrl;
  }
  return known && sameContent(me, known) ? known : me;
}

let reading: { by: number; reply: Promise<AccountProfile | null> } | undefined;

/** The own profile as the server sends it; who asks meanwhile shares the request. */
export function readProfile(): Promise<AccountProfile | null> {
  const by = account.count();
  if (reading?.by === by) return reading.reply;
  const reply = api.getMyProfile().finally(() => {
    if (reading?.reply === reply) reading = undefined;
  });
  reading = { by, reply };
  return reply;
}

/** After a new city had no answer. */
const hasCity = (city: string): Promise<boolean> =>
  api
    .getMyProfile()
    .then((profile) => text(answered(profile).city) === city)
    .catch(() => false);

/** Another phone of the same member changes little, and seldom. */
const FRESH_MS = 60_000;

export class MeStore {
  private readonly store = new AccountStore<MeProfile | undefined>(undefined);
  private choices = 0;
  private askedAt = 0;

  get = (): MeProfile | undefined => this.store.get();

  /** Calls the listener at once; the first one that finds no profile has it loaded. */
  subscribe(listener: Listener<MeProfile | undefined>): () => void {
    const end = this.store.subscribe(listener);
    if (!this.get()) void this.refresh();
    return end;
  }

  /** Reads the profile again. When that fails, the known one stays. */
  async refresh(): Promise<MeProfile | undefined> {
    this.askedAt = Date.now();
    await this.store.read(
      () => readProfile().then(answered),
      (profile, known) => (Object.keys(profile).length > 0 ? newer(profile, known) : known),
    );
    const me = this.get();
    if (me) renameMember(me.userId, me.name);
    return me;
  }

  /** For pages that have just changed the profile: what was asked for before doesn't know of it. */
  renew(): Promise<MeProfile | undefined> {
    reading = undefined;
    return this.refresh();
  }

  /** For the frame around every page: reads again what may be old by now. */
  async freshen(): Promise<void> {
    const age = Date.now() - this.askedAt;
    if (!this.get() || age < 0 || age >= FRESH_MS) await this.refresh();
  }

  /** Shows the city at once and takes it back when it can't be saved; answers whether it was. */
  async setCity(typed: string): Promise<boolean> {
    const before = this.get();
    if (!before) return false;
    this.choices += 1;
    const mine = this.choices;
    const city = typed.trim();
    this.store.set({ ...before, city });
    const saving = api.updateProfile({ city }).then(unrefused);
    const saved = await saving.then(
      () => true,
      (error) => mayBeDone(error) && hasCity(city),
    );
    // What is near depends on the city, on the page on show as well.
    if (saved) pageCache.doubt();
    const now = this.get();
    // A later choice, or another member's profile, is not this one's to settle.
    if (mine === this.choices && now?.userId === before.userId) {
      // Also when it was saved: a profile that was read meanwhile has the old city.
      this.store.set({ ...now, city: saved ? city : before.city });
    }
    return saved;
  }

  /** Shows a new picture at once, past the cached copy of the old one. */
  bumpAvatar(path: string): void {
    const now = this.get();
    const url = mediaUrl(path);
    if (!now || !url) return;
    const avatarUrl = `${url}${url.includes('?') ? '&' : '?'}v=${Date.now()}`;
    this.store.set({ ...now, avatarUrl });
  }

  clear(): void {
    this.store.set(undefined);
  }
}

export const meStore = new MeStore();
