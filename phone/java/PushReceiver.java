package com.kvp.vantorel.vovavaderadu;

import android.app.ActivityManager;
import android.app.ActivityManager.RunningAppProcessInfo;
import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.SharedPreferences;

/** Notes what the pushes were about that came while the app was away: later Android tells only their texts. */
public class PushReceiver extends BroadcastReceiver {

    private static final String ENTRY = "missedPushes";

    @Override
    public void onReceive(Context context, Intent push) {
        String type = push.getStringExtra("type");
        RunningAppProcessInfo app = new RunningAppProcessInfo();
        ActivityManager.getMyMemoryState(app);
        if (type == null || app.importance == RunningAppProcessInfo.IMPORTANCE_FOREGROUND) return;
        // Where the preferences plugin looks.
        SharedPreferences notes = context.getSharedPreferences("CapacitorStorage", Context.MODE_PRIVATE);
        notes.edit().putString(ENTRY, notes.getString(ENTRY, "") + type + " ").apply();
    }
}
