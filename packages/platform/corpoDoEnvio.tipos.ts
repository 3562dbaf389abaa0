/** Gives the body of a request in the form in which `XMLHttpRequest` takes it best, for as long as it is sent. */
export type ComCorpo = <T>(
  corpo: string | Uint8Array<ArrayBuffer>,
  enviar: (corpo: XMLHttpRequestBodyInit) => Promise<T>,
) => Promise<T>;
