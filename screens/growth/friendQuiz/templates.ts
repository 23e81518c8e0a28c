/*
 * Provides the starting points for writing a friend quiz: one blank question and four ready-made
 * quizzes of three questions each. All use the draft format, in which `correct_index` points into
 * `options`. The templates are built with `ask`, which sets that index to 0, so the right answer
 * has to be written first.
 */
import type { DraftQuestion } from '@/member-frame/data/friendQuizzes';

/**
 * A single shared object, options included. Code that edits a question has to copy it first, or
 * later blank questions would start with the edited text. The index points at an option that is
 * still blank.
 */
export const EMPTY_QUESTION: DraftQuestion = {
  question: '',
  options: ['', '', '', ''],
  correct_index: 0,
};

export interface Template {
  key: string;
  emoji: string;
  title: string;
  /**
   * The list is read-only, but the questions in it are not, so they need copying before a change
   * too.
   */
  questions: readonly DraftQuestion[];
}

/** The first option is the right one. */
const ask = (question: string, ...options: string[]): DraftQuestion => ({
  question,
  options,
  correct_index: 0,
});

/**
 * Keys must differ from one another. In "What is the capital of Kenya?", Nairobi comes first and
 * is therefore right. For questions about the member, the first option is merely a preset, since
 * the true answer depends on who asks.
 */
export const TEMPLATES: readonly Template[] = [
  {
    key: 'know-me',
    emoji: '🧠',
    title: 'How well do you know me?',
    questions: [
      ask('What is my favourite food?', 'Nyama choma', 'Pilau', 'Chapati', 'Fish'),
      ask('What am I most afraid of?', 'Snakes', 'Heights', 'The dark', 'Public speaking'),
      ask('What is my dream job?', 'Pilot', 'Doctor', 'Musician', 'Chef'),
    ],
  },
  {
    key: 'epl',
    emoji: '⚽',
    title: 'EPL Football Quiz',
    questions: [
      ask(
        'Who has scored the most goals in the English Premier League?',
        'Alan Shearer',
        'Wayne Rooney',
        'Thierry Henry',
        'Harry Kane',
      ),
      ask(
        'Which club won the league without losing a match in 2003–04?',
        'Arsenal',
        'Chelsea',
        'Manchester United',
        'Liverpool',
      ),
      ask(
        'Which club won the league in 2015–16 against all odds?',
        'Leicester City',
        'Everton',
        'West Ham United',
        'Southampton',
      ),
    ],
  },
  {
    key: 'kenya',
    emoji: '🇰🇪',
    title: 'Kenyan History Quiz',
    questions: [
      ask('In which year did Kenya become independent?', '1963', '1960', '1964', '1957'),
      ask(
        'Who was the first president of Kenya?',
        'Jomo Kenyatta',
        'Daniel arap Moi',
        'Oginga Odinga',
        'Mwai Kibaki',
      ),
      ask('What is the capital of Kenya?', 'Nairobi', 'Mombasa', 'Kisumu', 'Nakuru'),
    ],
  },
  {
    key: 'describe',
    emoji: '💬',
    title: 'Describe me in 3 words!',
    questions: [
      ask('Which word fits me best?', 'Funny', 'Quiet', 'Bold', 'Patient'),
      ask('How do I spend my free time?', 'With friends', 'Sleeping', 'Reading', 'On the pitch'),
      ask('What is my best quality?', 'Loyalty', 'Honesty', 'Kindness', 'Courage'),
    ],
  },
];
