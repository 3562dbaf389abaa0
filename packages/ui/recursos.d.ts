/** What a picture's file gives: something to hand to `Image`. */
declare module '*.png' {
  const imagem: import('react-native').ImageSourcePropType;
  export default imagem;
}

/** What a font's file gives: something to load. */
declare module '*.ttf' {
  const fonte: number;
  export default fonte;
}
