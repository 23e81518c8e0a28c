/** The facts behind the questions of assessments, such as "What is the capital of …?" */

interface Topic {
  /**
   * Receives the part of a fact before the colon. The part after it is the right answer.
   */
  questionAbout: (clue: string) => string;
  facts: string;
}

/**
 * The keys are the category names of the badges. Facts are separated by commas, and clue and
 * answer by a colon, so neither character may occur inside a clue or an answer. Add new facts at
 * the end, because ids follow the position and a stored assessment refers to questions by id.
 */
const TOPICS: Record<string, Topic> = {
  Geography: {
    questionAbout: (country) => `What is the capital of ${country}?`,
    facts:
      'Kenya:Nairobi,Uganda:Kampala,Tanzania:Dodoma,Rwanda:Kigali,Burundi:Gitega,Ethiopia:Addis Ababa,Somalia:Mogadishu,South Sudan:Juba,Sudan:Khartoum,Egypt:Cairo,Libya:Tripoli,Tunisia:Tunis,Algeria:Algiers,Morocco:Rabat,Mauritania:Nouakchott,Senegal:Dakar,Gambia:Banjul,Mali:Bamako,Niger:Niamey,Nigeria:Abuja,Ghana:Accra,Togo:Lomé,Liberia:Monrovia,Sierra Leone:Freetown,Guinea:Conakry,Burkina Faso:Ouagadougou,Cameroon:Yaoundé,Gabon:Libreville,Chad:N’Djamena,Angola:Luanda,Zambia:Lusaka,Zimbabwe:Harare,Malawi:Lilongwe,Mozambique:Maputo,Botswana:Gaborone,Namibia:Windhoek,Lesotho:Maseru,Madagascar:Antananarivo,Mauritius:Port Louis,Seychelles:Victoria,Comoros:Moroni,Djibouti:Djibouti City,Eritrea:Asmara,Cape Verde:Praia',
  },
  Science: {
    questionAbout: (symbol) => `Which element has the symbol ${symbol}?`,
    facts:
      'H:Hydrogen,He:Helium,Li:Lithium,Be:Beryllium,B:Boron,C:Carbon,N:Nitrogen,O:Oxygen,F:Fluorine,Ne:Neon,Na:Sodium,Mg:Magnesium,Al:Aluminium,Si:Silicon,P:Phosphorus,S:Sulphur,Cl:Chlorine,Ar:Argon,K:Potassium,Ca:Calcium,Ti:Titanium,Cr:Chromium,Mn:Manganese,Fe:Iron,Co:Cobalt,Ni:Nickel,Cu:Copper,Zn:Zinc,As:Arsenic,Br:Bromine,Kr:Krypton,Ag:Silver,Cd:Cadmium,Sn:Tin,Sb:Antimony,I:Iodine,Xe:Xenon,Ba:Barium,W:Tungsten,Pt:Platinum,Au:Gold,Hg:Mercury,Pb:Lead,U:Uranium',
  },
  Tech: {
    questionAbout: (letters) => `What does ${letters} stand for?`,
    facts:
      'CPU:Central Processing Unit,RAM:Random Access Memory,ROM:Read-Only Memory,USB:Universal Serial Bus,URL:Uniform Resource Locator,HTML:HyperText Markup Language,HTTP:HyperText Transfer Protocol,PDF:Portable Document Format,SMS:Short Message Service,SIM:Subscriber Identity Module,PIN:Personal Identification Number,GPS:Global Positioning System,LED:Light-Emitting Diode,LCD:Liquid Crystal Display,SSD:Solid-State Drive,HDD:Hard Disk Drive,OS:Operating System,AI:Artificial Intelligence,IP:Internet Protocol,ISP:Internet Service Provider,LAN:Local Area Network,WAN:Wide Area Network,VPN:Virtual Private Network,DNS:Domain Name System,NFC:Near-Field Communication,QR:Quick Response,OTP:One-Time Password,USSD:Unstructured Supplementary Service Data,IoT:Internet of Things,SQL:Structured Query Language,CSS:Cascading Style Sheets,API:Application Programming Interface,GUI:Graphical User Interface,GPU:Graphics Processing Unit,FAQ:Frequently Asked Questions,CSV:Comma-Separated Values,SEO:Search Engine Optimisation,POS:Point of Sale,IMEI:International Mobile Equipment Identity,MMS:Multimedia Messaging Service,DPI:Dots Per Inch,FPS:Frames Per Second',
  },
};

interface BankQuestion {
  /**
   * Counts from 1 within a category, so the same id occurs in each category.
   */
  id: number;
  text: string;
  /** The first one is right. */
  answers: string[];
}

/**
 * Builds the questions anew on each call. The result depends only on the category, which lets
 * starting an assessment and showing it work from separate calls.
 */
export function questionsIn(category: string): BankQuestion[] {
  const topic = TOPICS[category];
  const facts = (topic?.facts ?? '').split(',').map((fact) => fact.split(':') as [string, string]);
  // Wrong answers are borrowed from the facts 5, 11 and 17 places further on. Kenya gets Nairobi,
  // then Addis Ababa, Tunis and Bamako. The remainder wraps around at the end, so Cape Verde gets
  // Praia, Gitega, Tripoli and Banjul. A list needs at least 18 facts, or an offset could land on
  // an answer already used.
  return facts.map(([clue, answer], index) => ({
    id: index + 1,
    text: topic?.questionAbout(clue) ?? '',
    answers: [0, 5, 11, 17].map((offset) => facts[(index + offset) % facts.length]?.[1] ?? answer),
  }));
}
