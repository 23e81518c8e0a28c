/** A member's place in a channel. */
export interface Place {
  userId: number;
  readUpTo: number;
  pinned?: boolean;
  /** They are seen writing until then. */
  typingUntil?: number;
  /** When a member as whom nobody signs in answers. */
  answersAt?: number;
}

/** A conversation of the older messages, which are apart from the community's chats. */
export interface Channel {
  id: number;
  /** Groups alone have one. */
  title: string;
  places: Place[];
}

export interface DirectMessage {
  id: number;
  channelId: number;
  senderId: number;
  body: string;
  at: number;
}

declare module '../../kernel/world' {
  interface State {
    directMessages: {
      channels: Channel[];
      /** In the order in which they were sent. */
      list: DirectMessage[];
    };
  }
}
