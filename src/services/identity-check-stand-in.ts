/*
 * Shows the check as a page in an iframe and translates its messages into the caller's callbacks,
 * over a channel that also carries renewed tokens back.
 */
import { openFrameChannel } from '#platform/frame-channel';
import type { LaunchIdentityCheck } from './identity-check';

const submitted = ['Pending', 'Approved', 'Failed', 'FinallyRejected', 'TemporarilyDeclined'];

/** A page of the house that finds whatever one tells it to. */
export const launchFrom =
  (address: string): LaunchIdentityCheck =>
  (element, { accessToken, renewToken, onSubmitted, onClosed }) => {
    const frame = document.createElement('iframe');
    frame.style.cssText = 'width: 100%; height: 100%; border: 0';
    // URLSearchParams escapes the token, so a `+` or `&` in it arrives intact.
    frame.src = `${address}?${new URLSearchParams({ token: accessToken })}`;
    element.append(frame);
    const channel = openFrameChannel(frame, window.location.origin, (message) => {
      // Object() turns null or undefined into an empty object, so that unpacking such a message
      // doesn't throw.
      const { current, expired, closed } = Object(message);
      if (submitted.includes(current)) onSubmitted();
      if (expired) void renewToken().then((token) => channel.send({ token }));
      if (closed) onClosed();
    });
    return () => {
      channel.close();
      frame.remove();
    };
  };
