/*
 * Holds the developers' page as one string. Its fixed part, with the companies, is filled in once
 * when the module loads; the lists are drawn in the browser by the script at the end. That script
 * fetches /_house/state at the start, every 1.5 seconds and after a lever was posted, and redraws
 * only if the text has changed. One click listener on the document serves all levers, including
 * those drawn later. As the script stands inside a template literal, it joins its strings with +:
 * a dollar sign with braces would be evaluated here, not in the browser.
 */
import { companies } from '../services/companies';

/**
 * Makes a lever that needs no listener of its own: the script posts data-body to /_house/ followed
 * by data-path. JSON is full of double quotes, so the attribute takes single ones, and a body must
 * hold no apostrophe. The same body decides whether the button looks pressed: it needs at least
 * one field, and each must strictly equal its namesake under levers in the state. At clock speed
 * 10, { speed: 10 } is pressed and { speed: 1 } is not. A shift never is, since the state tells
 * only the speed, nor are empty bodies or a burst, whose value is an object.
 */
const button = (label: string, path: string, body: object) =>
  `<button data-path="${path}" data-body='${JSON.stringify(body)}'>${label}</button>`;

/**
 * Joins its parts as they come, so ready-made HTML can stand among the buttons. The clock and the
 * rules use this for an empty element with an id, ahead or rules, which the script fills on a
 * refresh. Such an id must stay the same in both places, because fill looks it up and uses the
 * element without a check. Live sales get no group here: which rooms have a lot on the block
 * changes while the page is open, so the script builds their rows from the state.
 */
const group = (title: string, ...buttons: string[]) => `<p><b>${title}</b> ${buttons.join(' ')}</p>`;

