/*
 * Passes HTML and Markdown from outside through the sanitiser and compares the serialised result
 * with the exact markup that may remain.
 */
import { expect, test } from 'vitest';
import { sanitise, sanitiseMarkdown } from './sanitiser';

/**
 * Appending moves the nodes out of the fragment, which is empty afterwards.
 */
const html = (fragment: DocumentFragment) => {
  const box = document.createElement('div');
  box.append(fragment);
  return box.innerHTML;
};

// A refused address costs only its attribute, so a bare `<a>` or `<img>` stays. A refused form
// goes but leaves its text, whereas script, style and svg take their content with them.
test.each([
  ['<p onclick="a()" style="color:red" class="x" id="y">Text</p>', '<p>Text</p>'],
  ['<script>a()</script><style>*{}</style><iframe src="https://x"></iframe>After', 'After'],
  ['<a href="javascript:a()">a</a><a href=" data:text/html,x">b</a>', '<a>a</a><a>b</a>'],
  ['<img src="data:image/svg+xml,x" onerror="a()"><img src="/own">', '<img><img>'],
  [
    `<img src="https://elsewhere.example/a.png"><img src="${window.location.origin}/a.png">`,
    `<img><img src="${window.location.origin}/a.png">`,
  ],
  ['<a href="https://example.com/a?b=c&amp;d">a</a>', '<a href="https://example.com/a?b=c&amp;d">a</a>'],
  ['<form action="https://x"><input name="password">Text</form>', 'Text'],
  ['<svg><a xlink:href="javascript:a()">a</a></svg>', ''],
  ['<table><tbody><tr><td colspan="2">a</td></tr></tbody></table>', undefined],
])('%s', async (from, to) => {
  // Where no result is given, the input must come back unchanged.
  expect(html(await sanitise(from))).toBe(to ?? from);
});

test('Markdown is cleaned like the rest', async () => {
  const text =
    'Write to [us](mailto:help@example.com?subject=A%20b) **now** <img src=x onerror=a()> [x](javascript:a())';
  expect(html(await sanitiseMarkdown(text)).trim()).toBe(
    '<p>Write to <a href="mailto:help@example.com?subject=A%20b">us</a> <strong>now</strong> <img> <a>x</a></p>',
  );
});
