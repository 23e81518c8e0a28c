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
  /** The number of places, or 0 for no limit. */
  capacity: number;
  hostId: number;
  tags: string[];
  days: { theme: string; items: ProgrammeItem[] }[];
  /** Whether its next date was already added. */
  repeated?: true;
  /** The group chat about it. Undefined until somebody has opened it. */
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

declare module '@/local-server/kernel/world' {
  interface State {
    events: {
      list: CommunityEvent[];
      rsvps: { eventId: number; userId: number; state: Answer; at: number }[];
      photos: EventPhoto[];
    };
  }
}
