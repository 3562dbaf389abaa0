/** Importing a picture gives a source for `Image`. */
declare module '*.png' {
  const imagem: import('react-native').ImageSourcePropType;
  export default imagem;
}

/** Importing a font gives the number by which it is loaded. */
declare module '*.ttf' {
  const fonte: number;
  export default fonte;
}
