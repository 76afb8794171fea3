/*
 * Introduces a partner as a short film: two close looks at her figure, then the whole of it, then
 * her plate, her words and the button to close. onReady hides what comes later and starts two
 * tween chains, look for the camera and coverCuts for the covers. They send each other no signal
 * and keep together only through the durations they share. look leads to meet, which reveals the
 * rest; onExit stops the tweens and disposes the movies that add has gathered.
 */
import type { DisplayObject } from '../../../../engine/display/displayObject'
import { Ease } from '../../../../engine/time/ease'
import { removeTweens, tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import { getConfig } from '../../../../framework/data/tables'
import { Movie } from '../../../../framework/movie/movie'
import type { MoviePlayer } from '../../../../framework/movie/moviePlayer'
import { put } from '../../../../framework/runtime/events'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Button } from '../../../../framework/ui/widgets/button'
import type { Label } from '../../../../framework/ui/widgets/labels'
import { playNpcVoice } from '../../../core/audio/sounds'
import { funOpen } from '../../../core/gates/funOpen'
import { setShownInLayout } from '../../../core/view/layout'
import type { OutingStory, PartnerInviteRow } from '../../../shared/growth/rows/partner'
import { fillPartnerPlate, type PartnerPlate } from '../../../ui/people/partnerPlate'
import { FullViewBehavior } from '../../../ui/views/fullViewBehavior'

/**
 * Merges this event into the bus's own interface, so that the put in meet is accepted by the type
 * check.
 */
declare module '../../../../framework/runtime/events' {
  interface BusEvents {
    guide_hyyy_mv_done: true
  }
}

/** Both looks at her last so long; the picture changes in the dark between them. */
const [first, second] = [2000, 1500]
/**
 * How far the camera moves during each look, first with growing and then with falling
 * verticalCenter: by default from 300 to 500, then from -50 to -250.
 */
const way = 200
const dark = 300
const maskRate = 48

/** The partner as the player will remember her: two looks from near, then all of her, and what she says. */
export class PartnerInviteShowView extends UIComponent {
  declare rect: DisplayObject
  declare g_role: Group
  declare g_figure: Group
  declare plate: PartnerPlate
  declare img_tip: Image
  declare g_talk: Group
  declare lbl_talk: Label
  declare btn_close: Button
  declare g_mask: Group
  declare img_white: Image

  private readonly movies: MoviePlayer[] = []

  constructor(
    private readonly npc: number,
    private readonly story: OutingStory | null = getConfig('npc_partner_invite_json', npc),
  ) {
    super()
    this.name = 'PartnerInviteShowView'
    this.skinName = 'PartnerInviteShowSkin'
    this.addBehavior(new FullViewBehavior('box'))
  }

  override onReady(): void {
    // A row in 'npc_json' is required. The one in the invite table may be missing, and the default
    // places in look then hold.
    const row = getConfig('npc_json', this.npc)!
    const invite = getConfig('npc_partner_invite_json', this.npc)
    const form = funOpen.isOpen1('partnerRes') ? 'seminude_' : 'full_'
    this.rect.touchEnabled = false
    setShownInLayout(this.btn_close, false)
    this.plate.alpha = this.img_tip.alpha = 0
    this.g_talk.scaleX = this.g_talk.scaleY = 0
    this.lbl_talk.text = this.story?.lines ?? ''
    fillPartnerPlate(this.plate, row)
    this.tap(this.btn_close, () => UI.remove(this))
    this.add(`npc_${form}${row.icon}_ske_json`, this.g_figure).play('1', 0)
    const mask = this.add('mask_partner_show_ske_json', this.g_mask)
    mask.frameRate = maskRate
    mask.atLast = true
    this.look(mask, invite ?? {}, row.icon)
    this.coverCuts()
  }

  override onExit(): void {
    // Every target tweened in this class is named here; a tween on another part has to be added,
    // or it would run on after the exit.
    for (const part of [this.g_role, this.img_white, this.plate, this.img_tip, this.g_talk])
      removeTweens(part)
    // splice(0) empties the list as it hands the movies over, so none is disposed twice.
    for (const movie of this.movies.splice(0)) movie.dispose()
  }

  private add(name: string, parent: Group): MoviePlayer {
    const movie = Movie.create(name, false)
    this.movies.push(movie)
    parent.addChild(movie)
    return movie
  }

  private look(
    mask: MoviePlayer,
    { startV1 = 300, startH1 = 0, startV2 = -50, startH2 = 0 }: Partial<PartnerInviteRow>,
    icon: number,
  ): void {
    const { g_role: camera } = this
    camera.scaleX = camera.scaleY = 2.5
    mask.play('1', 1)
    // The camera jumps at 2000 ms and again at 2000 + 1500 = 3500 ms, the moments when the cover
    // is opaque. A step added before either jump would move it out of the dark.
    tween(camera)
      .set({ verticalCenter: startV1, horizontalCenter: startH1 })
      .to({ verticalCenter: startV1 + way }, first)
      .call(() => mask.play('1', 1))
      .set({ verticalCenter: startV2, horizontalCenter: startH2 })
      .to({ verticalCenter: startV2 - way }, second)
      .set({ verticalCenter: 0, horizontalCenter: 0, scaleX: 1, scaleY: 1 })
      .to({ scaleX: 0.9, scaleY: 0.9 }, 160)
      .to({ scaleX: 0.95, scaleY: 0.95 }, 80)
      .call(() => this.meet(icon))
      .to({ scaleX: 1, scaleY: 1 }, 3000, Ease.cubicOut)
  }

  /** Both cuts happen while nothing can be seen: one clock moves the camera and the covers. */
  private coverCuts(): void {
    const { img_white: cover, g_mask: mask } = this
    cover.alpha = 0
    // The cover is opaque at 1700 + 300 = 2000 ms and gone at 2300, where its picture can change
    // unseen. After 1500 - 600 = 900 ms more it closes again and is opaque at 3500, when the mask
    // is taken away. For this, second must be at least twice dark.
    tween(cover)
      .wait(first - dark)
      .to({ alpha: 1 }, dark)
      .to({ alpha: 0 }, dark)
      .call(() => {
        cover.source = 'rect_white_png'
      })
      .wait(second - 2 * dark)
      .to({ alpha: 1 }, dark)
      .call(() => {
        mask.visible = false
      })
      .to({ alpha: 0 }, dark)
  }

  /**
   * Comes at 3500 + 160 + 80 = 3740 ms, while the camera still has 3000 ms of slow growth ahead,
   * so the player can already leave during that motion.
   */
  private meet(icon: number): void {
    setShownInLayout(this.btn_close, true)
    this.rect.touchEnabled = true
    put('guide_hyyy_mv_done')
    playNpcVoice(`seminude_${icon}`)
    for (const part of [this.plate, this.img_tip]) tween(part).to({ alpha: 1 }, 2000)
    tween(this.g_talk).to({ scaleX: 1, scaleY: 1 }, 500, Ease.backOut)
  }
}
