/*
 * Covers the visible stretch of the hall's floor with as few images as possible. On each `show`
 * the group moves against the scroll offset, tiles out of sight go to a pool, and `lay` takes from
 * that pool before it makes a new image.
 */
import type { Group } from '../../../../engine/ui/group'
import { Image } from '../../../../engine/ui/image'
import { HEAD_END, TILE, tilesIn } from './floorTiles'

/** What lies under the tables, and moves with them; only what is in sight is there. */
export class HallGround {
  private readonly tiles = new Map<number, Image>()
  private readonly spare: Image[] = []

  constructor(
    private readonly ground: Group,
    private readonly head: Image,
  ) {}

  show(top: number, height: number): void {
    this.ground.y = -top
    this.head.visible = top < HEAD_END
    const wanted = tilesIn(top, height)
    // Tiles are given up before new ones are laid, so those can be reused at once.
    for (const [at, tile] of this.tiles)
      if (!wanted.includes(at)) {
        this.ground.removeChild(tile)
        this.tiles.delete(at)
        this.spare.push(tile)
      }
    for (const at of wanted) if (!this.tiles.has(at)) this.lay(at)
  }

  private lay(at: number): void {
    const tile = this.spare.pop() ?? Object.assign(new Image(), { source: 'bg_banquet_bottom_1_jpg' })
    tile.y = HEAD_END + TILE * at
    this.tiles.set(at, this.ground.addChild(tile))
  }
}
