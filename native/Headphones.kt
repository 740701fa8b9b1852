package com.quorvel.app

import android.content.BroadcastReceiver
import android.content.Context
import android.content.Intent
import android.content.IntentFilter
import android.media.AudioManager
import expo.modules.video.managers.VideoManager

/** Pauses videos when headphones are pulled out or put away, which iPhones do by themselves. */
object Headphones : BroadcastReceiver() {
  fun follow(context: Context) {
    context.registerReceiver(this, IntentFilter(AudioManager.ACTION_AUDIO_BECOMING_NOISY))
  }

  /** The video library has one way to pause whatever plays: that of an app that is left. */
  override fun onReceive(context: Context, intent: Intent) = VideoManager.onAppBackgrounded()
}
