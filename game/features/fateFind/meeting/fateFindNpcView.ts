/*
 * Stages the entrance of one person as a chain of timed steps. Touch is locked and the plate and
 * the hint are made transparent at the start; the figure appears after 160 ms, the light after 400
 * ms, and the end of the light fades the texts in. Only after that fade is touch given back, so
 * that a tap can close the view. Leaving the view at any moment gives the lock back too.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import { getConfig } from '../../../../framework/data/tables'
import { Movie } from '../../../../framework/movie/movie'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { playNpcVoice, playSound } from '../../../core/audio/sounds'
import { ItemQuality } from '../../../core/view/format'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { fillPartnerPlate, type PartnerPlate } from '../../../ui/people/partnerPlate'
import { lockTouch } from '../../../ui/views/touchLock'
import type { MovieView } from '../../../ui/widgets/movieView'

/** Light and sound by how rare somebody is; all others have the second. */
const effects = [ItemQuality.GRAY, ItemQuality.PURPLE, ItemQuality.GOLD, ItemQuality.ORANGE]
/**
 * The place in the list is the number of the effect: GRAY gives 0, GOLD gives 2, and a quality
 * that is not listed gives 1, the same as PURPLE.
 */
function effectOf(quality: number): number {
  const effect = effects.indexOf(quality)
  return effect < 0 ? 1 : effect
}

/** By then the light has gone, or it never came. */
const longest = 4000

/** Somebody joins the player: she steps out of the light, and stays until a tap. */
export class FateFindNpcView extends UIComponent {
  declare rect: DisplayObject
  declare mv_bg: MovieView
  declare mv_light: MovieView
  declare mv_bottom: MovieView
  declare g_role: Group
  declare role: CommonRoleComp
  declare plate: PartnerPlate
  declare lbl_tip: Label

  /**
   * Gives touch back; null while this view holds no lock.
   */
  private unlock: (() => void) | null = null
  private figure: MoviePlayer | null = null
  private isRevealed = false

  constructor(private readonly npcId: number) {
    super()
    this.name = 'FateFindNpcView'
    this.skinName = 'RelationshipFindDrawSkin'
  }

  override onReady(): void {
    const row = getConfig('npc_json', this.npcId)
    // Leaves before touch is locked or a movie is made, so onExit finds nothing to undo.
    if (!row) {
      UI.remove(this)
      return
    }
    const { quality = 0 } = row
    const effect = effectOf(quality)
    this.rect.touchEnabled = false
    this.tap(this, () => UI.remove(this))
    this.unlock = lockTouch()
    this.plate.alpha = this.lbl_tip.alpha = 0
    fillPartnerPlate(this.plate, row)
    this.role.setRoleData({ icon: row.icon })
    this.role.visible = false
    playSound(`relationshipfind_${effect}_mp3`)
    this.mv_bg.changeMv(`draw_effect_relationship_bg_${effect}_ske_json`, '1')
    const role = Movie.create('draw_effect_relationship_role_ske_json')
    this.figure = role
    role.atLast = true
    // The role is hung into a slot of the movie, which then carries it along; it stays hidden
    // until step.
    role.setSlots([{ name: '1', display: this.role }])
    this.g_role.addChild(role)
    void this.delayFun(() => this.step(role), 160)
    void this.delayFun(() => this.shine(effect), 400)
  }

  /** She comes forward. */
  private step(role: MoviePlayer): void {
    this.role.visible = true
    role.play('1', 1)
    playNpcVoice(this.npcId)
  }

  private shine(effect: number): void {
    this.mv_light.changeMv(`draw_effect_relationship_${effect}_ske_json`, '1', 1, () => this.reveal())
    // A second way to reveal, should the light never report its end. Without it the touch lock
    // would stay.
    void this.delayFun(() => this.reveal(), longest)
  }

  private reveal(): void {
    // The end of the light and the timer both arrive here. The first one wins, and a call after
    // the view has closed does nothing.
    if (this.isRevealed || !this.isEnter) return
    this.isRevealed = true
    tween(this.lbl_tip).to({ alpha: 1 }, 400)
    tween(this.plate)
      .to({ alpha: 1 }, 400)
      .call(() => this.release())
    this.mv_bg.playTime = 1
    this.mv_bottom.atLast = true
    this.mv_bottom.changeMv('draw_effect_relationship_bottom_ske_json', '1', 1)
  }

  /**
   * May be called twice, after the fade and again on exit: the first call clears the field, so the
   * lock is given back once.
   */
  private release(): void {
    this.unlock?.()
    this.unlock = null
  }

  override onExit(): void {
    this.release()
    // Takes the role out of the slot before the movie that carried it is disposed.
    this.figure?.setSlots([{ name: '1', display: null }])
    this.figure?.dispose()
    this.figure = null
  }
}
