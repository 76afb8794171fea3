import type { DisplayContainer } from '../../../../engine/display/displayContainer'
import type { RenderTexture } from '../../../../engine/display/texture'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import { Bitmap } from '../../../../engine/ui/image'
import { Movie } from '../../../../framework/movie/movie'
import type { FightHeadBase } from '../../../battle/heads/fightHeadBase'
import { MoveItem } from '../../../ui/layers/moveItem'
import { type FightScene, snapshotHeadLayers } from '../../../ui/widgets/headLayers'
import { Phase, SLIDE } from './phases'

const movie = 'visitcapital_1_1_ske_json'
/** Beyond the screen's edge. */
const FAR = 1000
/** What the riders take up, as heads count. */
const [WIDE, HIGH] = [700, 400]

interface Yard extends FightScene {
  grp_1: Group
  moveContainer?: Group
  layer_afterHeads?: DisplayContainer
}

/** The cart before the fighters' eyes. While it moves, a picture stands for those who sit in it. */
export class CarriageShow {
  private readonly player = Movie.create(movie, false)
  private picture: { image: Bitmap; texture: RenderTexture } | null = null

  constructor(private readonly yard: Yard) {
    const { moveContainer: ground, layer_afterHeads: heads } = yard
    if (ground) ground.addChildAt(this.player, heads ? ground.getChildIndex(heads) : 0)
    this.player.gotoAndStop('2', 0)
  }

  /** Where it stands; whoever sits in it sees it from the other side. */
  place({ x, y }: { x: number; y: number }, isInside: boolean): void {
    this.player.y = y
    this.player.scaleX = isInside ? -1 : 1
    if (!this.picture) this.player.x = x
  }

  /** `corner` is the upper left one of the seats, as heads count. */
  show(phase: Phase, at: number, corner: { x: number; y: number }, riders: readonly FightHeadBase[]): void {
    this.settle()
    this.player.visible = phase !== Phase.away
    for (const rider of riders) rider.visible = phase === Phase.standing
    this.player.x = at
    if (phase === Phase.arriving) this.slide(at - FAR, corner, riders)
    else if (phase === Phase.leaving) this.slide(at, corner, riders)
  }

  private slide(from: number, corner: { x: number; y: number }, riders: readonly FightHeadBase[]): void {
    const { grp_1 } = this.yard
    for (const rider of riders) rider.visible = true
    // Their parts lie in layers, which follow only before the next frame.
    MoveItem.settle()
    const texture = snapshotHeadLayers(this.yard, corner, WIDE, HIGH, 0, 0)
    for (const rider of riders) rider.visible = false
    const image = new Bitmap(texture)
    this.picture = { image, texture }
    grp_1.addChild(image)
    const shift = (from - this.player.x) / grp_1.scaleX
    Object.assign(image, { x: corner.x + shift, y: corner.y })
    this.player.x = from
    this.player.play('1', 0)
    const ms = SLIDE * 1000
    tween(this.player).to({ x: from + FAR }, ms)
    tween(image)
      .to({ x: image.x + FAR / grp_1.scaleX }, ms)
      .call(() => this.settle())
  }

  /** Ends what moves. */
  settle(): void {
    removeTweens(this.player)
    this.player.gotoAndStop('2', 0)
    const { picture } = this
    this.picture = null
    if (!picture) return
    removeTweens(picture.image)
    picture.image.parent?.removeChild(picture.image)
    picture.texture.dispose()
  }

  dispose(): void {
    this.settle()
    this.player.dispose()
  }
}
