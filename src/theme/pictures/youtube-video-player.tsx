import { useEffect, useRef, useState } from 'react';
import styles from './youtube-video-player.module.css';

const address = (videoId: string) =>
  `https://www.youtube-nocookie.com/embed/${encodeURIComponent(videoId)}?autoplay=1&playsinline=1`;

/** Plays one video, the one that it was first given, for as long as it is in sight. */
export function YoutubeVideoPlayer({ videoId }: { videoId: string }) {
  const [first] = useState(videoId);
  const [isSeen, setSeen] = useState(false);
  const player = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const observer = new IntersectionObserver(([entry]) => setSeen(entry!.isIntersecting), {
      threshold: 0.5,
    });
    observer.observe(player.current!);
    return () => observer.disconnect();
  }, []);
  return (
    <div ref={player} className={styles.player}>
      {isSeen && (
        <iframe
          title="YouTube"
          src={address(first)}
          sandbox="allow-scripts allow-same-origin allow-popups allow-popups-to-escape-sandbox allow-presentation"
          allow="autoplay; encrypted-media; fullscreen; picture-in-picture"
          referrerPolicy="strict-origin-when-cross-origin"
        />
      )}
    </div>
  );
}
