/*
 * Binds the controls of a settings page to the audio player, the stored game values, the locale
 * and the Cantonese setting. A control first gets its present state and is then listened to, with
 * the listeners collected in disposeArr. Changes go straight to their store, except the language,
 * which passes through a confirmation and falls back to the current locale when that is not given.
 * Two groups of controls show up only on platforms that offer the choice.
 */
import { Event } from '../../../../engine/events/event'
import type { HSlider } from '../../../../engine/ui/controls'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { audio } from '../../../../framework/audio/audio'
import type { AudioType } from '../../../../framework/audio/audioPlayer'
import { getLocaleType, setLocale } from '../../../../framework/data/locale'
import { getOption } from '../../../../framework/runtime/options'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { ToggleButton } from '../../../../framework/ui/widgets/toggles'
import { isCantonese, setCantonese } from '../../../boot/platforms/cantonese'
import { getPlatComp, getPlatConstant, ispf } from '../../../boot/platforms/registry'
import { setGameSetValue } from '../../../core/player/gameSet'
import { isInviteRefused, isInviteRefusedToday } from '../../../core/player/guides'
import { screens } from '../../../core/session/screens'
import { addDisposableListener } from '../../../core/util/disposables'
import { callLaterTwice } from '../../../core/view/delays'
import { setShownInLayout } from '../../../core/view/layout'

/** Where a bar ends that stands for the whole volume. */
const loudest = 10
/**
 * Written to inviteFight as 1 or 2, so a refusal is a value of its own and not a zero.
 */
const [accept, refuse] = [1, 2]

/** What the player wants to hear, read and be asked; every change counts at once. */
export class SetPanel extends UIComponent {
  declare check_music: ToggleButton
  declare check_effect: ToggleButton
  declare musicBar: HSlider
  declare effectBar: HSlider
  declare btn_invite: ToggleButton
  declare grp_language: UIElement
  declare btn_language: ToggleButton
  declare grp_sound: UIElement
  declare btn_sound: ToggleButton

  constructor() {
    super()
    this.name = 'SetPanel'
    this.skinName = 'PanelSetSkin'
  }

  override onReady(): void {
    this.followAudio('music', this.check_music, this.musicBar)
    this.followAudio('effect', this.check_effect, this.effectBar)
    // Shown as on only if neither kind of refusal holds. Switching on also writes 0 to
    // inviteFightToday; switching off leaves that value as it is.
    this.follow(this.btn_invite, !isInviteRefused() && !isInviteRefusedToday(), (on) => {
      setGameSetValue('inviteFight', on ? accept : refuse)
      if (on) setGameSetValue('inviteFightToday', 0)
    })
    // A platform without the locate constant yields undefined, which the strict comparison turns
    // into a hidden group.
    setShownInLayout(this.grp_language, getPlatConstant('locate')?.() === true)
    this.follow(this.btn_language, isSimplified(), (on) => void this.changeLanguage(on))
    // The gv option counts for zorbit alone; nuvahk needs no option.
    const hasCantonese = ispf('nuvahk') || (ispf('zorbit') && getOption('gv') === 'beta')
    setShownInLayout(this.grp_sound, hasCantonese)
    // Inverted both ways: the selected toggle stands for Cantonese being off.
    this.follow(this.btn_sound, !isCantonese(), (on) => setCantonese(!on))
  }

  /**
   * The toggle passes on only the type and not its own state, so it has to start out equal to
   * audio.isOn. The bar runs to 10 while the volume is a fraction: 7 on the bar sets 0.7, and 0.7
   * is shown as 7.
   */
  private followAudio(type: AudioType, check: ToggleButton, bar: HSlider): void {
    this.follow(check, audio.isOn(type), () => audio.switch(type))
    this.disposeArr.push(
      addDisposableListener(bar, Event.CHANGE, () => audio.setVolume(type, bar.value / loudest)),
      callLaterTwice(() => {
        // The maximum goes first, so that the value is set against the scale it was computed for.
        bar.maximum = loudest
        bar.value = loudest * audio.getVolume(type)
      }),
    )
  }

  /**
   * The state is set before the listener is added, so this first setting cannot reach the
   * callback.
   */
  private follow(check: ToggleButton, isOn: boolean, changed: (on: boolean) => void): void {
    check.selected = isOn
    this.disposeArr.push(addDisposableListener(check, Event.CHANGE, () => changed(check.selected)))
  }

  /** Texts that are there already stay in the old language until the game begins anew. */
  private async changeLanguage(simplified: boolean): Promise<void> {
    if ((await screens.confirm({ text: 'main@languageChange' })) !== 'yes') {
      // The toggle has already flipped by now; the locale, still unchanged, tells where it
      // belongs.
      this.btn_language.selected = isSimplified()
      return
    }
    const locale = simplified ? 'zh_cn' : 'zh_hant'
    setLocale(locale)
    // Platforms without doPlugin skip this call, and the reload below runs only where it is
    // supported.
    getPlatConstant('doPlugin')?.('localeType', locale)
    const reload = getPlatComp('reload')
    if (reload?.support) reload.reload()
  }
}

/**
 * Defined after the class, which works because the methods call it only once the module has been
 * evaluated.
 */
const isSimplified = () => getLocaleType() === 'zh_cn'
