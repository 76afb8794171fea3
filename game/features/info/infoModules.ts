/** What power comes from, by the number of its name. */
export enum InfoModuleId {
  level = 1,
  card = 2,
  arm = 3,
  equip = 4,
  book = 7,
  fate = 9,
  guild = 13,
  role = 14,
  booty = 17,
  pill = 18,
}

/**
 * Some names have a number but no enum member, so the number stands here directly. The undefined
 * in the type makes the compiler demand a fallback for a name that is not listed.
 */
const names: Record<string, number | undefined> = {
  level: InfoModuleId.level,
  newCard: InfoModuleId.card,
  arm: InfoModuleId.arm,
  equip: InfoModuleId.equip,
  groupTeach: 5,
  token: 6,
  fate: InfoModuleId.fate,
  role: InfoModuleId.role,
  title: 16,
  booty: InfoModuleId.booty,
  pill: InfoModuleId.pill,
  fashion: 19,
  armSkin: 20,
  food: 21,
}

export function moduleLabel(module: string): string {
  // So 'newCard' gives 'main@module2', an unlisted name gives 'main@moduleOther', and 'gem' has a
  // key of its own outside the numbering.
  return module === 'gem' ? 'main@gem' : `main@module${names[module] ?? 'Other'}`
}
