import { areaNames } from './names'

export interface Area {
  sId: number
  name: string
  /** 1 normal, 2 hot, 3 new. */
  t: 1 | 2 | 3
}

/** The older an area, the fuller; a newcomer is sent to the one before the newest. */
export function startAreas(): Area[] {
  const last = areaNames.length
  return areaNames.map((name, at) => ({
    sId: at + 1,
    name,
    t: at + 1 === last ? 3 : at + 2 === last ? 1 : 2,
  }))
}
