/*
 * Collects the questions for each topic that friends can challenge each other on. Football and
 * technology are written out here, while the other topics borrow their questions from the
 * categories of the question bank. Both kinds share the bank's row format, so users of the map
 * needn't know where a topic comes from.
 */
import { CATEGORIES, type Question } from '@/local-server/areas/rounds/bank';

/**
 * Each row holds the question, then the right answer, then the wrong ones. Only the position marks
 * the right answer, so reordering a row changes it. Some rows have three options instead of four.
 */
const FOOTBALL: readonly Question[] = [
  ['How many players has a team on the pitch?', '11', '10', '9', '12'],
  ['Which country won the first World Cup, in 1930?', 'Uruguay', 'Brazil', 'Italy', 'Argentina'],
  ['What is Kenya’s national team called?', 'Harambee Stars', 'Cranes', 'Super Eagles', 'Shujaa'],
  ['How long is a match without extra time?', '90 minutes', '80 minutes', '100 minutes'],
  ['Which country won the World Cup in 2022?', 'Argentina', 'France', 'Croatia', 'Brazil'],
  ['How far is the penalty spot from the goal line?', '11 m', '9 m', '14 m', '16 m'],
  ['Who may play the ball by hand in their own area?', 'The goalkeeper', 'The captain', 'Nobody'],
  ['Which card sends a player off?', 'Red', 'Yellow', 'Blue', 'Green'],
  ['Which African team first reached a World Cup semi-final?', 'Morocco', 'Ghana', 'Cameroon'],
  ['How many goals make a hat-trick?', 'Three', 'Two', 'Four', 'Five'],
];

const TECHNOLOGY: readonly Question[] = [
  ['How many bits has a byte?', 'Eight', 'Two', 'Ten', 'Sixteen'],
  ['In which year did M-Pesa start?', '2007', '2003', '2010', '2013'],
  ['Who makes Android?', 'Google', 'Apple', 'Nokia', 'Intel'],
  ['What does "www" stand for?', 'World Wide Web', 'World Web Works', 'Wide Wireless Web'],
  ['Who invented the web?', 'Tim Berners-Lee', 'Bill Gates', 'Steve Jobs', 'Mark Zuckerberg'],
  ['What does "QR" in QR code stand for?', 'Quick response', 'Quality record', 'Query result'],
  ['Which card connects a phone to its network?', 'SIM card', 'SD card', 'Sound card'],
  ['What does GPS tell you?', 'Where you are', 'How fast the network is', 'Who is calling'],
  ['Which of these is the largest?', 'Terabyte', 'Gigabyte', 'Megabyte', 'Kilobyte'],
  ['What does a router do?', 'Joins networks', 'Stores photos', 'Prints pages', 'Cools the phone'],
];

/**
 * Matches the category name exactly, including capitals. An unknown name gives an empty list
 * instead of an error, so renaming a category in the bank would silently empty its topic here.
 */
const questionsIn = (name: string) => CATEGORIES.find((one) => one.name === name)?.questions ?? [];

/** The topics of challenges between friends, by their names in lower case. */
export const TOPICS = new Map<string, readonly Question[]>([
  ['general knowledge', questionsIn('General Knowledge')],
  ['science', questionsIn('Science')],
  ['geography', questionsIn('Geography')],
  ['football', FOOTBALL],
  ['history', questionsIn('Kenyan History')],
  ['technology', TECHNOLOGY],
]);
