/** The name of a picture that has become a JPEG. */
export const jpegName = (name: string): string => name.replace(/(\.\w+)?$/, '.jpg');
