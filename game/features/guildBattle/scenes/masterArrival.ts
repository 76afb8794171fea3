/*
 * Plays a movie in the middle of the stage with a monster's figure hung into one of its slots. The
 * player field is both the running movie and the sign that no second one may start; it is cleared
 * when the movie ends or the owner disposes of it.
 */
import { getConfig } from '../../../../framework/data/tables'
import { Movie } from '../../../../framework/movie/movie'
import { MovieEvent } from '../../../../framework/movie/movieEvent'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { display } from '../../../../framework/runtime/display'
import { CommonRoleComp } from '../../../ui/people/commonRoleComp'

const movie = 'crossGuildbat_ske_json'
const slot = 'bone1'

/** A master comes before everybody's eyes; one at a time. */
export class MasterArrival {
  private player: MoviePlayer | null = null

  show(monster: number | undefined): void {
    const row = monster && getConfig('monster_json', monster)
    // Nothing happens for a missing id, an id of 0 or a monster without a row, nor while a movie
    // is still running: a second arrival is dropped, not queued.
    if (!row || this.player) return
    const role = new CommonRoleComp()
    role.skinName = 'CommonRoleSkin'
    role.setRoleData({ icon: row.icon })
    // Moves the anchor to the figure's middle, so that it sits centred on the slot.
    Object.assign(role, { anchorOffsetX: role.width / 2, anchorOffsetY: role.height / 2 })
    const player = Movie.create(movie, false)
    this.player = player
    player.setSlots([{ name: slot, display: role }])
    Object.assign(player, { x: display.stageW / 2, y: display.stageH / 2 })
    player.event(MovieEvent.COMPLETE, () => this.dispose())
    display.stage.addChild(player)
    player.play('1', 1)
  }

  dispose(): void {
    const { player } = this
    // Cleared first, so that a further call does nothing, as when the movie has ended and the
    // scene is left afterwards.
    this.player = null
    player?.setSlots([{ name: slot, display: null }])
    player?.dispose()
  }
}
