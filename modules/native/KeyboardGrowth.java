package ke.brivano.app;

import android.app.Activity;
import android.graphics.Insets;
import android.graphics.Rect;
import android.os.Build;
import android.view.View;
import android.view.WindowInsets;
import com.facebook.react.ReactApplication;
import com.facebook.react.ReactHost;
import com.facebook.react.bridge.Arguments;
import com.facebook.react.bridge.ReactContext;
import com.facebook.react.bridge.WritableMap;
import com.facebook.react.uimanager.PixelUtil;

/**
 * From Android 11 on React Native tells the app that the keyboard opens, but not that it grows, as it
 * does for suggestions. This tells it in the same words.
 */
public final class KeyboardGrowth {
  private final Activity activity;
  private final View window;
  private int height;

  private KeyboardGrowth(Activity activity) {
    this.activity = activity;
    window = activity.getWindow().getDecorView();
  }

  public static void watch(Activity activity) {
    if (Build.VERSION.SDK_INT < Build.VERSION_CODES.R) return;
    KeyboardGrowth growth = new KeyboardGrowth(activity);
    growth.window.getViewTreeObserver().addOnGlobalLayoutListener(growth::look);
  }

  private void look() {
    WindowInsets insets = window.getRootWindowInsets();
    if (insets == null) return;
    int before = height;
    height = insets.getInsets(WindowInsets.Type.ime()).bottom;
    if (before == 0 || height == 0 || height == before) return;
    Insets bars = insets.getInsets(WindowInsets.Type.systemBars());
    tell(height - bars.bottom);
  }

  private void tell(int keyboard) {
    ReactHost host = ((ReactApplication) activity.getApplication()).getReactHost();
    ReactContext app = host == null ? null : host.getCurrentReactContext();
    if (app == null) return;
    Rect free = new Rect();
    window.getWindowVisibleDisplayFrame(free);
    WritableMap place = Arguments.createMap();
    place.putDouble("height", PixelUtil.toDIPFromPixel(keyboard));
    place.putDouble("screenX", PixelUtil.toDIPFromPixel(free.left));
    place.putDouble("width", PixelUtil.toDIPFromPixel(free.width()));
    place.putDouble("screenY", PixelUtil.toDIPFromPixel(free.bottom));
    WritableMap event = Arguments.createMap();
    event.putMap("endCoordinates", place);
    event.putString("easing", "keyboard");
    event.putDouble("duration", 0);
    app.emitDeviceEvent("keyboardDidShow", event);
  }
}
