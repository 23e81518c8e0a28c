import type { BuiltInPicture } from '@/api/fields';
import carWash from '@/assets/courses/car-wash-cover.jpg';

const COVERS: [words: string, picture: BuiltInPicture][] = [['car wash', carWash]];

/** Returns the picture for a course whose name or topic contains certain words. */
export function bundledCourseCover(name = '', topic = ''): BuiltInPicture | undefined {
  const subject = `${name} ${topic}`.toLowerCase();
  return COVERS.find(([keyword]) => subject.includes(keyword))?.[1];
}
