import type { Id, NoParams } from './params';

/** A membership that the member buys for a course, with what they pay with M-Pesa. */
type PaidCourse = {
  courseId?: Id;
  courseName?: string;
  lessons?: number;
  tierName: string;
  priceUsd: number;
  dueUsd: number;
  dueKes: number;
  rate: number;
  covered: boolean;
};

export interface CoursesParams {
  courses: NoParams;
  'course-detail': { slug?: string };
  'course-learn': { slug?: string; stageN?: string; certId?: Id; courseId?: Id };
  'community-course-complete': { courseId: Id };
  'community-courses': NoParams;
  'community-course': { courseId: Id };
  'community-course-join': { courseId?: Id };
  'community-course-checkout': { courseId?: Id; tierCode: string };
  'community-course-pay': { courseId?: Id; tierCode: string };
  'community-course-pay-status': PaidCourse & {
    membershipId: Id;
    phone: string;
    tierCode: string;
    reused?: boolean;
    message?: string;
    /** The member has the plan already, although the reply was lost. */
    isPaid?: boolean;
  };
  'community-course-enrolled': PaidCourse & { receipt: string };
}
