/**
 * Browsers' ARIA role for a list whose entries can be chosen.
 */
export const PAPEL_DA_LISTA = 'listbox';
