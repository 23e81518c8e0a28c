/**
 * Holds a small fixed list of made-up candidates, typed as readonly so that a screen filters it
 * into a new array instead of changing it.
 */
interface DemoCandidate {
  /**
   * Used as a React key, so it must be unique.
   */
  name: string;
  skills: string[];
  /** In percent. */
  score: number;
  quizzes: number;
  /**
   * Has to equal a category chip's key exactly to be found by it.
   */
  category: string;
}

/** Invented people, for pages that show planned features. */
export const DEMO_CANDIDATES: readonly DemoCandidate[] = [
  {
    name: 'Achieng O.',
    skills: ['Python', 'Data Analysis'],
    score: 96,
    quizzes: 142,
    category: 'Tech',
  },
  { name: 'Brian K.', skills: ['Finance', 'Excel'], score: 91, quizzes: 88, category: 'Finance' },
  {
    name: 'Cynthia M.',
    skills: ['Marketing', 'Writing'],
    score: 88,
    quizzes: 67,
    category: 'Marketing',
  },
  { name: 'David N.', skills: ['JavaScript', 'React'], score: 85, quizzes: 201, category: 'Tech' },
  { name: 'Esther W.', skills: ['Sales', 'CRM'], score: 82, quizzes: 54, category: 'Sales' },
];
