import * as Location from 'expo-location';
import type { Position } from './types';

const positionOf = ({ coords }: Location.LocationObject): Position => ({
  lat: coords.latitude,
  lng: coords.longitude,
});

/** Where the phone is, roughly. Load it when it is first needed. */
export const location = {
  /** Asks the member, if they weren't asked before. */
  async allowed(): Promise<boolean> {
    return (await Location.requestForegroundPermissionsAsync()).status === 'granted';
  },

  /** Has Android ask the member to switch location on, where it is off; fails when they don't. */
  switchOn: (): Promise<void> => Location.enableNetworkProviderAsync(),

  /** It may be days old, unless an age is named. */
  async lastKnown(maxAge?: number): Promise<Position | undefined> {
    const found = await Location.getLastKnownPositionAsync({ maxAge });
    return found ? positionOf(found) : undefined;
  },

  async current(): Promise<Position> {
    const quietly = { accuracy: Location.Accuracy.Low, mayShowUserSettingsDialog: false };
    return positionOf(await Location.getCurrentPositionAsync(quietly));
  },
};
