export interface Area {
  name: string;
  correct: number;
  total: number;
}

interface Result {
  passed: boolean;
  /** The time ran out before any answers came. */
  late?: boolean;
  areas: Area[];
  at: number;
  /** Whether the member had finished the course by then. */
  prepared: boolean;
}

export interface Sitting {
  id: number;
  userId: number;
  certificationId: number;
  /** The questions and, for each, its options in the order in which this member sees them. */
  orders: { questionId: number; order: number[] }[];
  endsAt: number;
  result?: Result;
}

declare module '../../kernel/world' {
  interface State {
    sittings: Sitting[];
  }
}
