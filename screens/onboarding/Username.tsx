// biome-ignore lint/suspicious/noExplicitAny: until the screen is written
export default function V1Username(_: any) {
  return null;
}
