/** A member's place in a channel. */
export interface Seat {
  userId: number;
  readUpTo: number;
  pinned?: boolean;
  /** Others see that this member is writing until then. */
  typingUntil?: number;
  /** When a seeded member without a login will answer. */
  answersAt?: number;
}

/** A conversation of the older chat, which is separate from the community's chat. */
export interface Channel {
  id: number;
  /** Empty for direct channels. */
  title: string;
  places: Seat[];
}

export interface DirectMessage {
  id: number;
  channelId: number;
  senderId: number;
  body: string;
  at: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    directMessages: {
      channels: Channel[];
      /** Oldest first. */
      list: DirectMessage[];
    };
  }
}
