/*
 * Builds the learning state with which a world starts: eight courses, a few enrolments of one
 * member, and no refusals. The courses are written as compact rows without ids, and seedLearning
 * derives the ids from their positions. The order of the table is therefore part of the data: a
 * course or row that is inserted before others shifts their ids, and the enrolments at the end
 * would then point to other lessons. New entries belong at the end of their list.
 */
import type { State } from '@/local-server/kernel/world';
import type { LessonFileName } from './lessonFiles';
import type { Course } from './state';

/**
 * Rows with a file leave the body empty, and 'Coming soon' has neither a body nor a file. The
 * minutes are what the app shows, not measured from the file. courseReply adds them up: 'Papers
 * for a small business' takes 45 + 2 + 3 + 2 + 12 + 5 = 69 minutes.
 */
type Row = [name: string, minutes: number, body: string, file?: LessonFileName];

/**
 * Leaves out what seedLearning derives. Other required fields that are added to Course have to be
 * filled in for each course here, or the table no longer compiles.
 */
interface Seed extends Omit<Course, 'id' | 'lessons'> {
  rows: Row[];
}

/**
 * Position gives the id, so 'Start a car wash' is course 7 and its lessons are 701 to 705. Courses
 * 1 and 7 can be joined without a membership. Courses 4 to 6 have a part, which makes courseReply
 * mark them as agent track and makes completed lessons call notifyNewAgent. Courses 7 and 8
 * together use each entry of LESSON_FILES once. Most texts are plain, with blank lines between
 * paragraphs, but lesson 701 is HTML, so the app has to show both.
 */
