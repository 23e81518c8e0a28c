export interface Session {
  id: number;
  userId: number;
  startedAt: number;
  seenAt: number;
  endsAt: number;
  /** What the browser or phone calls itself. */
  device: string;
  address: string;
}

declare module '@/local-server/kernel/world' {
  interface Account {
    email: string;
    name: string;
    /** "" until the member chose one. */
    username: string;
    /** "254" and nine digits, or "". */
    phone: string;
    /** "" for members who signed up without one. */
    password: string;
    /**
     * Sent on request. It works in addition to the member's own password, until they choose a new
     * one.
     */
    temporary?: { hash: string; endsAt: number };
    mustResetPassword: boolean;
    emailVerified: boolean;
    onboarded: boolean;
    isAdmin: boolean;
    verified: boolean;
    city: string;
    avatar: string;
    referralCode: string;
    joinedAt: number;
    /** When the member deleted the account. Orders, chats and ledgers still refer to its id. */
    deletedAt?: number;
    /** What members have said about themselves, by field name. */
    profile: Record<string, string | number[]>;
  }

  interface State {
    accounts: {
      accounts: Account[];
      /** Keyed by the digest of their token. */
      sessions: Record<string, Session>;
    };
  }
}
