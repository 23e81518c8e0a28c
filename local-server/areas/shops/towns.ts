/** The larger towns, with latitude and longitude. */
const TOWNS: Readonly<Record<string, readonly [lat: number, lng: number]>> = {
  Nairobi: [-1.286, 36.817],
  Mombasa: [-4.043, 39.668],
  Kisumu: [-0.092, 34.768],
  Nakuru: [-0.303, 36.08],
  Eldoret: [0.514, 35.27],
  Thika: [-1.033, 37.069],
  Machakos: [-1.518, 37.263],
  Naivasha: [-0.717, 36.431],
  Nyeri: [-0.42, 36.948],
  Nanyuki: [0.017, 37.072],
  Embu: [-0.531, 37.45],
  Meru: [0.047, 37.65],
  Kericho: [-0.368, 35.283],
  Kisii: [-0.677, 34.78],
  Kakamega: [0.283, 34.752],
  Bungoma: [0.564, 34.56],
  Kitale: [1.016, 35.006],
  Malindi: [-3.218, 40.117],
  Garissa: [-0.453, 39.646],
};

/**
 * About thirty kilometres in degrees, which are nearly the same in both directions near the
 * equator.
 */
const NEAR_DEGREES = 0.3;

/** Returns the town named in an address, or else the one near the pin. */
export function townOf(address: string, { lat, lng }: { lat?: number; lng?: number }): string {
  const towns = Object.keys(TOWNS);
  // Many roads are named after a town far away.
  const namedTown = towns.find((town) =>
    new RegExp(`\\b${town}\\b(?! (?:road|rd|street|st|avenue|ave|highway)\\b)`, 'i').test(address),
  );
  if (namedTown || lat === undefined || lng === undefined) return namedTown ?? '';
  const distanceTo = (town: string) =>
    Math.hypot(lat - (TOWNS[town]?.[0] ?? 0), lng - (TOWNS[town]?.[1] ?? 0));
  const [nearest = ''] = towns.sort((a, b) => distanceTo(a) - distanceTo(b));
  return distanceTo(nearest) < NEAR_DEGREES ? nearest : '';
}
