/*
 * Plays the openings in which a manual sends pictures from the attacker to the target. The timers
 * set in prepare all count from that one call, so launch delay and flight time together must match
 * the delay of shootEnd, except for the shot that passes through. shootEnd reports through
 * prepareDone first and disposes of what flew afterwards. Shots born inside a timer reach it
 * through a variable or list that the callbacks share.
 */
import { tween } from '../../../../engine/time/tween'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { put } from '../../../../framework/runtime/events'
import { secretSkillMovieName } from './manualNames'
import { SecretSkillHitEffect } from './secretSkillHitEffect'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The two fishes of a manual are let go: the ground under the fighter answers. */
    RouBaoDaGou_show: true
  }
}

/** Waits before the fighter, then goes through the target and beyond. */
export class SecretSkillPassShot extends SecretSkillHitEffect {
  override prepare(): void {
    this.show(150)
    const shot = this.addShot(this.from, this.turn())
    Object.assign(shot, { atLast: true, frameRate: 60 })
    shot.play('1', 1)
    this.after(200, () => this.delayShoot(shot))
    // The tween begun at 200 ms would last until 700, so the shot is removed 300 ms into it, while
    // still under way.
    this.after(500, () => this.shootEnd(shot))
  }

  delayShoot(shot: MoviePlayer): void {
    const { pos, pos1, pos2 } = this.params
    const beyond = 300
    const height = pos2.y - pos1.y
    // Keeps to the line of the blow while rising 300: with the target 100 to the right and 400
    // above, aside is -300 * 100 / -400 = 75. At equal height the shot goes straight up, which
    // avoids dividing by zero.
    const aside = height ? (-beyond * (pos2.x - pos1.x)) / height : 0
    Object.assign(shot, { atLast: false, frameRate: 24 })
    shot.play('2', 0)
    tween(shot).to({ x: pos.x + aside, y: pos.y - beyond }, 500)
    this.playShoot()
  }
}

/** Flies on while it strikes. */
export class SecretSkillSlowShot extends SecretSkillHitEffect {
  override prepare(): void {
    this.gather()
    let shot: MoviePlayer | undefined
    this.after(300, () => {
      shot = this.fly(this.from, this.aim, this.turn(this.params.offset), 500)
      this.playShoot()
    })
    // Launch at 300 plus 500 of flight. The callback reads shot only when it runs, after the
    // earlier timer has set it.
    this.after(800, () => this.shootEnd(shot))
  }

  protected gather(): void {
    this.show(100, 60)
  }
}

/** Gathers behind all fighters. */
export class SecretSkillStoryShot extends SecretSkillSlowShot {
  protected override gather(): void {
    const { storyNode, pos1 } = this.params
    // Without a storyNode only the gathering is left out; the inherited prepare still sends the
    // shot.
    if (!storyNode) return
    const { x, y } = storyNode.toLocal(pos1.x, pos1.y)
    const name = secretSkillMovieName('show', this.id)
    const show = this.addMovie(name, storyNode, { x, y: y + 100 }, { pooled: false })
    show.frameRate = 60
    show.play('1', 1)
  }
}

export class SecretSkillQuickShot extends SecretSkillHitEffect {
  override prepare(): void {
    this.show(100, 60)
    let shot: MoviePlayer | undefined
    this.after(300, () => {
      shot = this.fly(this.from, this.aim, this.turn(), 200)
      this.playShoot()
    })
    this.after(500, () => this.shootEnd(shot))
  }
}

/** Three one after the other, from both sides; the last one is the blow. */
export class SecretSkillVolley extends SecretSkillHitEffect {
  private readonly shots: MoviePlayer[] = []

  override prepare(): void {
    this.show(100, 60)
    // Launches at 300, 400 and 500 ms arrive at 500, 600 and 700. The first two burst on their
    // own; the third arrives just when shootEnd is due.
    for (const [at, aside] of [-50, 50, -50].entries())
      this.after(300 + 100 * at, () => this.shoot(aside, at < 2))
    this.after(700, () => this.shootEnd(...this.shots))
  }

  private shoot(aside: number, bursts: boolean): void {
    const { from, aim, params } = this
    const turn = this.turn(params.offset)
    const shot = this.fly({ x: from.x + aside, y: from.y }, { x: aim.x + aside, y: aim.y }, turn, 200)
    this.shots.push(shot)
    this.playShoot()
    if (bursts) this.after(200, () => this.burst(shot, aside, turn))
  }

  private burst(shot: MoviePlayer, aside: number, rotation: number): void {
    const { container, pos } = this.params
    const look = { rotation, scale: 1 / container.scaleX }
    const place = { x: pos.x + aside, y: pos.y }
    this.addMovie(secretSkillMovieName('hit', this.id), container, place, look).play('1', 1)
    shot.dispose()
  }
}

/** Two that meet in the target. */
export class SecretSkillTwinShot extends SecretSkillHitEffect {
  override prepare(): void {
    put('RouBaoDaGou_show')
    const shots: MoviePlayer[] = []
    this.after(300, () => {
      shots.push(this.shootFrom(-200), this.shootFrom(200))
      this.playShoot()
    })
    this.after(800, () => this.shootEnd(...shots))
  }

  private shootFrom(aside: number): MoviePlayer {
    const { container, pos1, offset } = this.params
    const from = container.toLocal(pos1.x + aside, pos1.y)
    // Subtracting aside measures the angle from the shifted start. With the target 400 straight
    // above, no offset and aside -200, it is atan2(-400, 200) + 90, a lean of about 27 degrees to
    // the right.
    return this.fly(from, this.aim, this.turn({ x: offset.x - aside, y: offset.y }), 500)
  }
}
