import { monsters } from '../../game/shared/world/monsters'
import { SectPosition, sectPeople } from '../../game/shared/world/sects'
import { newPlayer } from '../world/player'
import { settle } from '../world/settle'
import { playerCard } from './cards'
import { grow } from './grow'

interface Somebody {
  name: string
  icon: number
  lv?: number
  sex?: number
  group?: number
  /** In the home of his sect. */
  position?: number
}

/** What players would have to become for the same place. */
const ranks: Record<number, number | undefined> = {
  [SectPosition.youngest]: 1,
  [SectPosition.brother]: 4,
  [SectPosition.master]: 8,
}

/** The page of somebody of the tables, who is what players of his level usually are. */
export function personCard(id: number) {
  const row: Somebody | undefined = sectPeople.find((person) => person.id === id) ?? monsters[id]
  if (!row?.lv) return undefined
  const { name, icon, lv, sex = 1, group = 0, position = 0 } = row
  const person = newPlayer({ account: '', uId: id, sId: 0, name, sex, gm: false, now: 0 })
  person.i.group = group
  grow(person, lv)
  person.i.group = group
  person.i.pos = group ? (ranks[position] ?? 0) : 0
  settle(person)
  const card = playerCard(person)
  // A picture in place of a face that was put together.
  return { ...card, i: { ...card.i, icon, skin: undefined } }
}
