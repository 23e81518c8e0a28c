/** The name of a picture that has become a JPEG. */
export const jpegName = (name: string): string => name.replace(/(\.\w+)?$/, '.jpg');

/**
 * The address of a file in a folder of the phone. A name may hold signs that Android refuses there,
 * such as "[", or behind which it finds no kind, as in "Mary's".
 */
export const addressIn = (folder: string, name: string): string => {
  const encoded = encodeURIComponent(name).replace(
    /[!'*~]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`,
  );
  return `${folder.replace(/\/$/, '')}/${encoded}`;
};
