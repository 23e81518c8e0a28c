/**
 * Holds the scripts that testers follow by hand, as plain data without logic. A suite has chapters
 * and a chapter has steps, and each step is a tuple of what to do, what should then happen and,
 * where it applies, the word critical. The suites module numbers them by position and turns the
 * word into a boolean. Saved marks refer to those numbers, so putting a step in the middle makes
 * earlier marks point to other steps; adding one at the end of a chapter leaves the existing
 * numbers alone.
 */
type Step = [instruction: string, expected: string, critical?: 'critical'];

/**
 * Has no id of its own: the place in the list gives it. "Orders and M-Pesa" is second and so gets
 * id 2.
 */
interface Suite {
  name: string;
  description: string;
  /**
   * The third step of the first chapter in the second suite gets id 20103. There are two digits
   * for the chapter and two for the step, so ids stay distinct up to 99 of each.
   */
  chapters: { name: string; steps: Step[] }[];
}

/** Manual tests that are done on a phone before each release. */
export const SUITES: Suite[] = [
  {
    name: 'Signing in',
    description: 'On a phone that has never seen the app, and on one that has.',
    chapters: [
      {
        name: 'First start',
        steps: [
          [
            'Open the app without a connection.',
            'It says that there is no connection, and continues automatically when the connection is back.',
          ],
          [
            'Sign in with a wrong password.',
            'A sentence says so; the email address is still in its field.',
          ],
          ['Sign in with the right password.', 'The member home opens.', 'critical'],
        ],
      },
      {
        name: 'Coming back',
        steps: [
          ['Close the app and open it again.', 'You are still signed in.', 'critical'],
          [
            'Sign out, then press the back button of the phone.',
            'Nothing of your account can be seen.',
            'critical',
          ],
        ],
      },
    ],
  },
  {
    name: 'Orders and M-Pesa',
    description: 'One order from the shelf to the counter. Use a shop of your own.',
    chapters: [
      {
        name: 'Paying',
        steps: [
          [
            'Put two dishes into the cart and pay with your own number.',
            'The phone asks for your PIN once, for the total shown on the page.',
            'critical',
          ],
          [
            'Start another order and cancel the prompt on the phone.',
            'The page says that the payment was not completed, and lets you try again.',
            'critical',
          ],
          [
            'Switch to flight mode right after you have typed the PIN.',
            'Back online, the order shows as paid, and there is one order.',
            'critical',
          ],
        ],
      },
      {
        name: 'At the counter',
        steps: [
          ['Open the order when the shop says that it is ready.', 'It has a six-digit code.'],
          ['Let the shop type the code.', 'The order is collected on both phones.'],
        ],
      },
      {
        name: 'When the shop cancels',
        steps: [
          [
            'Pay an order and let the shop cancel it.',
            'The order says that you will get your money back, and how much.',
          ],
        ],
      },
    ],
  },
  {
    name: 'Chat on a slow connection',
    description: '',
    chapters: [
      {
        name: 'Sending',
        steps: [
          [
            'Write three messages in flight mode, then go online.',
            'They arrive once each, in the order in which they were written.',
            'critical',
          ],
          ['Send a photo and lock the phone at once.', 'It arrives, or says that it did not.'],
          ['Record a voice note of a minute.', 'The other phone plays it to the end.'],
        ],
      },
    ],
  },
];
