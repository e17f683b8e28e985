package app.sparvik;

import android.webkit.WebSettings;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /**
     * By itself the web view enlarges letters but not `rem`, by which the app makes room for them. `rem` follows the
     * default font size. When the system's text size changes, Android starts the activity anew.
     */
    @Override
    protected void load() {
        super.load();
        WebSettings settings = bridge.getWebView().getSettings();
        settings.setTextZoom(100);
        settings.setDefaultFontSize(Math.round(16 * getResources().getConfiguration().fontScale));
    }
}
