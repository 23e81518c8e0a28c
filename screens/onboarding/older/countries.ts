export interface Country {
  name: string;
  /** The ISO 3166-1 code, for the flag. */
  iso: string;
  /** The calling code, without "+". */
  code: string;
  /** How many digits a number has after the calling code. */
  digitCount: number;
}

const TABLE = `
Kenya KE 254 9; Uganda UG 256 9; Tanzania TZ 255 9; Rwanda RW 250 9; Ethiopia ET 251 9;
Somalia SO 252 8; Djibouti DJ 253 8; Burundi BI 257 8; South Sudan SS 211 9; Sudan SD 249 9;
Mozambique MZ 258 9; Nigeria NG 234 10; Ghana GH 233 9; Cameroon CM 237 9; Ivory Coast CI 225 10;
Senegal SN 221 9; Burkina Faso BF 226 8; Togo TG 228 8; Benin BJ 229 8; Mali ML 223 8;
Guinea GN 224 9; Niger NE 227 8; Sierra Leone SL 232 8; Liberia LR 231 7; Gambia GM 220 7;
South Africa ZA 27 9; Zambia ZM 260 9; Zimbabwe ZW 263 9; Malawi MW 265 9; Botswana BW 267 7;
Namibia NA 264 9; Madagascar MG 261 9; Mauritius MU 230 8; Egypt EG 20 10; Morocco MA 212 9;
Algeria DZ 213 9; Tunisia TN 216 8; Libya LY 218 9; DR Congo CD 243 9; Congo CG 242 9;
Chad TD 235 8; Central African Republic CF 236 8; Gabon GA 241 7; Equatorial Guinea GQ 240 9;
UAE AE 971 9; Saudi Arabia SA 966 9; Qatar QA 974 8; Oman OM 968 8; Bahrain BH 973 8;
Kuwait KW 965 8; Jordan JO 962 9; Lebanon LB 961 8; India IN 91 10; Pakistan PK 92 10;
Bangladesh BD 880 10; Philippines PH 63 10; Indonesia ID 62 11; Malaysia MY 60 10;
Thailand TH 66 9; Vietnam VN 84 9; China CN 86 11; Japan JP 81 10; South Korea KR 82 10;
United Kingdom GB 44 10; Germany DE 49 11; France FR 33 9; Spain ES 34 9; Italy IT 39 10;
Netherlands NL 31 9; Sweden SE 46 9; Norway NO 47 8; Poland PL 48 9; Turkey TR 90 10;
United States US 1 10; Canada CA 1 10; Mexico MX 52 10; Brazil BR 55 11; Colombia CO 57 10;
Argentina AR 54 10; Australia AU 61 9; New Zealand NZ 64 9`;

const ROW = /^(.+) ([A-Z]{2}) (\d+) (\d+)$/;

export const COUNTRIES: readonly Country[] = TABLE.split(';').map((row) => {
  const [, name = '', iso = '', code = '', digitCount] = ROW.exec(row.trim()) ?? [];
  return { name, iso, code, digitCount: Number(digitCount) };
});

export const KENYA = COUNTRIES[0] as Country;

const REGIONAL_A = 0x1f1e6;

/** A country's flag is its ISO code, written with special letters. */
export const flagOf = ({ iso }: Country): string =>
  String.fromCodePoint(...[...iso].map((letter) => REGIONAL_A + letter.charCodeAt(0) - 65));

/**
 * Returns the number without its calling code or extra zeros. It removes them only if the number is
 * too long, because numbers in some countries start with a zero.
 */
export function nationalNumberOf(text: string, { code, digitCount }: Country): string {
  let number = text.replace(/\D/g, '');
  while (number.length > digitCount) {
    if (number.startsWith(code)) number = number.slice(code.length);
    else if (number.startsWith('0')) number = number.slice(1);
    else break;
  }
  return number.slice(0, digitCount);
}

/** Writes a number as "712 345 678". */
export const groupDigits = (number: string): string =>
  [number.slice(0, 3), number.slice(3, 6), number.slice(6)].filter(Boolean).join(' ');
