import type { DOMPurify } from 'dompurify';
import { settingsFrom } from '#configuration/settings';
import { onDemand } from '#platform/on-demand';

const tags = [
  ...['a', 'abbr', 'address', 'article', 'aside', 'b', 'bdi', 'bdo', 'big', 'blockquote', 'br', 'caption'],
  ...['center', 'cite', 'code', 'col', 'colgroup', 'dd', 'del', 'details', 'dfn', 'div', 'dl', 'dt', 'em'],
  ...['figcaption', 'figure', 'footer', 'h1', 'h2', 'h3', 'h4', 'h5', 'h6', 'header', 'hr', 'i', 'img'],
  ...['ins', 'kbd', 'li', 'main', 'mark', 'nav', 'ol', 'p', 'pre', 'q', 'rp', 'rt', 'ruby', 's', 'samp'],
  ...['section', 'small', 'span', 'strike', 'strong', 'sub', 'summary', 'sup', 'table', 'tbody', 'td'],
  ...['tfoot', 'th', 'thead', 'time', 'tr', 'tt', 'u', 'ul', 'var', 'wbr'],
];
const attributes = ['alt', 'colspan', 'dir', 'height', 'href', 'lang', 'rowspan', 'src', 'start', 'width'];
const address = /^(?:https?:\/\/|mailto:|tel:)/i;

/** A picture from elsewhere would tell its host who reads the text. */
const isOwnPicture = (text: string) => {
  const host = URL.canParse(text) && new URL(text).origin;
  return host === window.location.origin || host === settingsFrom(import.meta.env).cdnOrigin;
};

const purifier = onDemand(async (): Promise<DOMPurify> => {
  const { default: create } = await import('dompurify');
  const own = create(window);
  // What the package lets through by itself includes data: addresses of pictures and relative ones.
  own.addHook('uponSanitizeAttribute', (_, attribute) => {
    const { attrName, attrValue } = attribute;
    if (attrName === 'href' && !address.test(attrValue.trim())) attribute.keepAttr = false;
    if (attrName === 'src' && !isOwnPicture(attrValue.trim())) attribute.keepAttr = false;
  });
  return own;
});
const markdown = onDemand(async () => (await import('marked')).marked);

/** Every HTML text from outside goes through here before it is drawn: only known marks of plain text pass. */
export async function sanitise(html: string): Promise<DocumentFragment> {
  const clean = (await purifier()).sanitize(html, {
    ALLOWED_TAGS: tags,
    ALLOWED_ATTR: attributes,
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  });
  return clean ?? document.createDocumentFragment();
}

/** Markdown from outside, as safe as the rest. */
export async function sanitiseMarkdown(text: string): Promise<DocumentFragment> {
  return sanitise(await (await markdown()).parse(text));
}
