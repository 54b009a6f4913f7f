/* prettier-ignore */
const CORES = [
  '#CC4629', '#CC7300', '#CC3700', '#B01034', '#8F1C1C', '#6E0000',
  '#660000', '#852121', '#4C7F8A', '#386591', '#1971CC', '#3454B4',
  '#00006E', '#256F48', '#005000', '#1B6F1B', '#31915C', '#1A8C8C',
  '#006666', '#382F6E', '#564BA3', '#6457C0', '#390066', '#660066',
  '#7A29A3', '#701FAF', '#7300A8', '#9A44A8', '#A01270', '#CC117A',
  '#B05A79', '#CC5D9D', '#A45919', '#844021', '#A14A4A', '#93710B',
];

/** The same argument has the same colour everywhere. */
export function getCorArgumento({ id }: { id: number }): string {
  // There are 36 colours, so ids 1 and 37 share one. Adding or moving a colour changes what
  // existing arguments get.
  return CORES[id % CORES.length];
}
