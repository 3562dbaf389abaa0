/** What a picture's file gives: something to hand to `Image`. */
declare module '*.png' {
  const imagem: import('react-native').ImageSourcePropType;
  export default imagem;
}
