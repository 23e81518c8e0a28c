/** Joins an origin and a path with exactly one "/" between them. */
export function joinUrl(origin: string, path: string): string {
  return `${origin}/${path.replace(/^\/+/, '')}`;
}

/** One variable part of a path. What could leave the path is refused before anything is sent. */
export function segment(value: string | number): string {
  // A link's params may lack what the types promise.
  const written = Number.isNaN(value) ? '' : String(value ?? '');
  if (written === '' || written === '.' || written === '..') {
    throw new Error('Something went wrong. Please try again.');
  }
  return encodeURIComponent(written);
}

const ADDRESS = /^(https?):\/\/([^/?#\\]*)/i;

/** Whether the text is a full web address rather than a path on the backend. */
export function isWebAddress(value: string): boolean {
  return ADDRESS.test(value);
}

/** An address as a member typed it, with the "https://" that people leave out. */
export function typedAddress(value: string): string {
  const typed = value.trim();
  return /^[\w-]+(\.[\w-]+)+(:\d+)?([/?#]|$)/.test(typed) ? `https://${typed}` : typed;
}

/** Scheme and host in lower case, without the port that the scheme implies; none for a path. */
export function originOf(address: string): string | undefined {
  const found = ADDRESS.exec(address);
  const scheme = found?.[1]?.toLowerCase();
  // What stands before an "@" is a user name, not the host.
  const host = found?.[2]?.toLowerCase().split('@').at(-1);
  if (!scheme || !host) return undefined;
  return `${scheme}://${host.replace(scheme === 'https' ? /:443$/ : /:80$/, '')}`;
}
