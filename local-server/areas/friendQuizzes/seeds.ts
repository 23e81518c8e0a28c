/*
 * Provides sample quizzes with answers already given, which index.ts turns into real quizzes and
 * plays.
 */
import type { Question } from './quiz';

/**
 * The index of the right answer counts from 0 and comes before the options, because a rest
 * parameter must be last.
 */
const newQuestion = (question: string, correct: number, ...options: string[]): Question => ({
  question,
  correct,
  options,
});

interface Seed {
  id: number;
  makerId: number;
  token: string;
  daysAgo: number;
  title: string;
  questions: Question[];
  /**
   * Each play needs one option index per question, in the same order, or playQuiz throws while the
   * samples are added. Scores aren't stored: in quiz 9801 the right answers are 1, 0, 2, so [1, 1,
   * 2] scores 2.
   */
  plays: [userId: number, answers: number[]][];
}

export const SEEDS: readonly Seed[] = [
  {
    id: 9801,
    token: 'wanjiku-2026',
    makerId: 11,
    daysAgo: 9,
    title: 'How well do you know Wanjiku?',
    questions: [
      newQuestion('Where did I go to school?', 1, 'Nakuru', 'Nyeri', 'Thika', 'Kisumu'),
      newQuestion('What do I drink in the morning?', 0, 'Tea with milk', 'Coffee', 'Uji', 'Water'),
      newQuestion('What am I afraid of?', 2, 'Dogs', 'Heights', 'Frogs', 'The dark'),
    ],
    plays: [
      [12, [1, 0, 2]],
      [103, [1, 1, 2]],
      [106, [0, 0, 3]],
    ],
  },
  {
    id: 9802,
    token: 'matatu-routes',
    makerId: 12,
    daysAgo: 7,
    title: 'Matatu routes of Nairobi',
    questions: [
      newQuestion('Which route goes to Rongai?', 0, '125', '46', '33', '11'),
      newQuestion('Where does route 46 end?', 3, 'Karen', 'Embakasi', 'Githurai', 'Kawangware'),
    ],
    plays: [
      [11, [0, 3]],
      [104, [0, 1]],
    ],
  },
  {
    id: 9803,
    token: 'githeri',
    makerId: 103,
    daysAgo: 4,
    title: 'Name that githeri',
    questions: [
      newQuestion('What is always in it?', 1, 'Rice', 'Maize and beans', 'Potatoes', 'Meat'),
    ],
    plays: [[11, [1]]],
  },
];
