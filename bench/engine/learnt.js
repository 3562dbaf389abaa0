/** Functions that the older engine lacks. Newer ones don't load this file, since phones don't either. */
const at = function (index) {
  // A negative index counts back from the end: at(-1) on three items reads index 2.
  return this[index < 0 ? this.length + index : index];
};
/**
 * Turns a rejection into an ordinary value, so one failed promise can't make the Promise.all of
 * allSettled reject.
 */
const settled = (each) =>
  Promise.resolve(each).then(
    (value) => ({ status: 'fulfilled', value }),
    (reason) => ({ status: 'rejected', reason }),
  );
const learn = (kind, methods) => {
  for (const name of Object.keys(methods)) Object.defineProperty(kind, name, { value: methods[name] });
};
learn(String.prototype, { at });
learn(Object.getPrototypeOf(Uint8Array.prototype), { at });
learn(Array.prototype, {
  at,
  toSorted(compare) {
    return this.slice().sort(compare);
  },
});
learn(Promise, { allSettled: (each) => Promise.all([...each].map(settled)) });
globalThis.TextEncoder = class {
  encode(text = '') {
    // Percent-encodes as UTF-8, then makes each escape one character whose code is the byte: 'é'
    // becomes %C3%A9, then 195 and 169.
    return Uint8Array.from(unescape(encodeURIComponent(text)), (letter) => letter.charCodeAt(0));
  }
  encodeInto(text, into) {
    const bytes = this.encode(text);
    into.set(bytes);
    return { read: text.length, written: bytes.length };
  }
};
