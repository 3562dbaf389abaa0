import { base64urlnopad } from '@scure/base';
import { sha256 } from '#/base/sha256';
import { aleatorio } from '#/platform/aleatorio';

/** Makes a secret, and the hash of it that is sent in advance (RFC 7636, S256). */
export function gerarParPkce(): { readonly codeChallenge: string; readonly codeVerifier: string } {
  const codeVerifier = base64urlnopad.encode(aleatorio.bytes(32));
  const codeChallenge = base64urlnopad.encode(sha256(new TextEncoder().encode(codeVerifier)));
  return { codeChallenge, codeVerifier };
}
