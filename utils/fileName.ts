/** Returns the name of a picture that was converted to JPEG. */
export const jpegName = (name: string): string => name.replace(/(\.\w+)?$/, '.jpg');

/**
 * Returns the address of a file in a folder of the phone. Encodes characters that Android doesn't
 * accept there, such as "[", or after which it doesn't find the file's type, as in "Mary's".
 */
export const fileAddressIn = (folder: string, name: string): string => {
  const encoded = encodeURIComponent(name).replace(
    /[!'*~]/g,
    (character) => `%${character.charCodeAt(0).toString(16).toUpperCase()}`,
  );
  return `${folder.replace(/\/$/, '')}/${encoded}`;
};