const COURSES: Seed[] = [
  {
    name: 'Money basics for a small business',
    description: 'Keep a simple book, set a fair price, and know what you really earn.',
    topic: 'Business',
    part: '',
    free: true,
    rows: [
      [
        'Keeping a simple book',
        1,
        'Write down every shilling that comes in and every shilling that goes out, on the day it happens. Two columns are enough: money in, money out.\n\nAt the end of the day, add up both. What is left is not yet profit: next week’s stock has to come out of it.\n\nTry it for seven days. Most people find one cost that they had forgotten.',
      ],
      [
        'Setting a fair price',
        1,
        'Start with what the thing costs you: the goods, the transport, the bag. Add a share of your rent and your airtime. That is the lowest price at which you lose nothing.\n\nNow look at what others ask. If your cost is higher than their price, find out why before you sell.\n\nA price that ends in a round number is easy to pay and easy to remember.',
      ],
      [
        'Your money and the shop’s money',
        1,
        'Pay yourself a wage, even a small one, on the same day each week. Everything else belongs to the shop.\n\nUse two M-Pesa lines or two tins, but never one pocket. When the shop needs stock, the money will be there.',
      ],
    ],
  },
  {
    name: 'Serving customers well',
    description: 'What makes people come back, and how to put a mistake right.',
    topic: 'Business',
    part: '',
    free: false,
    rows: [
      [
        'The first minute',
        1,
        'Greet everyone who comes in, also while you serve somebody else. A nod and “karibu, one minute” is enough to keep them.\n\nAsk what they need before you show what you have.',
      ],
      [
        'When something went wrong',
        1,
        'Listen to the end. Say what you understood. Then offer one thing that you can do at once.\n\nA customer whose problem was solved quickly often comes back more often than one who never had a problem.',
      ],
    ],
  },
  {
    name: 'Selling with your phone',
    description: 'Photos, messages and delivery, without spending much on data.',
    topic: 'Digital skills',
    part: '',
    free: false,
    rows: [
      [
        'A photo that sells',
        1,
        'Go to a window or a doorway. Wipe the lens with your shirt. Put the thing on a plain cloth and come close.\n\nTake three pictures: the whole thing, a detail, and the thing in somebody’s hand.',
      ],
      [
        'Answering messages',
        1,
        'Save the five answers that you type most: price, size, place, hours, delivery. Then every customer gets an answer within a minute.\n\nEnd each message with a question, so that the talk goes on.',
      ],
      [
        'Safe payments',
        1,
        'Wait for the M-Pesa message on your own phone before you hand anything over. A picture of a message on the customer’s phone proves nothing.\n\nNever read out a PIN or a code that was sent to you, whoever asks.',
      ],
    ],
  },
  {
    name: 'Understanding local merchants',
    description: 'What shops struggle with, and which questions find it out.',
    topic: 'Certified agent',
    part: 'Consult',
    free: false,
    rows: [
      [
        'A day behind the counter',
        1,
        'Before you recommend anything, spend an hour in the shop. Count the customers, watch the queue, and look at where prices are written.\n\nNote what the owner does twice. That is where help is worth paying for.',
      ],
      [
        'Five questions',
        1,
        'What sells best? What runs out? Who owes you money? How do you know what you earned last week? What would you do with two free hours a day?\n\nWrite the answers down in the owner’s own words.',
      ],
    ],
  },
  {
    name: 'Setting up a shop’s software',
    description: 'From the first product to the first report.',
    topic: 'Certified agent',
    part: 'Implement',
    free: false,
    rows: [
      [
        'Start with ten products',
        1,
        'Enter the ten things that sell most, with their prices. The rest can wait until the owner is used to it.\n\nLet the owner type. You only point.',
      ],
      [
        'The first week',
        1,
        'Call on the second day and visit on the fifth. Look at one report together and change one thing in the shop because of it.',
      ],
    ],
  },
  {
    name: 'Keeping shops as customers',
    description: 'Visits that help, and what to do when a shop wants to stop.',
    topic: 'Certified agent',
    part: 'Support',
    free: false,
    rows: [
      [
        'The visit after a month',
        1,
        'Bring one figure that got better, and say what the owner did for it.\n\nIt is fine when a shop uses two things out of ten, as long as those two help. When somebody new sells there, show them the same first steps.\n\nAgree on the next visit before you leave.',
      ],
      [
        'When a shop wants to stop',
        1,
        'Ask why, and listen to the end. If you can solve it today, solve it, and ask again.\n\nIf the owner still wants to stop, show how, and hand over the shop’s data. Promise nothing that you can’t know.\n\nWrite the reason down: the next shop may have the same problem.',
      ],
    ],
  },
  {
    name: 'Start a car wash',
    description: 'From two buckets to regular customers, with little water and little money.',
    topic: 'Business',
    part: '',
    free: true,
    rows: [
      [
        'Why people come back',
        1,
        '<h2>Three promises</h2><p>A car wash sells <strong>time</strong>, not water.</p><ol><li>Say how long it takes.</li><li>Be done <b>five minutes</b> earlier.</li><li>Give back what you found inside.</li></ol><blockquote>If you don’t know how long you have to wait, it feels twice as long.</blockquote><table><tr><th>Car</th><th>Minutes</th></tr><tr><td>Small car</td><td>25</td></tr><tr><td>Van &amp; pick-up</td><td>40</td></tr></table>',
      ],
      ['The guide', 6, '', 'guide'],
      ['See how it is done', 1, '', 'video'],
      ['A talk for the way home', 2, '', 'talk'],
      [
        'Your first week',
        1,
        'Wash the cars of three people whom you know, for half the price. Ask each what was missing.\n\nOn Friday, count what is left after soap, water and lunch.',
      ],
    ],
  },
  {
    name: 'Papers for a small business',
    description: 'Permits, letters and rules, as documents to read and keep.',
    topic: 'Paperwork',
    part: '',
    free: false,
    rows: [
      ['The county handbook', 45, '', 'handbook'],
      ['Permit fees', 2, '', 'replaced'],
      ['The application form', 3, '', 'cut'],
      ['A letter from the bank', 2, '', 'locked'],
      ['A day at the permit office', 12, '', 'longVideo'],
      ['Coming soon', 5, ''],
    ],
  },
];

/**
 * Builds new course, lesson and enrolment objects on each call, so a world that changes its
 * enrolments doesn't change the seeds of the next one.
 */
export function seedLearning(): State['learning'] {
  // Taking rows out here keeps them from being copied into the state along with the other fields.
  const courses = COURSES.map(({ rows, ...course }, index): Course => {
    // Starts at 1, so that no course has the id 0, which courseReply uses as certification_id for
    // courses without a part.
    const id = index + 1;
    // The second lesson of course 2 gets 2 × 100 + 1 + 1 = 202. The ids stay unique for up to 100
    // lessons per course, as the 101st lesson of course 1 would be 201 too. The file route relies
    // on this, because it finds a lesson without knowing its course.
    const lessons = rows.map(([name, minutes, body, file], lessonIndex) => ({
      id: id * 100 + lessonIndex + 1,
      name,
      minutes,
      body,
      file,
    }));
    return { ...course, id, lessons };
  });
  // Covers the stages of a course for member 11: one of three lessons done in course 1, course 2
  // finished, half of course 4 done, and course 8 joined but not begun. They are written directly,
  // without the membership check of the enroll call, although 2, 4 and 8 aren't free. The lesson
  // ids follow from the numbering above.
  const enrolments = [
    { userId: 11, courseId: 1, done: [101] },
    { userId: 11, courseId: 2, done: [201, 202] },
    { userId: 11, courseId: 4, done: [401] },
    { userId: 11, courseId: 8, done: [] },
  ];
  return { courses, enrolments, refused: [] };
}
