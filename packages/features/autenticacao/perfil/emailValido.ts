/**
 * Tests an address as a whole and without regard to case: a dotted or quoted name, then a domain
 * of at least two labels or an IP address in brackets.
 */
const ATOMO = String.raw`[\w!#$%&'*+\-/=?^${'`'}{|}~\u0080-\uffff]+`;
const ROTULO = String.raw`[a-z\d\u0080-\uffff](?:[a-z\d\u0080-\uffff-]*[a-z\d\u0080-\uffff])?`;
const IPV4 = String.raw`(?:\d{1,3}\.){3}\d{1,3}`;
const EMAIL = new RegExp(
  String.raw`^(?:${ATOMO}(?:\.${ATOMO})*|"(?:[^"\\]|\\.)+")` +
    String.raw`@(?:${ROTULO}(?:\.${ROTULO})+|\[(?:${IPV4}|ipv6:[\da-f:.]+)\])$`,
  'i',
);

/** Whether a text looks like an e-mail address. */
export const emailValido = (email: string): boolean => email.length < 255 && EMAIL.test(email);
