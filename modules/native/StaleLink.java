package ke.brivano.app;

import android.app.Activity;
import android.content.Intent;
import android.os.Bundle;

/**
 * Removes a link that was opened before. If Android has ended the app, and the member opens it
 * again from the list of recent apps, Android passes on the old link again.
 */
public final class StaleLink {
  private StaleLink() {}

  public static void drop(Activity activity, Bundle before) {
    Intent intent = activity.getIntent();
    boolean isFromRecents = (intent.getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
    if (before != null || isFromRecents) activity.setIntent(new Intent(intent).setData(null));
  }
}
