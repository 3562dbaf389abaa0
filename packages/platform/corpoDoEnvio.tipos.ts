/** Calls `enviar` with the body of a request in the form in which `XMLHttpRequest` sends it fastest. */
export type ComCorpo = <T>(
  corpo: string | Uint8Array<ArrayBuffer>,
  enviar: (corpo: XMLHttpRequestBodyInit) => Promise<T>,
) => Promise<T>;
