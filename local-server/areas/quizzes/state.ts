import type { Paper } from './paper';

interface Question {
  id: number;
  text: string;
  /** The right answer is the first one. Members get them in another order each time. */
  answers: string[];
}

interface Quiz {
  id: number;
  name: string;
  category: string;
  description: string;
  icon: string;
  /** Plays before the attempts on this server, which are added. */
  plays: number;
  questions: Question[];
}

export interface Attempt {
  id: number;
  userId: number;
  quizId: number;
  orders: Paper;
  result?: {
    correct: number;
    awarded: number;
    capped: boolean;
    balance: number;
    at: number;
    /** Whether the member answered at least one question. */
    answered: boolean;
  };
}

declare module '@/local-server/kernel/world' {
  interface State {
    quizzes: {
      list: Quiz[];
      attempts: Attempt[];
    };
  }
}
