export interface Session {
  id: number;
  userId: number;
  startedAt: number;
  seenAt: number;
  endsAt: number;
  /** What its browser or phone calls itself. */
  device: string;
  address: string;
}

declare module '../../kernel/world' {
  interface Account {
    email: string;
    name: string;
    /** "" until the member chose one. */
    username: string;
    /** "254" and nine digits, or "". */
    phone: string;
    /** "" for those who signed up without one. */
    password: string;
    /** Sent on request; it works beside the member's own until a new one is set. */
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
    /** When the member had the account emptied: orders, chats and ledgers still name its id. */
    deletedAt?: number;
    /** What the member told about themselves, by field name. */
    profile: Record<string, string | number[]>;
  }

  interface State {
    accounts: {
      accounts: Account[];
      /** By the digest of their token. */
      sessions: Record<string, Session>;
    };
  }
}
