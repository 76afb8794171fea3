/** Growth by level. The level table and the game server both come from here, so they never disagree. */
export interface LevelGrowth {
  /** Experience within this level that leads to the next one. */
  exp: number
  /** Most stamina that grows back by itself. */
  power: number
  atk: number
  def: number
  hp: number
}

export const MAX_LEVEL = 210

export function levelGrowth(lv: number): LevelGrowth {
  return {
    exp: Math.round((60 + 40 * lv + lv ** 2.4) / 10) * 10,
    power: Math.min(200, 100 + Math.floor(lv / 5) * 5),
    atk: Math.round(20 + 8 * lv + lv ** 1.8 / 4),
    def: Math.round(10 + 4 * lv + lv ** 1.8 / 8),
    hp: Math.round(200 + 60 * lv + lv ** 2 / 2),
  }
}
