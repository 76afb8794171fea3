import { tooltipTR } from '../../../../framework/ui/tooltip'
import { guildTexts, notInGuildNames } from '../../../shared/guild/settings'
import { cleanInputText, encodeText } from '../../../ui/widgets/inputCheck'

type Words = Record<keyof typeof guildTexts, string>

/** Texts that may be empty, and what is said of those that are too long. */
const notes = [
  ['contactInfo', 'jinlan@phoneLimit'],
  ['declaration', 'jinlan@notice2Limit'],
  ['notice', 'jinlan@notice1Limit'],
] as const

/** What has been typed for a guild, ready to be sent. Nothing where something is wrong with it: the player hears what. */
export function readGuildWords(typed: Words): Words | undefined {
  const words = { ...typed, name: typed.name.trim() }
  for (const [note] of notes) words[note] = cleanInputText(typed[note])
  const error = errorIn(words)
  if (error) {
    tooltipTR(...error)
    return undefined
  }
  const sent: Partial<Words> = {}
  for (const [key, text] of Object.entries(words)) sent[key as keyof Words] = encodeText(text)
  if (Object.values(sent).every((text) => text !== undefined)) return sent as Words
  tooltipTR('main@chatInvalid')
  return undefined
}

function errorIn(words: Words): [text: string, params?: { num: number }] | undefined {
  const { name } = words
  if (!name) return ['jinlan@nameEmpty']
  if (name.length > guildTexts.name) return ['jinlan@nameLimit2']
  if (notInGuildNames.test(name)) return ['jinlan@nameLimit3']
  const tooLong = notes.find(([note]) => words[note].length > guildTexts[note])
  return tooLong && [tooLong[1], { num: guildTexts[tooLong[0]] }]
}
