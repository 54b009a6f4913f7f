/** Whether no request gets through: from a page with HTTPS, which every phone shows, none leads to a server without it. */
export function barradoSemHttps(endereco: string, pagina = location.protocol): boolean {
  return pagina === 'https:' && /^http:\/\/(?!localhost\b|127\.)/i.test(endereco);
}
