/** Formations of a guild: the first strengthens attacks, the others lives. */
export default {
  1: { id: 1, name: '北斗剑阵' },
  2: { id: 2, name: '不动磐阵' },
}
