/** The measures of a font that every PDF reader has. */
declare module 'pdfkit/standard-fonts/*' {
  const medidas: unknown;
  export default medidas;
}
