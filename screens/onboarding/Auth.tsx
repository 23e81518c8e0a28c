// biome-ignore lint/suspicious/noExplicitAny: until the screen is written
export default function V1Auth(_: any) {
  return null;
}
