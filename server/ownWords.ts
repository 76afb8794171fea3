import { nameParts } from '../game/shared/names'
import { monsters } from '../game/shared/world/monsters'
import { sectPeople } from '../game/shared/world/sects'
import { areaNames, guildNames } from './features/names'
import { agreement, gossip, greeting, reply } from './features/smallTalk'
import { toTraditional } from './traditional'

/** Names that the game gives, and all that its own people say. */
function ownWords(): string[] {
  const parts = Object.values(nameParts)
  const families = new Set(parts.map(({ name1 }) => name1))
  const given = new Set(parts.flatMap(({ name_m, name_f }) => [name_m, name_f]))
  const people = [...families].flatMap((family) => [...given].map((name) => family + name))
  const figures = [...sectPeople, ...Object.values(monsters)].map(({ name }) => name)
  return [people, figures, areaNames, guildNames, agreement, gossip, greeting, reply].flat()
}

/** In the other script, as soon as somebody has read them there. */
const traditional = new Map<string, string | undefined>(ownWords().map((each) => [each, undefined]))

/** How those who read the traditional script see a name: what somebody has typed stays as it is. */
function inTraditional(words: string): string {
  if (!traditional.has(words)) return words
  const written = traditional.get(words) ?? toTraditional(words)
  traditional.set(words, written)
  return written
}

/** The same for every text of a message. */
export const messageInTraditional = (json: string): string =>
  json.replace(/"(\p{Script=Han}[^"\\]*)"/gu, (_, words: string) => `"${inTraditional(words)}"`)

/** Something whose every text is the game's own. */
export const allInTraditional = <T>(data: T): T =>
  JSON.parse(JSON.stringify(data).replace(/\p{Script=Han}[^"\\]*/gu, toTraditional))

let originals: Map<string, string> | undefined

/** A name that the game gives is the same one in either script: whoever reads both must not meet two of that name. */
export function asGiven(name: string): string {
  originals ??= new Map([...traditional.keys()].map((words) => [inTraditional(words), words]))
  return originals.get(name) ?? name
}

/** Whether a piece of a name leads to it, as either script writes it. */
export const isNamed = (name: string, piece: string): boolean =>
  name.includes(piece) || inTraditional(name).includes(piece)
