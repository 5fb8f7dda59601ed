/*
 * Builds pages and a script as strings around one shared HTML shell, most of them once, when the
 * module loads. The card page enables its button only when it has both a session, the last part of
 * the address given to tokenize, and a chosen card. It then posts both with the time, joined by
 * dots, and Payments.hosted reads the middle part as the course: "abc.refused.1700000000000" is
 * refused. The session must therefore hold no dot. The captcha script gets its tokens from the
 * house, and falls back on the newest widget when an id is unknown.
 */
import { Document } from '../wire/answers';

/*
 * The pages of other companies that the app shows in a frame or a window: the card form, the bank, the identity
 * check and the captcha.
 */

const html = (title: string, body: string) => `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  body { font: 16px/1.5 system-ui, sans-serif; margin: 0; padding: 1rem; background: #fff; color: #222 }
  button, a { display: block; width: 100%; box-sizing: border-box; margin: .5rem 0; padding: .7rem; font: inherit;
    text-align: center; text-decoration: none; color: #222; background: #f2f2f2; border: 1px solid #bbb; border-radius: 8px }
  .main { background: #1a5fb4; color: #fff; border-color: #1a5fb4 } .main:disabled { opacity: .5 }
  input { font: inherit; width: 100%; box-sizing: border-box; padding: .6rem; margin: .3rem 0 }
</style>
${body}`;

/**
 * Title and body are inserted as they stand, so they must be finished markup. With no-store the
 * browser keeps no copy and asks for the page again each time.
 */
const page = (title: string, body: string) =>
  new Document('text/html; charset=utf-8', html(title, body), { 'Cache-Control': 'no-store' });

/** Made for a web view, whose channels it takes as given; in a frame no browser would show it. */
export const cardPage = new Document(
  'text/html; charset=utf-8',
  html(
    'Card',
    `<p>Fill in a card that…</p>
<div id="cards"></div>
<input id="number" placeholder="Card number" readonly aria-label="Card number">
<button class="main" id="add" disabled>Add this card</button>
<script>
  const cards = { pays: 'pays', asks: 'asks the bank', refused: 'is refused', expires: 'expires next month', broken: 'cannot be read' };
  let session, card;
  const add = document.getElementById('add');
  const parent = document.getElementById('cards');
  const update = () => { add.disabled = !session || !card; };
  for (const [name, label] of Object.entries(cards)) {
    const button = document.createElement('button');
    button.textContent = label;
    button.onclick = () => { card = name; document.getElementById('number').value = '4242 4242 4242 4242 (' + label + ')'; update(); };
    parent.append(button);
  }
  function translateButton(label) { add.textContent = label; }
  function tokenize(url) { session = url.split('/').pop(); update(); }
  add.onclick = () => card === 'broken' ? ErrorChannel.postMessage('This card cannot be read') : SuccessChannel.postMessage([session, card, Date.now()].join('.'));
</script>`,
  ),
  { 'Cache-Control': 'no-store', 'X-Frame-Options': 'DENY' },
);

/**
 * Gives a bare string, unlike the other pages, so whoever serves it must add the content type. The
 * links start at the root, so the server that shows this page must itself answer /confirm, /refuse
 * and /lose. A payment that asks the bank is not submitted by Payments.begin and stays PENDING
 * meanwhile; until it is submitted or decided, makeRoom may mark it INVALID to let a newer payment
 * for the same sale through.
 */
export const bankPage = (paymentId: string) =>
  html(
    'Your bank',
    `<h1>Your bank</h1><p>Do you confirm this payment?</p>
<a class="main" href="/confirm?paymentId=${paymentId}">Confirm</a>
<a href="/refuse?paymentId=${paymentId}">Refuse</a>
<a href="/lose?paymentId=${paymentId}">Lose the payment</a>`,
  );

/**
 * Clicks bubble up to the document, where data-status decides: undefined, as on the text or the
 * expire button, is ignored, and an empty one closes as Incomplete without telling the house.
 * Otherwise the status is posted to Identity.decide, then the page moves to Pending, and for
 * Failed on to Failed. "Approved" thus reports Initial, Pending and a close with status Pending,
 * as the house decides later. After an expiry the token is gone until the embedding window sends a
 * message with a new one; a choice made before that is refused and closes with success false.
 */
export const identityPage = page(
  'Identity check',
  `<h1>Identity check</h1><p>Instead of a photograph of your papers, choose what the check finds.</p>
<button class="main" data-status="Approved">My papers are in order</button>
<button data-status="FinallyRejected">They are refused</button>
<button data-status="Failed">They are another manager's</button>
<button data-status="">Close without showing them</button>
<button id="expire">Let this check expire and begin anew</button>
<script>
  let token = new URLSearchParams(location.search).get('token');
  const post = (message) => (window.opener ?? parent).postMessage(message, '*');
  let current = 'Ready';
  const move = (next) => { post({ previous: current, current: next }); current = next; };
  move('Initial');
  document.getElementById('expire').onclick = () => { token = undefined; post({ expired: true }); };
  addEventListener('message', ({ data }) => { token = data?.token ?? token; });
  document.onclick = async ({ target: { dataset: { status } } }) => {
    if (status === undefined) return;
    if (status) {
      const response = await fetch('/_house/identity', { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify({ token, status }) });
      if (!response.ok) return post({ closed: true, success: false, status: 'Failed' });
      move('Pending');
      if (status === 'Failed') move(status);
    } else move('Incomplete');
    post({ closed: true, success: true, status: current });
  };
</script>`,
);

/** Behind the calls and callbacks of the script that it stands in for. */
export const captchaScript = new Document(
  'text/javascript; charset=utf-8',
  `(() => {
  const widgets = new Map();
  let count = 0;
  const find = (id) => widgets.get(id) ?? [...widgets.values()].at(-1);
  const home = new URL(document.currentScript.src).origin;
  window.turnstile = {
    render(container, options) {
      const id = 'captcha-' + ++count;
      const box = document.createElement('div');
      box.style.cssText = 'width:300px;height:65px;box-sizing:border-box;padding:12px;border:1px solid #bbb;background:#fafafa;color:#222;font:14px system-ui;display:flex;gap:8px;align-items:center';
      const tick = Object.assign(document.createElement('input'), { type: 'checkbox', id });
      const label = Object.assign(document.createElement('label'), { htmlFor: id, textContent: 'I am a person' });
      const widget = { box, tick, response: undefined };
      const button = (text, action) => Object.assign(document.createElement('button'), { type: 'button', textContent: text, onclick: action });
      tick.onchange = async () => {
        if (!tick.checked) return;
        widget.response = (await (await fetch(home + '/_house/captcha/token', { method: 'POST' })).json()).token;
        options.callback?.(widget.response);
      };
      const expire = () => { tick.checked = false; widget.response = undefined; options['expired-callback']?.(); };
      box.append(tick, label, button('expire', expire), button('fail', () => options['error-callback']?.('300030')));
      (typeof container === 'string' ? document.querySelector(container) : container).append(box);
      widgets.set(id, widget);
      return id;
    },
    reset(id) { const widget = find(id); if (widget) { widget.tick.checked = false; widget.response = undefined; } },
    remove(id) { find(id)?.box.remove(); widgets.delete(id); },
    getResponse: (id) => find(id)?.response,
    isExpired: (id) => find(id)?.response === undefined,
    ready: (callback) => callback(),
  };
  const loaded = new URL(document.currentScript.src).searchParams.get('onload');
  if (loaded) window[loaded]?.();
})();`,
  { 'Cache-Control': 'no-store' },
);
