/** A blow that fills the screen. */
export interface Stunt {
  movie: string
  /**
   * StuntLogAction plays it once, and takes '1' where none is given.
   */
  animation?: '1' | '2'
  /** Degrees. */
  rotation?: number
  /** When it begins, and when it strikes. */
  sounds?: readonly [first: string | null, second: string]
}

/**
 * `satisfies` checks each entry against Stunt but keeps the keys as literals, from which StuntName
 * is made; annotating the constant as a Record of strings would let any name through. Entries
 * without a rotation are drawn at 0 degrees.
 */
export const stunts = {
  XiangLongShiBaZhang: { movie: 'guide_5_ske_json', animation: '2', sounds: ['skill1_mp3', 'skill1_1_mp3'] },
  HaMaGong: { movie: 'guide_4_ske_json', animation: '2', sounds: ['skill2_mp3', 'skill2_1_mp3'] },
  lingjiugong: { movie: 'main_map_20_fu_ske_json', rotation: 180 },
  jueqinggu: { movie: 'main_map_17_atk_ske_json', rotation: 180 },
  gaihailouchuanOut: { movie: 'mission_map_25_1_ske_json' },
  gaihailouchuanIn: { movie: 'mission_map_25_atk_ske_json' },
  ShenLongJiaAOE: { movie: 'mission_map_36_atk_ske_json' },
  FeiXueLingAOE: { movie: 'main_map_17_atk_ske_json' },
  JuQing: { movie: 'skill_devill_1_ske_json', animation: '2', sounds: [null, 'skill_3_mp3'] },
} satisfies Record<string, Stunt>

export type StuntName = keyof typeof stunts
