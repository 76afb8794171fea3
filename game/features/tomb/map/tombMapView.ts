/*
 * Draws the open finds as points and moves the player's marker between them. `placePoints` brings
 * the points in line with the events whenever these change, and `moveTo` looks a find up among
 * those points, so a find has to be placed before the marker can go to it. Each change of the
 * marker's place goes to the `moved` callback, through which the owner scrolls.
 */
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { cache } from '../../../../framework/data/cache'
import { Component } from '../../../../framework/ui/component'
import { getUserField } from '../../../core/player/userField'
import { setHeadView } from '../../../core/view/heads'
import { clipMarker, type Marker } from '../../../home/worldMap/marker'
import { TOMB_COLUMNS, TOMB_ROWS, type TombEvent, TombFind, TombStatus, tombCell } from '../../../shared/tomb'
import { EVENTS, TombData } from '../data/tombData'

declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    /** The player's marker stands elsewhere now. */
    tomb_map_move: true
  }
}

/** Units that the marker goes in a second, and how far above a find it stands. */
const SPEED = 750
const ABOVE = 130

/** The tomb with all that waits in it, and the player's head where he has searched last. */
export class TombMapView extends Component {
  declare grp_area: Group
  declare grp_points: Group
  declare cop_sign: Marker

  /**
   * By event id, kept in step with the children of `grp_points`.
   */
  private readonly points = new Map<number, TombMapPoint>()
  /** What the player has found last. */
  private own: number | undefined

  constructor(private readonly moved: (marker: Marker) => void) {
    super()
    this.skinName = 'TombMapSkin'
  }

  override onReady(): void {
    clipMarker(this.cop_sign)
    setHeadView(this.cop_sign, getUserField())
    cache.onChange(EVENTS, this.placePoints, this, this.disposeArr)
    cache.onCache(EVENTS, this.placePoints, this, this.disposeArr)
    this.on('tomb_after_search', this.placePoints, this)
    this.placePoints()
    // After `placePoints`, which sets `own` and the points. Without a find of his own the marker
    // stays where the skin has it, and only the callback runs.
    void this.moveTo(this.own, false)
  }

  override onExit(): void {
    removeTweens(this.cop_sign)
    super.onExit()
  }

  placePoints(): void {
    const { events } = TombData.i
    const uId = getUserField('uId')
    // Takes the player's first entry in the list and keeps it; later finds do not change it.
    this.own ??= events.find(({ user_id }) => user_id === uId)?.id
    const open = new Map(
      events.filter(({ status }) => status === TombStatus.open).map((event) => [event.id, event]),
    )
    // Points whose find is no longer open go, and those already standing are left as they are.
    // With find 1 finished and find 2 open, 1 is removed and 2 is not built again.
    for (const [id, point] of this.points) {
      if (open.has(id)) continue
      this.grp_points.removeChild(point)
      this.points.delete(id)
    }
    for (const [id, event] of open) {
      if (this.points.has(id)) continue
      const point = new TombMapPoint(event)
      Object.assign(point, this.placeOf(event))
      this.points.set(id, this.grp_points.addChild(point))
    }
  }

  private placeOf({ pos }: TombEvent): { x: number; y: number } {
    const { x, y, width, height } = this.grp_area
    const [column, row] = tombCell(pos)
    // Scales the cell to the area: a column at half of `TOMB_COLUMNS` lies in the middle of its
    // width.
    return { x: x + (column * width) / TOMB_COLUMNS, y: y + (row * height) / TOMB_ROWS }
  }

  /** Settles when the marker has arrived, and at once where there is no point to go to. */
  moveTo(id: number | undefined, isAnimated = true): Promise<void> {
    const { cop_sign: marker } = this
    const tell = () => this.moved(marker)
    const point = id === undefined ? undefined : this.points.get(id)
    if (!point) {
      if (id === undefined) tell()
      return Promise.resolve()
    }
    const to = { x: point.x, y: point.y - ABOVE }
    // Two tweens at once would pull the marker to different places.
    removeTweens(marker)
    if (!isAnimated) {
      Object.assign(marker, to)
      tell()
      return Promise.resolve()
    }
    // Time follows distance, so the speed is the same on each way: 900 across and 1200 down are
    // 1500 units, which take 2000 ms.
    const distance = Math.hypot(to.x - marker.x, to.y - marker.y)
    return new Promise((arrived) => {
      tween(marker, { onChange: tell })
        .to(to, (1000 * distance) / SPEED)
        .call(() => arrived())
    })
  }
}

class TombMapPoint extends Component {
  declare img_icon: Image

  /**
   * Points take no touches, so they do not get in the way of dragging the map.
   */
  constructor(private readonly event: TombEvent) {
    super()
    this.touchEnabled = this.touchChildren = false
    this.skinName = 'ViewPointTombMapSkin'
    Object.assign(this, { anchorOffsetX: 48, anchorOffsetY: 47 })
  }

  override onReady(): void {
    this.img_icon.source = `icon_tomb_point_${this.event.type === TombFind.boss ? 1 : 2}_png`
  }
}
