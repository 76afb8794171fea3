import type { Group } from '../../../engine/ui/group'
import type { Image } from '../../../engine/ui/image'
import { getConfig } from '../../../framework/data/tables'
import { setTimeout } from '../../../framework/runtime/timers'
import { UI } from '../../../framework/ui/ui'
import { UIComponent } from '../../../framework/ui/uiComponent'
import { playSound } from '../../core/audio/sounds'
import { getUserField } from '../../core/player/userField'
import { ARM_PROP_ID, type ArmView, showArmView } from '../items/armView'
import { UIOpen } from '../views/uiOpen'
import { playMovie } from '../widgets/playMovie'

/** Milliseconds of the weapon's check, however long its movies are. */
const checkMs = 1800
/** Drawn smaller than the others. */
const arrows = 'mission_map_4_2_ske_json'

/** A moment of a map that is seen once: a sword is drawn, a weapon tried. It closes by itself. */
export class MissionAniView extends UIComponent {
  declare mv: Group
  declare img_yanbing: Image
  declare img_yanbing_2: Image
  declare comp_shenbing: ArmView

  constructor() {
    super()
    this.skinName = 'ViewMissionAniSkin'
  }

  static play(movie: string, below?: string, picture?: number): MissionAniView {
    return UIOpen.openBox(new MissionAniView(), movie, below, picture)
  }

  /** The player's weapon is tried; what comes of it is for the caller to tell. */
  static showYanbing(): MissionAniView {
    const grade = getConfig<{ ani2?: number } | null>(
      'shenbing_json',
      `${ARM_PROP_ID}.quality.${getUserField('arm')}`,
    )
    const form = grade?.ani2 ?? 1
    playSound('yanbing_mp3')
    return MissionAniView.play(`mission_map_3_${form}_ske_json`, 'mission_map_3_6_ske_json', form)
  }

  override onReady(movie?: string, below?: string, picture?: number): void {
    const close = () => void UI.remove(this)
    if (below) {
      this.add(below)
      this.img_yanbing.source = 'bg_mission_401_1_png'
      this.img_yanbing_2.source = `img_mission_401_${picture}_png`
      const weapon = showArmView(this.comp_shenbing)
      if (weapon) this.disposeArr.push(weapon)
      setTimeout(close, null, checkMs, this.disposeArr)
    }
    if (movie) this.add(movie, below ? null : close)
    if (movie === arrows) {
      this.mv.scaleX = this.mv.scaleY = 2
      this.mv.verticalCenter = 200
    }
  }

  private add(movie: string, completeFunc: (() => void) | null = null): void {
    playMovie({ movie, parent: this.mv, pool: false, atLast: true, completeFunc, context: this })
  }
}
