export interface Area {
  name: string;
  correct: number;
  total: number;
}

interface Result {
  passed: boolean;
  /** The time ran out before any answers were submitted. */
  late?: boolean;
  areas: Area[];
  at: number;
  /** Whether the member had finished the course before. */
  prepared: boolean;
}

export interface Sitting {
  id: number;
  userId: number;
  certificationId: number;
  /** The questions, each with its options in the order that this member sees. */
  orders: { questionId: number; order: number[] }[];
  endsAt: number;
  result?: Result;
}

declare module '@/local-server/kernel/world' {
  interface State {
    sittings: Sitting[];
  }
}
