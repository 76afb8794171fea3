/*
 * Walks a list of story lines, keeping the current one in `line`, and shows the spoken ones
 * through `talk`. `advance` picks the next line by its `pid`; `answered` receives what the player
 * taps on the page and decides whether to go on, report a choice or stay. Preload lines pass
 * without a page, and sect lines wait for the callback given to `openGroup`.
 */
import { tr } from '../../../framework/data/locale'
import { getConfig } from '../../../framework/data/tables'
import { errorHandler } from '../../../framework/net/errorHandler'
import type { PlotOptions, SpokenLine, TalkAnswer, TalkOption, TalkOptions } from '../../core/flow/talks'
import { OpenModule } from '../../core/openers/openModule'
import { getUserField } from '../../core/player/userField'
import { inSession } from '../../core/session/onSessionEnd'
import { preloadSectGrounds } from './sectGrounds'
import { talk } from './talkPanel'

const LineType = { text: 1, choice: 2, sects: 3, preload: 4 } as const
const Role = { player: 1, inhabitant: 2, monster: 3 } as const
const JUMP = 'jumpTo'

/** Plays a story line by line. Its teller hears the line behind each choice, and nothing once all is said. */
export function plotToNpc({ plot, jumpTo, callBk }: PlotOptions): void {
  let line: SpokenLine | undefined

  function advance(next: number): void {
    // Only the start may fall back to the first line, as `jumpTo` 0 does when no `pid` is 0. Later
    // an unknown `pid` ends the story; falling back then could loop forever.
    const following = plot.find(({ pid }) => pid === next) ?? (line ? undefined : plot[0])
    if (!following) {
      callBk(null)
      return
    }
    line = following
    if (line.type === LineType.preload) {
      preloadSectGrounds()
      advance(nextOf(line))
    } else if (line.type === LineType.sects) showSects(nextOf(line))
    else talk(pageOf(line, answered))
  }

  function answered(answer: TalkAnswer): void {
    if (!line) return
    // The sects could not be shown, and nobody gets past them without a choice.
    if (line.type === LineType.sects) showSects(nextOf(line))
    else if (answer !== null) choose(answer)
    else if (line.type !== LineType.choice) advance(nextOf(line))
  }

  function choose(answer: TalkAnswer): void {
    const chosen = Number(String(answer).slice(JUMP.length))
    if (chosen) callBk(chosen)
    advance(chosen)
  }

  /** The player looks at the sects, and the story goes on when he has chosen one. */
  function showSects(next: number): void {
    const goOn = inSession(() => advance(next))
    OpenModule.openGroup(0, 'GroupInfo', goOn).catch((error) => errorHandler(error))
  }

  advance(jumpTo)
}

const nextOf = ({ nextPid }: SpokenLine): number => Number(nextPid ?? 0)

function pageOf(line: SpokenLine, callBk: (answer: TalkAnswer) => void): TalkOptions {
  // Empty lists are given outright, because the panel keeps whatever a page leaves out from the
  // page before.
  return {
    info: speakerOf(line),
    isLeft: line.role !== Role.player,
    talk: line.text ?? '',
    greenBtns: [],
    redBtns: [],
    optionBtns: line.type === LineType.choice ? optionsOf(line) : [],
    isShowProperty: false,
    callBk,
  }
}

/**
 * A `nextPid` of '4|0' with an `option` of 'a|b' gives `jumpTo4` labelled a and `jumpTo0` labelled
 * b.
 */
function optionsOf({ nextPid, option }: SpokenLine): TalkOption[] {
  const labels = String(option ?? '').split('|')
  return String(nextPid)
    .split('|')
    .map((pid, at) => ({ type: `${JUMP}${pid}`, label: labels[at] ?? '' }))
}

function speakerOf({ role, npc, name, roleInfo }: SpokenLine): object | null {
  if (role === Role.player) {
    const { uId, uNa, skin, sex, group, pos, fashion } = getUserField()
    return { uId, uNa, skin, sex, group, pos, fashion }
  }
  if (role === Role.inhabitant && !npc) return roleInfo ?? null
  if (!role) return null
  const row = getConfig<{ name: string } | null>(role === Role.monster ? 'monster_json' : 'npc_json', npc)
  // Copied before `groupIcon` is added, so the table's own row stays unchanged. A missing row
  // gives null, which the panel shows as words without a speaker.
  return row && Object.assign({}, row, { groupIcon: tr(name ?? row.name) })
}
