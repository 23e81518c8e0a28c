// biome-ignore lint/suspicious/noExplicitAny: until the screen is written
export default function OnboardingPasswordScreen(_: any) {
  return null;
}
