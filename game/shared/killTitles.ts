/** What players are called for so many kills, from the first to the last. */
export const killTitles = {
  1: { id: 1, name: '侠义之士', killValue1: 0, killValue2: 99 },
  2: { id: 2, name: '江湖恶客', killValue1: 100, killValue2: 499 },
  3: { id: 3, name: '血手屠夫', killValue1: 500, killValue2: 1999 },
  4: { id: 4, name: '杀人如麻', killValue1: 2000, killValue2: 9999 },
  5: { id: 5, name: '绝世魔头', killValue1: 10000, killValue2: 999999999 },
}

/** Beyond the first title a name is red: whoever kills such a player stays without blame. */
export const isRedName = (kills: number): boolean => kills > killTitles[1].killValue2
