/** The question, the right answer, and the wrong ones. */
type Row = [text: string, right: string, ...wrong: string[]];

/** Questions for every kind of task. */
const FOR_ALL: Row[] = [
  [
    'You see that you will miss the deadline. What do you do?',
    'Tell the client at once and give a new time',
    'Say nothing and submit late',
    'Submit half of the work',
    'Stop working on it',
  ],
  [
    'The brief is not clear. What comes first?',
    'Ask the client before you start',
    'Guess and start',
    'Copy an old task',
    'Wait until the deadline',
  ],
  [
    'A client sends you a list of customers. With whom may you share it?',
    'With nobody',
    'With your family',
    'With other clients',
    'With everybody who asks',
  ],
  [
    'How do you share a document so that the client can open it?',
    'With a link that opens without a password',
    'With a link that asks for your password',
    'As a photo of your screen',
    'By its file name alone',
  ],
  [
    'The client asks for a change. What do you submit?',
    'The changed work, and what you changed',
    'The same work again',
    'An empty file',
    'The work of somebody else',
  ],
  [
    'When may you use a picture from the internet in your work?',
    'When its licence allows it',
    'Always',
    'When it is small',
    'When nobody looks',
  ],
  [
    'A client wants to pay you outside Brivano. What is the risk?',
    'Nobody holds the money for you',
    'There is none',
    'You are paid twice',
    'Your phone slows down',
  ],
];

/**
 * Questions for one category each, found by the exact category name, including capitals and
 * spaces. Each list has three rows, which together with the seven in FOR_ALL make the ten that
 * questionsFor promises; a list of another length changes that total. The right answer must come
 * directly after the question text, because its position is the only thing that marks it as right.
 */
const BY_CATEGORY: Record<string, Row[]> = {
  'Data Entry': [
    ['Which file keeps a table best?', 'XLSX', 'JPG', 'MP3', 'TXT'],
    [
      'What does =SUM(A1:A3) give?',
      'A1, A2 and A3 together',
      'A1 times A3',
      'A3 alone',
      'An error',
    ],
    [
      'A phone number is missing a digit. What do you do?',
      'Mark the row and ask',
      'Add any digit',
      'Delete the row',
      'Leave it as it is',
    ],
  ],
  'Social Media': [
    [
      'What does a hashtag do?',
      'Groups posts on a topic',
      'Hides a post',
      'Deletes a post',
      'Pays you',
    ],
    [
      'A customer complains under a post. What is best?',
      'Answer politely and offer help',
      'Delete the comment',
      'Argue',
      'Ignore it',
    ],
    [
      'What tells how many people saw a post?',
      'Its reach',
      'Its colour',
      'Its length',
      'Its file size',
    ],
  ],
  'Content Writing': [
    [
      'What is a headline for?',
      'To say what the text is about',
      'To fill space',
      'To hide the topic',
      'To end the text',
    ],
    [
      'Which sentence is right?',
      'They were at the market.',
      'They was at the market.',
      'They is at the market.',
      'Them were at the market.',
    ],
    [
      'What is plagiarism?',
      'Using somebody else’s text as your own',
      'Writing quickly',
      'A short text',
      'A kind of font',
    ],
  ],
  Translation: [
    ['What does “karibu” mean?', 'Welcome', 'Goodbye', 'Thank you', 'Tomorrow'],
    ['What does “bei nafuu” mean?', 'Low price', 'New shop', 'Fast road', 'Closed door'],
    [
      'A word has no match in the other language. What do you do?',
      'Say what it means in a few words',
      'Leave a gap',
      'Invent a word',
      'Drop the sentence',
    ],
  ],
};

/**
 * Takes the place of a category list when BY_CATEGORY has no entry for the task's category. It
 * also has three rows, so a task in an unlisted category still gets ten questions. These rows
 * replace the category's own questions and are not added to them: a Translation task gets none of
 * them.
 */
const OTHERWISE: Row[] = [
  [
    'What is a screenshot?',
    'A picture of what a screen shows',
    'A broken screen',
    'A phone cover',
    'A video call',
  ],
  [
    'What do you check before you submit?',
    'Every point of the brief',
    'The weather',
    'Your battery alone',
    'Nothing',
  ],
  [
    'What does “48 hours” in a task tell you?',
    'How long you have for it',
    'What it pays',
    'How many can apply',
    'Where it is done',
  ],
];

/** Returns ten questions. The first answer of each is right. */
export const questionsFor = (category: string) =>
  [...(BY_CATEGORY[category] ?? OTHERWISE), ...FOR_ALL].map(([text, ...answers], index) => {
    // Ids are positions counted from 1, with the category's rows first. For Translation, ids 1 to
    // 3 are its own questions and id 4 is the one about missing a deadline. Adding, removing or
    // moving a row therefore changes the ids of the rows after it. Nothing is shuffled here, so
    // answers[0] is still the right answer in what the caller receives.
    return { id: index + 1, text, answers };
  });
