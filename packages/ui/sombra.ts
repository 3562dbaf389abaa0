/**
 * The shadow of a view: how far it lies below, how blurred and how dark it is. Phones would take one that is written as
 * a text apart again for each view.
 */
export const sombra = (abaixo: number, desfoque: number, forca: number) => [
  { offsetX: 0, offsetY: abaixo, blurRadius: desfoque, color: `rgba(0, 0, 0, ${forca})` },
];
