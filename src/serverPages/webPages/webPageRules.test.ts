/*
 * Checks which links leave the web view, which start data each origin receives and what the app
 * accepts from posted messages. Links, addresses and messages go straight into the rule functions.
 * The script is run in a separate Node context with a fake `location` and `localStorage`, so the
 * tests depend on its effect and not on its wording. `bank` usually plays the website that the
 * screen was opened with, which ranks between the product's own website and all others.
 */
import { runInNewContext } from 'node:vm';
import { WEB_ORIGIN } from '@/platform/settings/buildSettings';
import { readMessage, requestHandling, startDataFor, startDataScript } from './webPageRules';

const { host } = new URL(WEB_ORIGIN);
const bank = 'https://bank.example';

// A link stays in the web view unless each of its marks is exactly "false", so a mark without a
// value keeps it there, and so does "true" after an earlier "false". In
// `?id=7?skip_native_redirect=true` the second "?" is read as "&", which reveals the mark. Behind
// a "#" it belongs to the hash and doesn't count.
test.each([
  ['/help', '/help'],
  ['', '/'],
  ['/help?id=7#top', '/help?id=7#top'],
  ['/help?skip_native_redirect=false', '/help?skip_native_redirect=false'],
  ['/help#?skip_native_redirect=true', '/help#?skip_native_redirect=true'],
  ['/help?skip_native_redirect=true', undefined],
  ['/help?id=7&skip_native_redirect', undefined],
  ['/help?id=7?skip_native_redirect=true', undefined],
  ['/help?skip_native_redirect=false&skip_native_redirect=true', undefined],
])('the link "%s" of the product’s own website opens this page of the app: %s', (link, page) => {
  expect(requestHandling(WEB_ORIGIN + link)).toBe(page);
});

/** Addresses that only look like the product's own website. */
const lookalikes = [
  `${WEB_ORIGIN}.evil.example/`,
  `${WEB_ORIGIN}@evil.example/`,
  `https://evil.example/${WEB_ORIGIN}`,
  `https://evil.example\\@${host}/`,
  `blob:${WEB_ORIGIN}/7`,
  `ftp://${host}/`,
  `//${host}/`,
  'null',
  '',
];

// In a URL, the text before "@" is user information, and a backslash after the host counts as a
// slash, so both of those addresses lead to evil.example. The standard `origin` of a `blob:` URL
// is that of the address inside it, so `originOf` must not simply pass that on.
test.each(lookalikes)('a page at "%s" gets no data, and its messages are ignored', (address) => {
  expect(requestHandling(address)).toBeUndefined();
  expect(startDataFor(address, bank, '{"at":"A"}')).toBeUndefined();
  expect(readMessage('{"type":"KV__CLOSE_WEBVIEW"}', address, bank)).toBeUndefined();
  // If the screen's own address has no origin, no page counts as the one that it was opened with.
  expect(startDataFor('null', address, '{}')).toBeUndefined();
});

/** A page that tries to read the app's script when the script writes the start data. */
const curiousPage = `
  const localStorage = {
    setItem: function setItem(key, text) {
      stored[key] = text;
      seen.push(String(setItem.caller));
    },
  };
`;

// The closing tag, the quote and the line separator U+2028 show that the data survives being
// quoted as JSON twice, once as data and once as a string in the script.
test.each([
  [WEB_ORIGIN, '{"at":"A","rt":"R","x":"</script>\\"\u2028"}'],
  [bank, '{"x":"</script>\\"\u2028"}'],
  ['https://other.example', undefined],
])('the script gives a page at %s the start data %s and reveals no other data', (origin, left) => {
  const startData = JSON.stringify({ at: 'A', rt: 'R', x: '</script>"\u2028' });
  const written = (data?: string) => {
    const page = { location: { origin }, stored: {} as Record<string, string>, seen: [] };
    // The fields of `page` become the globals of the script, and what it stores can be read from
    // the same object afterwards.
    runInNewContext(curiousPage + startDataScript(`${bank}/pin`, data), page);
    // For a strict mode caller, `setItem.caller` is `null`. Without strict mode it would be the
    // script's function, whose source text contains the data for both origins.
    expect(page.seen).toEqual(left ? ['null'] : []);
    return page.stored.bridgeData;
  };
  expect(written(startData)).toBe(left);
  expect(written()).toBe(left && 'undefined');
});

// Only a JSON object can hold tokens under `at` and `rt`, so an array, a string or `null` must
// pass through without being rebuilt as an object.
test.each(['"7f3a"', '["7f3a"]', 'null'])('a bank gets the start data %s unchanged', (data) => {
  expect(startDataFor(bank, `${bank}/pin`, data)).toBe(data);
});

const close = { type: 'KV__CLOSE_WEBVIEW', params: { a: 1 } };

// "constructor" is a property that ordinary objects inherit, so it would pass for a known type if
// the lookup included inherited names. The bank's message keeps its parameters but loses its
// action.
test.each([
  [WEB_ORIGIN, close, { params: { a: 1 }, action: close }],
  [`${WEB_ORIGIN}/any/page`, { type: 'constructor' }, { params: {} }],
  [WEB_ORIGIN, { type: 'DEV__UNKNOWN', params: [] }, { params: {} }],
  [bank, close, { params: { a: 1 } }],
  ['https://other.example', close, undefined],
  [WEB_ORIGIN, null, undefined],
  [WEB_ORIGIN, [close], undefined],
  [WEB_ORIGIN, 'text', undefined],
])('a page at %s posts %j, of which the app accepts %j', (address, record, taken) => {
  // `toEqual` treats an `action` that is `undefined` like a missing one, which is why the expected
  // values can leave it out.
  expect(readMessage(JSON.stringify(record), address, `${bank}/pin`)).toEqual(taken);
});

test('a message that is not JSON is ignored', () => {
  expect(readMessage('Hello app', WEB_ORIGIN, bank)).toBeUndefined();
});
