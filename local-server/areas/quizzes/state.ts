import type { Paper } from './paper';

interface Question {
  id: number;
  text: string;
  /** The right one stands first here; members get them in another order each time. */
  answers: string[];
}

interface Quiz {
  id: number;
  name: string;
  category: string;
  description: string;
  icon: string;
  /** Before this server's own attempts. */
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
    /** At least one question was. */
    answered: boolean;
  };
}

declare module '../../kernel/world' {
  interface State {
    quizzes: {
      list: Quiz[];
      attempts: Attempt[];
    };
  }
}
