import { useEffect, useRef, useState } from 'react';
import { useTexts } from '#l10n/s';
import { openOutside } from '#platform/outside';
import { VantorelIcon } from '../basics/icon';
import { VantorelLabel } from '../basics/label';
import { Tap } from '../basics/tap';
import styles from './youtube-video-player.module.css';

const address = (videoId: string) =>
  `https://www.youtube-nocookie.com/embed/${encodeURIComponent(videoId)}?autoplay=1&playsinline=1`;

/** The video's own page. Whatever the id holds, it stays an id. */
export function videoAddress(id: string): string {
  const address = new URL('https://www.youtube.com/watch');
  address.searchParams.set('v', id);
  return address.href;
}

/** YouTube plays only within pages of the web, which the app is not on an iPhone. */
export function YoutubeVideoPlayer(video: { videoId: string }) {
  return window.location.protocol.startsWith('http') ? (
    <EmbeddedPlayer {...video} />
  ) : (
    <VideoLink {...video} />
  );
}

function VideoLink({ videoId }: { videoId: string }) {
  const s = useTexts();
  return (
    <Tap className={styles.link} onTap={() => openOutside(videoAddress(videoId))}>
      <VantorelIcon icon="youtube" size={48} />
      <VantorelLabel text={s.lotAttributeLabelYoutube} size="paragraph500" underline />
    </Tap>
  );
}

/** Plays one video, the one that it was first given, for as long as it is in sight. */
function EmbeddedPlayer({ videoId }: { videoId: string }) {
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
