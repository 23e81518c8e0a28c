/** The kind of proof that a task accepts. */
export interface ProofMode {
  title: string;
  icon: string;
  hint: string;
  takes: readonly ('link' | 'text' | 'file')[];
  isEnough: (proof: TypedProof) => boolean;
}

interface TypedProof {
  link: string;
  text: string;
  hasFile: boolean;
}

export const MAX_TEXT = 2000;
export const MIN_TEXT = 50;

export const startsLikeLink = (link: string): boolean => link.startsWith('http');

export const PROOF_MODES = {
  link_proof: {
    title: 'Link + Screenshot',
    icon: '🔗',
    hint: 'Paste your proof URL (post, video, share)',
    takes: ['link'],
    isEnough: ({ link }) => startsLikeLink(link),
  },
  in_app_text: {
    title: 'Text Submission',
    icon: '📝',
    hint: 'Write your submission (50-2000 characters)',
    takes: ['text'],
    // The minimum counts the trimmed text and the maximum the text as typed. 45 letters with 10
    // spaces after them are too short, and 1995 letters with 10 spaces after them are too long.
    isEnough: ({ text }) => text.trim().length >= MIN_TEXT && text.length <= MAX_TEXT,
  },
  file_or_sheet: {
    title: 'File Upload',
    icon: '📁',
    hint: 'Upload a document (PDF, DOCX, XLSX, CSV, ZIP)',
    takes: ['file'],
    isEnough: ({ hasFile }) => hasFile,
  },
  universal: {
    title: 'Any Proof',
    icon: '📋',
    hint: 'Submit a URL, text, or file — any proof accepted',
    takes: ['link', 'text', 'file'],
    // One of the three is enough, and text needs only 10 characters here instead of MIN_TEXT.
    isEnough: ({ link, text, hasFile }) =>
      startsLikeLink(link) || text.trim().length >= 10 || hasFile,
  },
} as const satisfies Record<string, ProofMode>;

type ProofModeKey = keyof typeof PROOF_MODES;

/** Returns the mode from a link or push notification. An unknown one accepts any proof. */
export function proofModeNamed(name: unknown): ProofModeKey {
  // No name at all means `link_proof`; only a name that is given but unknown becomes `universal`.
  // `Object.hasOwn` keeps inherited names such as "toString" from counting as modes.
  if (!name) return 'link_proof';
  return typeof name === 'string' && Object.hasOwn(PROOF_MODES, name)
    ? (name as ProofModeKey)
    : 'universal';
}
