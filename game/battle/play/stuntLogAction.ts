import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import { display } from '../../../framework/runtime/display'
import { put } from '../../../framework/runtime/events'
import { playSound } from '../../core/audio/sounds'
import { design } from '../../core/util/design'
import { getTopView } from '../../ui/views/topView'
import { DamageNumber } from '../effects/damageNumber'
import type { PlayedLog } from '../fighter'
import { GroupAttackLogAction } from './groupAttackLogAction'
import { type Stunt, type StuntName, stunts } from './stunts'

declare module '../../../framework/runtime/events' {
  interface BusEvents {
    /** A blow shakes the whole place. */
    shake_scene: true
    guide_effect_done: true
  }
}

const strikesAfter = 100

/** A blow in a picture that fills the screen: of stories, and of the great bosses. */
export class StuntLogAction extends GroupAttackLogAction {
  private readonly stunt: Stunt

  constructor(
    log: PlayedLog,
    stunt: StuntName,
    private readonly myAttack: boolean,
    private readonly frameRate = 30,
    private readonly position: { x: number; y: number } | null = null,
  ) {
    super(log)
    this.stunt = stunts[stunt]
  }

  override execute(_delay = 0): void {
    const [first, second] = this.stunt.sounds ?? []
    this.atk?.shootShake()
    playSound(first)
    if (!this.isSeen()) {
      this.realAtk()
      // Whoever waits for its end hears of it after he has begun to wait.
      this.later(() => put('guide_effect_done'), strikesAfter)
      return
    }
    this.play()
    this.later(() => {
      playSound(second)
      this.realAtk()
      put('shake_scene')
    }, strikesAfter)
  }

  /** The scene in which it happens has nothing above it. */
  private isSeen(): boolean {
    const top = getTopView()
    const heads = [this.atk, ...(this.log.logs ?? []).map(({ tId }) => this.find(tId))]
    return !!top && heads.some((head) => head?.isInside(top))
  }

  private play(): void {
    const { movie: name, animation = '1', rotation = 0 } = this.stunt
    const { stage, stageW, stageH } = display
    const movie = Movie.create(name)
    const raised = this.myAttack && stageH > design.height ? (stageH - design.height) / 2 : 0
    const { x, y } = this.position ?? { x: stageW / 2, y: stageH / 2 - raised }
    movie.touchEnabled = movie.touchChildren = false
    Object.assign(movie, { x, y, rotation, frameRate: this.frameRate })
    // They are painted as high as the design, and a higher screen would show where they end.
    if (stageH > design.height) movie.scaleY = (2 * Math.max(y, stageH - y)) / design.height
    stage.addChild(movie)
    movie.once(MovieEvent.COMPLETE, () => put('guide_effect_done'))
    movie.play(animation, 1)
  }

  override realAtk(): void {
    for (const log of this.log.logs ?? []) {
      const def = this.find(log.tId)
      if (def?.stage && log.ht)
        DamageNumber.show({ x: def.x, y: def.y, data: { ...log, ct: 1 }, myAtk: false }, def.parent)
      def?.hitShake()
      this.hurt(def, log)
    }
  }
}
