/** Makes a small picture of one colour, for tests. */
export async function pintarImagem(cor: string): Promise<Uint8Array> {
  const tela = Object.assign(document.createElement('canvas'), { width: 40, height: 20 });
  const desenho = tela.getContext('2d') as CanvasRenderingContext2D;
  desenho.fillStyle = cor;
  desenho.fillRect(0, 0, 40, 20);
  const blob = await new Promise<Blob | null>((pronto) => tela.toBlob(pronto));
  return new Uint8Array(await (blob as Blob).arrayBuffer());
}
