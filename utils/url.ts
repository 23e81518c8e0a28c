/** Joins an origin and a path with exactly one "/" between them. */
export function joinUrl(origin: string, path: string): string {
  return `${origin}/${path.replace(/^\/+/, '')}`;
}

/** Encodes one variable part of a path. Throws if it would change the rest of the path. */
export function toPathSegment(value: string | number): string {
  // Params from a link may be missing, whatever their types say.
  const text = Number.isNaN(value) ? '' : String(value ?? '');
  if (text === '' || text === '.' || text === '..') {
    throw new Error('Something went wrong. Please try again.');
  }
  return encodeURIComponent(text);
}

const ADDRESS = /^(https?):\/\/([^/?#\\]*)/i;

/** Returns whether the text is a full web address and not a path on the backend. */
export function isWebAddress(value: string): boolean {
  return ADDRESS.test(value);
}

/** Returns the address that a member typed. Adds "https://" if it is missing. */
export function withScheme(value: string): string {
  const trimmed = value.trim();
  return /^[\w-]+(\.[\w-]+)+(:\d+)?([/?#]|$)/.test(trimmed) ? `https://${trimmed}` : trimmed;
}

/**
 * Returns the scheme and host in lower case, without the default port. Returns `undefined` for a
 * path.
 */
export function originOf(address: string): string | undefined {
  const match = ADDRESS.exec(address);
  const scheme = match?.[1]?.toLowerCase();
  // The part before an "@" is a user name, not the host.
  const host = match?.[2]?.toLowerCase().split('@').at(-1);
  if (!scheme || !host) return undefined;
  return `${scheme}://${host.replace(scheme === 'https' ? /:443$/ : /:80$/, '')}`;
}

const MAX_SITE_LENGTH = 32;

/**
 * Returns the host of a web address, to show members where a link leads, or `undefined` for a path.
 * Letters that can look like others become "?". The end of a host says who owns it, so a long one
 * loses its beginning.
 */
export function siteOf(address: string): string | undefined {
  const [, host] = originOf(address)?.split('://') ?? [];
  const site = host?.replace(/:\d*$/, '').replace(/[^!-~]/gu, '?');
  if (!site) return undefined;
  return site.length > MAX_SITE_LENGTH ? `…${site.slice(-MAX_SITE_LENGTH)}` : site;
}

/** Returns whether a web address leads to this site, or to a part of it like "m.site.example". */
export function leadsTo(site: string, address: string): boolean {
  return `.${siteOf(address)}`.endsWith(`.${site}`);
}
