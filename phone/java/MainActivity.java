package com.kvp.vantorel.vovavaderadu;

import android.content.Intent;
import android.os.Bundle;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Android closes an app that waits behind others, and later hands it the push or the link once more that started it. */
    @Override
    protected void onCreate(Bundle savedState) {
        if (savedState != null) setIntent(new Intent(Intent.ACTION_MAIN));
        super.onCreate(savedState);
    }
}
