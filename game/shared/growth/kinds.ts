/** Kinds that formulas, rows and views name alike. */

export const FashionType = { DEFAULT: 0, CLOTHES: 1, HAIR: 2, FACE: 3 } as const
/** Places of what is worn in the player's record. */
export const fashionPlaces: Record<number, number | undefined> = {
  [FashionType.HAIR]: 0,
  [FashionType.FACE]: 1,
  [FashionType.CLOTHES]: 2,
}

export const FashionSex = { DEFAULT: 0, MAN: 1, WOMAN: 2, MIXED: 3 } as const
export const FashionGrade = { DEFAULT: 0, A: 1, B: 2, C: 3, D: 4 } as const

/** What an entry of a piece of equipment does. */
export const EquipEntryType = { none: 0, property: 1, talent: 2, addition: 3, level: 4 } as const

/** The divine weapon, among the items and in its own table. */
export const WEAPON_ID = 80001

/** What an attack takes of a worn skin's durability, by the wearer's sect. Less than that and it cannot be worn. */
export const skinWear: Record<number, number | undefined> = { 1: 4, 2: 2, 3: 2, 4: 1, 5: 2, 6: 4 }

/** The group of the boxes in lists of daily and weekly tasks: all of it shows. */
export const TASK_BOXES = 100
