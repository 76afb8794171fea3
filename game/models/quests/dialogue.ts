import { tr } from '../../../framework/data/locale'
import { type SpokenLine, talks } from '../../core/flow/talks'
import { isReply } from '../../core/net/requests'
import { tellMissing } from '../../core/openers/bundles'
import { isNpcId } from '../../core/player/players'
import { getUserField } from '../../core/player/userField'
import { type BrotherCard, getGroupBrotherInfo, NpcPosition } from '../../core/scenes/sects'
import { inSession, onSessionEnd } from '../../core/session/onSessionEnd'
import type { RewardEntry } from '../../core/types/records'
import type { MonsterRow, NpcRow, QuestPlotLine } from '../../shared/world/rows'
import { modelPorts } from '../modelPorts'
import type { QuestKind } from './claimQuest'
import { reportQuest } from './reportQuest'

export type Speaker = NpcRow | MonsterRow

/** What answers have brought while the dialogue goes on. */
let won: RewardEntry[] = []

onSessionEnd(() => {
  won = []
})

/** Plays the lines from `start` on. The callback hears every choice, and nothing once all is said. */
export async function playQuestDialogue(
  lines: readonly QuestPlotLine[] | undefined,
  speaker: Speaker | null,
  start: number,
  callback: (answer?: number) => void,
): Promise<void> {
  let brother: BrotherCard | null
  try {
    brother = await getGroupBrotherInfo(getUserField('group'))
  } catch {
    // The player was told why; with the next tap it is asked for again.
    return
  }
  won = []
  if (!lines?.length) return callback()
  if (!talks.plot) return tellMissing()
  talks.plot({
    plot: lines.map((line) => spokenLine(line, speaker, brother)),
    jumpTo: start,
    callBk: inSession((answer?: number | null) => {
      if (!answer) {
        talks.close?.()
        if (won.length) modelPorts.showWon(won)
        won = []
        callback()
      } else if (answer !== start) callback(answer)
    }),
  })
}

const sectsShown = 3
const speakers = { player: 1, inhabitant: 2 }

function spokenLine(line: QuestPlotLine, speaker: Speaker | null, brother: BrotherCard | null): SpokenLine {
  const spoken: SpokenLine = { ...line }
  if (line.type === sectsShown) return spoken
  if (line.role === speakers.player) {
    const { skin, sex, group, pos } = getUserField()
    Object.assign(spoken, { skin, sex, groupId: group, pos })
  } else if (line.role === speakers.inhabitant && !line.npc) {
    // A sect's first disciple may be one of the players.
    const isPlayer = isBrother(speaker) && brother && !isNpcId(brother.uId)
    if (isPlayer) spoken.roleInfo = brother
    else spoken.npc = speaker?.id
  }
  if (line.name) spoken.name = tr(line.name, { name: speaker?.name })
  return spoken
}

const isBrother = (speaker: Speaker | null) =>
  !!speaker && 'position' in speaker && speaker.position === NpcPosition.DaShiXiong

/** Tells the game server which line an answer led to, or that all was said. */
export async function reportQuestAnswer(kind: QuestKind, cId: number, pg?: number): Promise<void> {
  const reply = await reportQuest(kind, cId, pg)
  if (pg && isReply(reply)) won.push(...(reply.awds ?? []))
}
