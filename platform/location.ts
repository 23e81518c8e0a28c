import * as Location from 'expo-location';
import type { Position } from './types';

const positionOf = ({ coords }: Location.LocationObject): Position => ({
  lat: coords.latitude,
  lng: coords.longitude,
});

/** Whether this run of the app has asked for the rough position. */
let hasAsked = false;

/** The phone's rough position. Import this when it is first needed, not before. */
export const location = {
  /**
   * Returns whether the app may use the position. Asks the member if they haven't decided yet, and
   * with `isExact` also if they only allow an approximate position. Otherwise, it asks only once,
   * as pages that list something by distance load often.
   */
  async requestAccess(isExact: boolean): Promise<boolean> {
    if (!isExact) {
      const { granted } = await Location.getForegroundPermissionsAsync();
      if (granted || hasAsked) return granted;
      hasAsked = true;
    }
    return (await Location.requestForegroundPermissionsAsync()).granted;
  },

  /** If location is off, Android asks the member to switch it on. Throws if they don't. */
  switchOn: (): Promise<void> => Location.enableNetworkProviderAsync(),

  /** Returns the last position. Without `maxAge`, it may be days old. */
  async lastKnown(maxAge?: number): Promise<Position | undefined> {
    const position = await Location.getLastKnownPositionAsync({ maxAge });
    return position ? positionOf(position) : undefined;
  },

  async current(): Promise<Position> {
    const options = { accuracy: Location.Accuracy.Low, mayShowUserSettingsDialog: false };
    return positionOf(await Location.getCurrentPositionAsync(options));
  },
};
