/** An activity during which another server carries some maps, and players of several servers meet there. */
export const hostingActivity = 'mission'

export interface Hosting {
  /** Lowest and highest level of these maps. */
  range?: number[]
  /** What their monsters give. */
  mapType?: number[]
  /** Whose players meet; everybody's where none are named. */
  servers?: number[]
}

export function carries({ range, mapType }: Hosting, drop?: number, lv?: number): boolean {
  if (range?.length !== 2 || drop === undefined || lv === undefined) return false
  return !!mapType?.includes(drop) && range[0]! <= lv && lv <= range[1]!
}
