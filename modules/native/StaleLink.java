package ke.brivano.app;

import android.app.Activity;
import android.content.Intent;
import android.os.Bundle;

/**
 * Android hands over the link that once opened the app again when a member comes back to it from the
 * list of recent apps, after it had ended the app.
 */
public final class StaleLink {
  private StaleLink() {}

  public static void drop(Activity activity, Bundle before) {
    Intent intent = activity.getIntent();
    boolean isFromRecents = (intent.getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
    if (before != null || isFromRecents) activity.setIntent(new Intent(intent).setData(null));
  }
}
