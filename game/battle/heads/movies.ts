import { Ease } from '../../../engine/time/ease'
import { tween } from '../../../engine/time/tween'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { playSound } from '../../core/audio/sounds'
import { FightHeadType as Kind } from '../../shared/fight'
import { popInThenHide } from '../../ui/widgets/tweenEffects'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from './fightHeadBase'
import { HeadMovie, playOn } from './headMovie'

export interface NamedMovie {
  name: string
  times: number
  y: number
  pooled: boolean
  /** "common", "miji" for the shield of a manual, else one of an ultimate, which has its place by the sect. */
  kind: string
  /** For heads whose parts lie in the scene's layers. */
  sort: number
  intoLayer: boolean
  inFront: boolean
}

/** Where the ultimate shields of the six sects stand, on the own head and on others. */
const shieldY = { own: [100, 150, 300, 80, 300, 250], other: [120, 150, 200, 120, 200, 180] }

const great: readonly (Kind | 0)[] = [Kind.Boss, Kind.Copy, Kind.GroupDefMonster_Npc]

/** Stands larger than others, and so does what plays on it. */
export const isGreat = (head: FightHeadBase): boolean => great.includes(head.userType)

const slotOf = (name: string) => `movie ${name}`

export function addMovie(head: FightHeadBase, movie: NamedMovie): MoviePlayer | null {
  const { name, times, pooled, kind, inFront } = movie
  const running = head.life.held.get(slotOf(name))
  if (running instanceof HeadMovie) {
    if (times === 1 && kind === 'common') running.player.play('1', 1)
    return null
  }
  // The buttons of the player's skills stay on top.
  const { btn_juexue_def: button } = head
  const place = !inFront
    ? { index: 0 }
    : button?.parent
      ? { container: button.parent, index: button.parent.getChildIndex(button) }
      : {}
  const start = {
    name,
    times,
    pooled,
    goesOn: times === 1 && kind !== 'common',
    ...sizeOf(head, movie),
    ...place,
  }
  const added = playOn(head, slotOf(name), start)
  if (movie.intoLayer) added.lent = head.lendMovie(added.player, movie.sort, inFront)
  return added.player
}

function sizeOf(head: FightHeadBase, { kind, y }: NamedMovie): { scale: number; y: number } {
  const scale = head.talkScale
  if (kind === 'common') return { scale: isGreat(head) ? scale * 1.6 : scale, y }
  if (kind === 'miji') return { scale, y }
  const bySect = shieldY[head.isMe ? 'own' : 'other'][head.group - 1] ?? y
  return { scale: head.isMe ? scale : 0.4, y: bySect }
}

export function removeMovie(head: FightHeadBase, name: string): void {
  head.life.held.end(slotOf(name))
}

/** The movie of the formation that the fighter's guild stands in. */
export function addGuildMv(head: FightHeadBase, icon: string | number): void {
  const { grp_zhenfa_ani: place } = head.cmp_playerhead
  const at = place ? { container: place, x: 0, y: 0 } : { y: 155 }
  if (place) place.visible = true
  head.life.held.follow(
    'formation',
    icon,
    () => new HeadMovie(head, { name: `jinlan_way_id_${icon}`, times: 0, ...at }),
  )
}

export function removeGuildMv(head: FightHeadBase): void {
  head.life.held.end('formation')
  const { grp_zhenfa_ani: place } = head.cmp_playerhead
  if (place) place.visible = false
}

/** Flames of rage. */
export function violentMv(head: FightHeadBase): void {
  head.life.held.follow(
    'rage',
    true,
    () => new HeadMovie(head, { name: 'bossfire_1', y: 110, goesOn: true, index: 0 }),
  )
}

export function removeViolent(head: FightHeadBase): void {
  head.life.held.end('rage')
}

export function bossViolent({ img_dfkb_shout: picture }: FightHeadBase): void {
  if (!picture) return
  picture.source = 'box_dfkb_shout_png'
  popInThenHide(picture, 1, 3000)
}

export function eliteBossMv(head: FightHeadBase, update: Partial<Fighter>): void {
  const { held } = head.life
  if (held.has('elite')) return
  held.set('elite', new HeadMovie(head, { name: 'raremonster_1', x: 40, y: 237, times: 0 }))
  head.setUserInfo(update)
}

export function removeEliteBossMv(head: FightHeadBase, update: Partial<Fighter>): void {
  const { held } = head.life
  if (!held.has('elite')) return
  held.end('elite')
  head.setUserInfo(update)
}

/** A jolt of the head; one of a kind at a time. */
export function shake({ grp_head: group, bust, life: { held } }: FightHeadBase, kind: string): void {
  const slot = `shake ${kind}`
  if (held.has(slot)) return
  const rest = 136
  const onChange = () => void (bust && Object.assign(bust, { x: group.x - rest }))
  const jolt = tween(group, { onChange })
  for (const x of [116, 156, rest]) jolt.to({ x, y: 167 }, 20, Ease.elasticOut)
  jolt.call(() => held.end(slot))
  held.set(slot, { dispose: () => jolt.stop() })
}

/** The breath of a blow. */
export function shootShake(head: FightHeadBase): void {
  const { userType, getUserInfo: record } = head
  if (userType !== Kind.Player && userType !== Kind.Copy) return
  const voice = record?.sex === 2 ? 'female' : 'male'
  head.playEffect(`${voice}_atk_${Math.ceil(Math.random() * 3) || 1}_mp3`)
}

/** Half of the blows are silent, or a scene of many would never be. */
export function playEffect(sound: string): void {
  if (Math.random() > 0.5) playSound(sound)
}
