interface ProgrammeItem {
  time: string;
  title: string;
  description: string;
  icon: string;
}

export interface CommunityEvent {
  id: number;
  title: string;
  category: string;
  venue: string;
  city: string;
  description: string;
  image: string;
  startsAt: number;
  endsAt: number;
  /** Places; 0 for as many as come. */
  capacity: number;
  hostId: number;
  tags: string[];
  days: { theme: string; items: ProgrammeItem[] }[];
  /** It has had its next time already. */
  repeated?: true;
  /** The group chat about it, once somebody opened it. */
  conversationId?: number;
}

export interface EventPhoto {
  id: number;
  eventId: number;
  userId: number;
  url: string;
  caption: string;
  likedBy: number[];
}

export type Answer = 'going' | 'interested';

declare module '../../kernel/world' {
  interface State {
    events: {
      list: CommunityEvent[];
      rsvps: { eventId: number; userId: number; state: Answer; at: number }[];
      photos: EventPhoto[];
    };
  }
}
