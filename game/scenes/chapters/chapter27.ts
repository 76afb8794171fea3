/*
 * Plays the rescue of a prisoner who is bound with a movie laid over his head. When the server
 * reports that he leaves, the panel does not drop him but marks him as freed and ticks; the next
 * look that finds his friend starts a timed scene. While its timers are pending, ordinary ticks
 * are refused, so nothing moves the two heads. The end of the scene clears this state and ticks
 * once more, and setup and exit clear it in the same way.
 */
import { removeTweens, tween } from '../../../engine/time/tween'
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../framework/movie/moviePlayer'
import { type Disposable, dispose } from '../../../framework/runtime/disposable'
import { setTimeout } from '../../../framework/runtime/timers'
import { FightHeadBase } from '../../battle/heads/fightHeadBase'
import { isOver } from '../../core/time/gameDay'
import type { FighterId, FightRolePush } from '../../shared/fight'
import { ChapterPanel } from './chapterPanel'

const captive = 290
const rescuer = 289

/** A prisoner at the bottom of a well, and the friend who breaks him out. */
export class ChapterPanel27 extends ChapterPanel {
  /** Stays on the screen until his friend has fetched him. */
  private prisoner: FightHeadBase | null = null
  private bonds: MoviePlayer | null = null
  /** The server has let him go already. */
  private isFreed = false
  /** Of the rescue under way; nobody is laid out meanwhile. */
  private rescue: Disposable[] = []

  override initView(first = true): void {
    this.endRescue()
    super.initView(first)
  }

  override onTick(force = false): boolean {
    // A pending rescue answers false without reaching the base, so a running scene is not laid out
    // again.
    return !this.rescue.length && super.onTick(force)
  }

  override look(): void {
    if (!this.isIn) return
    // Once he is freed the remembered head is kept, as the list may no longer hold him.
    if (!this.isFreed) this.prisoner = this.head(captive) ?? null
    const { prisoner } = this
    const friend = this.head(rescuer)
    if (!prisoner) return
    if (this.isFreed) {
      if (friend) this.playRescure(prisoner, friend)
      return
    }
    const { nextTime = 0 } = prisoner.getUserInfo ?? {}
    // A nextTime that is set and not yet over means he is down; zero means there is nothing to
    // wait for.
    const hasFallen = !!nextTime && !isOver(nextTime)
    if (!hasFallen) this.bind(prisoner)
    // They would lie over the seal of the fallen.
    if (this.bonds) this.bonds.visible = !hasFallen
    prisoner.visible = !friend || !nextTime
  }

  private bind(head: FightHeadBase): void {
    if (this.bonds) return
    const bonds = Movie.create('mission_map_4_1_ske_json')
    Object.assign(bonds, { x: 138, y: 165, scaleX: 0.85, scaleY: 0.85 })
    bonds.touchEnabled = bonds.touchChildren = false
    head.addChild(bonds)
    bonds.gotoAndStop('1', 1)
    const lent = head.lendMovie(bonds, 1000, true)
    this.bonds = bonds
    const release = () => {
      // The head may run its disposers after these bonds have been let go or replaced; the
      // comparison keeps an old release from touching newer bonds.
      if (this.bonds !== bonds) return
      this.bonds = null
      lent?.dispose()
      bonds.dispose()
    }
    head.resetDisposeArr.push({ dispose: release })
  }

  /** These two are still to be seen when the list no longer has them. */
  override onTick_recycleMPHeads(heads: FightHeadBase[]): void {
    // Both heads are hidden from the recycler only after he is freed; before that they are treated
    // like others.
    const isPlaying = ({ cId }: FightHeadBase) => this.isFreed && (cId === captive || cId === rescuer)
    super.onTick_recycleMPHeads(heads.filter((head) => !isPlaying(head)))
  }

  override roleLeave(push: FightRolePush): void {
    const { prisoner } = this
    if (!this.isIn || !prisoner || prisoner.id !== push.role.id) {
      super.roleLeave(push)
      return
    }
    // Nobody may go on aiming at someone who is gone, so his id is cleared from players, monsters
    // and the player's own choice.
    for (const other of [...this._data.ps, ...this._data.ms])
      if (other.target === prisoner.id) other.target = 0
    if (this._myTarget === prisoner.id) this.setMyTarget(0)
    // Must be set before the tick, because look starts the scene only for a freed prisoner.
    this.isFreed = true
    this.onTick()
  }

  private playRescure(prisoner: FightHeadBase, friend: FightHeadBase): void {
    const { x } = friend
    // Where he is pushed to his words would hang beyond the edge.
    prisoner.hideTalk()
    friend.x = -400
    const { rescue } = this
    // Each timer is handed the rescue list, the same one that blocks ticks and is disposed of at
    // the end. The friend slides in until 200 ms, the prisoner is pushed at 200, the bonds break
    // at 250, he fades at 2000 and all is over at 2300.
    const later = (ms: number, act: () => void) => void setTimeout(act, null, ms, rescue)
    tween(friend).to({ x }, 200)
    later(200, () => tween(prisoner).to({ x: 300 }, 50))
    later(250, () => {
      const { bonds } = this
      bonds?.once(MovieEvent.COMPLETE, () => bonds === this.bonds && (bonds.visible = false))
      bonds?.play('1', 1)
    })
    later(2000, () => prisoner.dieEffect(null, 0, 'leave'))
    later(2300, () => this.onGuDongEscape())
  }

  onGuDongEscape(): void {
    // The list has to be emptied first, or the tick below would be refused.
    this.endRescue()
    this.onTick()
  }

  private endRescue(): void {
    const { prisoner, isFreed } = this
    this.rescue = dispose(this.rescue)
    this.isFreed = false
    this.prisoner = null
    // A prisoner who was not freed is merely forgotten here; only a freed one, kept back from the
    // recycler, has to be recycled and taken off the screen by hand.
    if (!prisoner || !isFreed) return
    removeTweens(prisoner)
    FightHeadBase.recycle(prisoner)
    prisoner.parent?.removeChild(prisoner)
  }

  override canSelect(id: FighterId): boolean {
    // As soon as the friend is there the prisoner can no longer be chosen.
    const isLeaving = id === this.prisoner?.id && !!this.head(rescuer)
    return !isLeaving && super.canSelect(id)
  }

  override onExit(): void {
    this.endRescue()
    super.onExit()
  }
}
