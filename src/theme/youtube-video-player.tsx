/*
 * Embeds a YouTube video in a sandboxed frame that asks to start playing at once.
 */
import { useState } from 'react';
import styles from './youtube-video-player.module.css';

/** Plays one video, the one that it was first given. */
export function YoutubeVideoPlayer({ videoId }: { videoId: string }) {
  // State ignores later values of the prop, so the frame's address stays put; another video needs
  // a new `key`.
  const [first] = useState(videoId);
  return (
    <iframe
      className={styles.player}
      title="YouTube"
      src={`https://www.youtube-nocookie.com/embed/${encodeURIComponent(first)}?autoplay=1&playsinline=1`}
      sandbox="allow-scripts allow-same-origin allow-popups allow-presentation"
      allow="autoplay; encrypted-media; fullscreen; picture-in-picture"
      referrerPolicy="strict-origin-when-cross-origin"
    />
  );
}
