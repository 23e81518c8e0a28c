import { account } from '../api/account';
import { api } from '../api/backend';
import { mediaUrl } from '../api/media';
import { filled, number, record, text, type Wire } from '../utils/json';
import { refusalOf } from '../utils/reply';
import { type Listener, Store } from '../utils/store';

/** The signed-in member in the short form that the header and the community screens show. */
export interface MeProfile {
  userId: number;
  name: string;
  email: string;
  phone: string;
  /** With its "@"; empty when the member has none. */
  handle: string;
  avatarUrl: string | undefined;
  city: string;
  verified: boolean;
}

function toMe(profile: Wire): MeProfile {
  const username = text(profile.username);
  return {
    userId: number(profile.id),
    name: text(profile.name),
    email: text(filled(profile.email, profile.login)),
    phone: text(profile.phone),
    handle: text(profile.handle) || (username && `@${username}`),
    avatarUrl: mediaUrl(text(profile.avatar_url)),
    city: text(profile.city),
    verified: Boolean(profile.verified),
  };
}

export class MeStore {
  private readonly store = new Store<MeProfile | undefined>(undefined);
  private inflight: Promise<MeProfile | undefined> | undefined;
  /** Goes up whenever the profile is forgotten: what was asked before belongs to nobody. */
  private era = 0;

  get = (): MeProfile | undefined => this.store.get();

  /** Calls the listener at once; the first one that finds no profile has it loaded. */
  subscribe(listener: Listener<MeProfile | undefined>): () => void {
    const end = this.store.subscribe(listener);
    if (!this.get()) void this.refresh();
    return end;
  }

  /** Reads the profile again. When that fails, the known one stays. */
  refresh(): Promise<MeProfile | undefined> {
    this.inflight ??= this.load();
    return this.inflight;
  }

  private async load(): Promise<MeProfile | undefined> {
    const { era } = this;
    const reply = await api.getMyProfile().catch(() => undefined);
    if (era !== this.era) return this.get();
    this.inflight = undefined;
    const profile = record(reply);
    const readable = Object.keys(profile).length > 0 && refusalOf(profile) === undefined;
    if (readable) this.store.set(toMe(profile));
    return this.get();
  }

  /** Shows the city at once and takes it back when it can't be saved; answers whether it was. */
  async setCity(typed: string): Promise<boolean> {
    const before = this.get();
    if (!before) return false;
    const { era } = this;
    const city = typed.trim();
    this.store.set({ ...before, city });
    const saved = await api.updateProfile({ city }).then(
      (reply) => refusalOf(reply) === undefined,
      () => false,
    );
    const now = this.get();
    // A later choice, or another member's profile, is not this one's to undo.
    if (!saved && now?.city === city && era === this.era) {
      this.store.set({ ...now, city: before.city });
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
    this.era += 1;
    this.inflight = undefined;
    this.store.set(undefined);
  }
}

export const meStore = new MeStore();

account.onChange(() => meStore.clear());
