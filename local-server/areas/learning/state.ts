import type { LessonFileName } from './lessonFiles';

interface Lesson {
  id: number;
  name: string;
  minutes: number;
  body: string;
  /** What is shown or played in place of a text. */
  file?: LessonFileName;
}

export interface Course {
  id: number;
  name: string;
  description: string;
  topic: string;
  /** Its title as one part of the agent pathway, or "". */
  part: string;
  /** Open to members without a paid membership too. */
  free: boolean;
  lessons: Lesson[];
}

interface Enrolment {
  userId: number;
  courseId: number;
  done: number[];
  /** When the last of them was. */
  doneAt?: number;
}

declare module '../../kernel/world' {
  interface State {
    learning: {
      courses: Course[];
      enrolments: Enrolment[];
      /** Courses for which a member still lacks the membership. */
      refused: { userId: number; courseId: number }[];
    };
  }
}
