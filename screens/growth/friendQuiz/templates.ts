import type { DraftQuestion } from '../../../member-frame/data/friendQuizzes';

/** The member has to mark the right answer. */
const UNMARKED = -1;

export const EMPTY_QUESTION: DraftQuestion = {
  question: '',
  options: ['', '', '', ''],
  correct_index: UNMARKED,
};

export interface Template {
  key: string;
  emoji: string;
  title: string;
  questions: readonly DraftQuestion[];
}

const ask = (correct_index: number, question: string, ...options: string[]): DraftQuestion => ({
  question,
  options,
  correct_index,
});

export const TEMPLATES: readonly Template[] = [
  {
    key: 'know-me',
    emoji: '🧠',
    title: 'How well do you know me?',
    questions: [
      ask(UNMARKED, 'What is my favourite food?', 'Nyama choma', 'Pilau', 'Chapati', 'Fish'),
      ask(
        UNMARKED,
        'What am I most afraid of?',
        'Snakes',
        'Heights',
        'The dark',
        'Public speaking',
      ),
      ask(UNMARKED, 'What is my dream job?', 'Pilot', 'Doctor', 'Musician', 'Chef'),
    ],
  },
  {
    key: 'epl',
    emoji: '⚽',
    title: 'EPL Football Quiz',
    questions: [
      ask(
        2,
        'Who has scored the most goals in the English Premier League?',
        'Wayne Rooney',
        'Thierry Henry',
        'Alan Shearer',
        'Harry Kane',
      ),
      ask(
        0,
        'Which club won the league without losing a match in 2003–04?',
        'Arsenal',
        'Chelsea',
        'Manchester United',
        'Liverpool',
      ),
      ask(
        3,
        'Which club won the league in 2015–16 against all odds?',
        'Everton',
        'West Ham United',
        'Southampton',
        'Leicester City',
      ),
    ],
  },
  {
    key: 'kenya',
    emoji: '🇰🇪',
    title: 'Kenyan History Quiz',
    questions: [
      ask(1, 'In which year did Kenya become independent?', '1960', '1963', '1964', '1957'),
      ask(
        3,
        'Who was the first president of Kenya?',
        'Daniel arap Moi',
        'Oginga Odinga',
        'Mwai Kibaki',
        'Jomo Kenyatta',
      ),
      ask(2, 'What is the capital of Kenya?', 'Mombasa', 'Kisumu', 'Nairobi', 'Nakuru'),
    ],
  },
  {
    key: 'describe',
    emoji: '💬',
    title: 'Describe me in 3 words!',
    questions: [
      ask(UNMARKED, 'Which word fits me best?', 'Funny', 'Quiet', 'Bold', 'Patient'),
      ask(
        UNMARKED,
        'How do I spend my free time?',
        'With friends',
        'Sleeping',
        'Reading',
        'On the pitch',
      ),
      ask(UNMARKED, 'What is my best quality?', 'Loyalty', 'Honesty', 'Kindness', 'Courage'),
    ],
  },
];
