package app.sparvik;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
