/**
 * Removes the browser's focus ring, for elements that show their focus themselves. A width of 0 only
 * works together with a style.
 */
export const semContorno = { outlineStyle: 'solid', outlineWidth: 0 } as const;
