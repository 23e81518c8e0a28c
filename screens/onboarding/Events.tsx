// biome-ignore lint/suspicious/noExplicitAny: until the screen is written
export default function V1Events(_: any) {
  return null;
}
