/*
 * Lets fighters speak on the panel: shouts for blows, talk beside heads, and the rage of the boss.
 * Shouts and talk look up a head by id or uId among the player's own, the players and the
 * monsters; they do nothing if none fits or while the panel is out of sight. Rage adds a movie to
 * g_name that is kept on the panel and shown again.
 */
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import { UI } from '../../../framework/ui/ui'
import { getItemRow } from '../../core/items/itemTables'
import { randomItem } from '../../core/util/lists'
import { isVisibleOnStage } from '../../core/view/layout'
import { FightHeadBuffType, FightHeadType } from '../../shared/fight'
import { BossViolentTip } from '../../world/boxes/bossViolentTip'
import type { PlayedLog, Speech } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import type { FightPanel } from './fightPanel'

// Shouts

/** A great blow of the player's has a name. Between players, the last one has not. */
export function randomShout(panel: FightPanel, log: PlayedLog, cards: readonly number[]): void {
  if (log.fId !== panel._myId || !cards.length) return
  const { muiltHt: hits, ct, hp } = log
  // Of several hits only the first two decide whether the blow was critical; a single blow carries
  // its own ct.
  const isCritical = hits?.length ? hits[0]!.ct || hits[1]?.ct : ct
  // Between players the hp after the last hit decides: 40, then 0, is a kill and stays silent. An
  // unknown hp counts as 1, so it is no kill.
  const kills = panel.playerFightScene() && ((hits?.length ? hits.at(-1)!.hp : hp) ?? 1) <= 0
  const row = getItemRow(randomItem(cards))
  if (isCritical && row && !kills) panel.skillShout({ talk: row.name, id: log.fId })
}

export function skillShout(panel: FightPanel, { talk, id }: Speech): void {
  if (!isVisibleOnStage(panel) || typeof talk !== 'string') return
  if (id === panel._myId) {
    panel.my?.skillShout(talk)
    return
  }
  const head = [...panel.monsterList, ...panel.playerList].find((each) => each.id === id)
  head?.skillShout(talk, head.userType !== FightHeadType.Boss)
}

// Words

export function showTalk(
  panel: FightPanel,
  { talk, id, uId }: Speech,
  byUid: boolean,
  ms: number,
  side: string,
): void {
  if (!isVisibleOnStage(panel)) return
  const isSpeaker = (head: FightHeadBase | null | undefined) =>
    !!head &&
    (byUid ? head.uId === uId : head.id === id) &&
    head.userType !== FightHeadType.Biaoche &&
    !head.isHideFace
  const head = [panel.my, ...panel.playerList, ...panel.monsterList].find(isSpeaker)
  if (!head) return
  const isBoss = head.userType === FightHeadType.Boss
  // A side that was handed in wins, then the boss's 'bottom', then the place of the head.
  head.oneTalk(talk, side || (isBoss ? 'bottom' : sideAt(panel, head, head.x)), ms)
}

/** Towards the middle of the scene. */
function sideAt(panel: FightPanel, head: FightHeadBase, x: number): 'left' | 'right' {
  // With the second position at x 300, a head at 250 gets 'left' and one at 249 'right'.
  return x >= panel.getPos(2, head.getUserInfo).x - 50 ? 'left' : 'right'
}

export function talkDirChange(panel: FightPanel, head: FightHeadBase, { x }: { x: number }): void {
  if (head.userType !== FightHeadType.Boss) head.changeTalkDir(sideAt(panel, head, x))
}

// Rage

export const isViolent = (head: FightHeadBase): boolean => head.hasBuff(FightHeadBuffType.rage)

/** Fire rises behind the bar of the boss; announced, he shouts as well. */
export function setViolent(panel: FightPanel, announce: boolean): void {
  if (announce) announceRage(panel)
  if (!panel.g_name) return
  // Built once and kept; later calls just show the same movie again.
  panel._violentMv ??= addFire(panel.g_name)
  panel._violentMv.visible = true
}

function announceRage(panel: FightPanel): void {
  // Hung on the box's disposal, so the boss is looked up when the box goes; if he is gone by then,
  // nobody shouts.
  const shout = () => {
    panel.monsterList.find(({ userType }) => userType === FightHeadType.Boss)?.bossViolent()
  }
  UI.openBox(new BossViolentTip()).disposeArr.push({ dispose: shout })
}

function addFire(group: NonNullable<FightPanel['g_name']>) {
  const fire = Movie.create('bossfire_2_1_ske_json')
  Object.assign(fire, { x: 350, y: 40, atLast: true })
  // Registered before '1' plays, and for one time only, so that '2' follows the opening and its
  // own end starts nothing.
  fire.once(MovieEvent.COMPLETE, () => fire.play('2', 0))
  group.addChildAt(fire, 0)
  fire.play('1', 1)
  return fire
}
