import type { Pen } from '../../canvas'
import { face } from '../face'
import { grown } from '../grown'
import { backHair } from '../hair'
import { litHair } from '../light'
import { type Look, readLook } from '../look'
import { silk } from './cloth'
import type { Dye } from './dye'

/** One of those whom players know by name: nobody else has this hair, these clothes. */
export interface Somebody {
  stand: Exclude<Look['stand'], 'usual'>
  dye: Dye
  /** Near by, where only the head counts, things held over it are left out. */
  behind(pen: Pen, isNear: boolean): void
  head(pen: Pen, isNear: boolean): void
}

/** What a look says of the head, and the clothes of a sect. */
interface Member extends Pick<Somebody, 'stand'> {
  look: string
  parts?: Partial<Look>
  dye: Partial<Dye>
  /** Before everything else. */
  behind?: (pen: Pen, isNear: boolean) => void
  /** Over the clothes, under a beard. */
  under?: (pen: Pen) => void
  /** Over hair and face. */
  worn?: (pen: Pen, isNear: boolean) => void
}

/** Somebody whose head is put together from the parts that all heads are made of. */
export function member({ stand, look: said, parts, dye, behind, under, worn }: Member): Somebody {
  const look: Look = { ...readLook(`${said} bare unmarked plain nothing`, 5), ...parts }
  return {
    stand,
    dye: {
      coat: silk('#eeeadf'),
      inner: silk('#eeeadf', '#5a6c92', 0.42, 0.5),
      legs: silk('#403c4e', '#0e0a16', 0.5),
      boots: silk('#54423c', '#140a0e', 0.6),
      sash: silk('#6a2a22', '#180810'),
      trim: '#8a5a2a',
      thread: '#ecd08a',
      skin: look.skin,
      holds: 'nothing',
      mantle: '#5a4450',
      isMan: !look.woman,
      ...dye,
    },
    behind(pen, isNear) {
      behind?.(pen, isNear)
      litHair(pen, look, (pen) => backHair(pen, look))
    },
    head(pen, isNear) {
      under?.(pen)
      face(pen, look)
      grown(pen, look)
      worn?.(pen, isNear)
    },
  }
}