/** What developers see of the house: who can sign in, what was sent, what can be played with. */
export const page = `<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>The house</title>
<style>
  body { font: 16px/1.5 system-ui, sans-serif; margin: 0 auto; max-width: 1100px; padding: 1rem; color: #23201c; background: #f7f4ee }
  main { display: grid; gap: 2rem; grid-template-columns: repeat(auto-fit, minmax(min(100%, 26rem), 1fr)) }
  h1 { font-size: 1.5rem } h2 { font-size: 1.1rem; border-bottom: 2px solid #b98d38 }
  ul { list-style: none; padding: 0 } li { padding: .5rem 0; border-bottom: 1px solid #ddd5c6 }
  small { color: #6b6357 } .code { font-size: 2rem; letter-spacing: .15em; display: block }
  button { font: inherit; border: 1px solid #b98d38; background: #fff; border-radius: 6px; padding: .1rem .6rem; cursor: pointer }
  button:hover { background: #f4e6c4 } [aria-pressed=true] { background: #e6c88a } table { border-spacing: .8rem .2rem; margin-left: -.8rem } td { vertical-align: top }
</style>
<h1>The house behind the app</h1>
<p>Everything here lives in memory and starts over with the process. <a href="/">Open the app</a></p>
<main>
  <section><h2>Accounts</h2><p>All open with <code id="password"></code></p><ul id="accounts"></ul>
    <p><small>Companies that a professional can find: ${companies.known.join(', ')}</small></p></section>
  <section><h2>Outbox</h2><p><small>Mails, SMS and pushes, the newest first</small></p><ul id="letters"></ul></section>
  <section><h2>Payments</h2>
    <p><small>A stored card's security code tells how it pays: 300 asks the bank, 400 is refused, 500 waits until you decide here, 600 is declined at once, others pay.</small></p>
    <ul id="payments"></ul></section>
  <section><h2>Bids</h2>
    <p><small>Sign in to the app as one of the bidders, open a lot and see what becomes of it there.</small></p>
    <ul id="rooms"></ul><ul id="bids"></ul></section>
  <section><h2>Levers</h2>
    ${group('Auctioneer and rivals', button('run', 'auto', { on: true }), button('stop', 'auto', { on: false }))}
    ${group('The house’s clock', button('as it is', 'clock', { speed: 1 }), button('10 × faster', 'clock', { speed: 10 }), button('one hour on', 'clock', { shift: 3_600_000 }), '<small id="ahead"></small>')}
    ${group('Answers', button('at once', 'latency', { min: 0, max: 0 }), button('after 300–800 ms', 'latency', { min: 300, max: 800 }))}
    ${group('Banks decide', button('at once', 'bank', { max: 0, silent: false }), button('within a minute', 'bank', { max: 60_000, silent: false }), button('never', 'bank', { silent: true }))}
    ${group('Timed sales’ socket', button('cut', 'online', { cut: true }), button('silent', 'online', { silent: true }), button('speaks', 'online', { silent: false }), button('20 bids a second', 'online', { burst: { perSecond: 20, seconds: 10 } }))}
    <div id="live"></div>
    ${group('Sign-up', button('with captcha', 'captcha', { required: true }), button('without', 'captcha', { required: false }))}
    ${group('Codes sent so far', button('expire', 'codes', {}))}
    ${group('Rules', button('none', 'rules', []), '<code id="rules"></code>')}
    ${group('Everything', button('start over', 'reset', {}))}
    <p><small>More can be posted as JSON to these addresses: see <code>house/developers/levers.ts</code>. <a href="/_house/log">Log</a></small></p>
  </section>
  <section><h2>Sales</h2><table id="sales"></table></section>
</main>
<script type="module">
  const element = (name, text = '', ...children) => {
    const made = document.createElement(name);
    made.append(text, ...children);
    return made;
  };
  const lever = (label, path, body) => {
    const made = element('button', label);
    Object.assign(made.dataset, { path, body: JSON.stringify(body) });
    return made;
  };
  const link = (href, text = href) => Object.assign(element('a', text), { href });
  const time = (milliseconds) => new Date(milliseconds).toLocaleString();
  const fill = (id, items) => document.getElementById(id).replaceChildren(...items);
  let shown = '';
  async function refresh() {
    const text = await (await fetch('/_house/state')).text();
    if (text === shown) return;
    shown = text;
    const { accounts, password, levers, minutesAhead, rules, letters, payments, rooms, bids, sales } = JSON.parse(text);
    fill('password', [password]);
    fill('ahead', [minutesAhead ? minutesAhead + ' minutes ahead' : '']);
    fill('rules', rules.map((rule) => element('div', JSON.stringify(rule))));
    fill('accounts', accounts.map(({ id, email, about, identity, alert }) => {
      const item = element('li', element('b', email), element('br'), about + ' ');
      const decide = (label, idCheckStatus) => lever(label, 'user/' + id, { patch: { idCheckStatus } });
      if (identity === 'PENDING') item.append(decide('accept the papers', 'VALID'), ' ', decide('refuse them', 'REFUSED'));
      if (alert) item.append(lever('find a lot for the alert “' + alert.query + '”', 'user/' + id, { hit: { alertId: alert.id } }));
      return item;
    }));
    fill('letters', letters.map(({ kind, time: sent, to, text, code, link: href }) => {
      const item = element('li', element('small', kind + ' to ' + to + ', ' + time(sent)), element('br'), text);
      if (code) item.append(Object.assign(element('span', code), { className: 'code' }));
      if (href) item.append(' ', link(href));
      return item;
    }));
    fill('payments', payments.map(({ id, time: begun, user, kind, saleId, euros, status, waits }) => {
      const purpose = kind + (saleId ? ' of €' + euros + ' for sale ' + saleId : '');
      const item = element('li', element('small', time(begun) + ', ' + user), element('br'), purpose + ': ' + status + ' ');
      if (waits) item.append(lever('accept', 'payment/' + id, { accepted: true }), ' ', lever('refuse', 'payment/' + id, { accepted: false }));
      return item;
    }));
    const lotLink = ({ lotId, saleId, num }) => link('/sales/lot/' + lotId, 'Lot ' + num + ' of sale ' + saleId);
    fill('rooms', rooms.map((room) => element('li', lotLink(room), ' is on the block at ' + room.price + ', ' + room.leader + ' leads ',
      lever('bid', 'live/' + room.saleId, { do: { bid: {} } }), ' ', lever('hammer', 'live/' + room.saleId, { do: { hammer: true } }))));
    fill('live', rooms.map(({ saleId }) => {
      const does = (label, body) => [lever(label, 'live/' + saleId, body), ' '];
      return element('p', element('b', 'Live sale ' + saleId + ' '), ...does('cut', { cut: true }),
        ...does('silent', { silent: true }), ...does('speaks', { silent: false }), ...does('2 s late', { delay: 2000 }), ...does('on time', { delay: 0 }),
        ...does('next step', { step: true }), ...does('say hello', { do: { message: 'Hello from the room' } }));
    }));
    fill('bids', bids.map((bid) => element('li', lotLink(bid), ' is at ' + bid.price + ', ' + bid.who + (bid.leads ? ' leads ' : ' is outbid '),
      bid.leads ? lever('outbid', 'lot/' + bid.lotId, { outbid: {} }) : lever('bid again', 'lot/' + bid.lotId, { outbid: { user: bid.user } }), ' ',
      lever('sell', 'lot/' + bid.lotId, { reserve: { amount: 0 }, end: true }))));
    fill('sales', sales.map(({ id, type, status, date, title, open, admission }) =>
      element('tr', element('td', link('/sales/details/' + id, id)), element('td', title, element('br'),
        element('small', [type, status, time(date * 1000), open + ' lots open', ...admission].join(' · '))))));
    for (const button of document.querySelectorAll('button[data-path]')) {
      const wanted = Object.entries(JSON.parse(button.dataset.body));
      const stands = levers[button.dataset.path] ?? {};
      button.ariaPressed = wanted.length > 0 && wanted.every(([name, value]) => stands[name] === value);
    }
  }
  document.addEventListener('click', async ({ target }) => {
    const { path, body } = target.dataset ?? {};
    if (!path) return;
    await fetch('/_house/' + path, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body });
    refresh();
  });
  refresh();
  setInterval(refresh, 1500);
</script>`;
