import type { LessonFileName } from './lessonFiles';

interface Lesson {
  id: number;
  name: string;
  minutes: number;
  body: string;
  /** Shown or played instead of a text. */
  file?: LessonFileName;
}

export interface Course {
  id: number;
  name: string;
  description: string;
  topic: string;
  /** The title of the course in the agent pathway, or "". */
  part: string;
  /** Whether members without a paid membership can join. */
  free: boolean;
  lessons: Lesson[];
}

interface Enrolment {
  userId: number;
  courseId: number;
  done: number[];
  /** When the last of these lessons was completed. */
  doneAt?: number;
}

declare module '@/local-server/kernel/world' {
  interface State {
    learning: {
      courses: Course[];
      enrolments: Enrolment[];
      /** Courses that members wanted to join, but for which they lack the membership. */
      refused: { userId: number; courseId: number }[];
    };
  }
}
