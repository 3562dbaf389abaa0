/** For what shows by itself that it has the focus: browsers draw their own ring at any width, unless told its kind. */
export const semContorno = { outlineStyle: 'solid', outlineWidth: 0 } as const;
