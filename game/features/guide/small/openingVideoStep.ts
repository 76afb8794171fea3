import { TouchEvent } from '../../../../engine/display/touch'
import { resources } from '../../../../engine/resource/resourceManager'
import { audio } from '../../../../framework/audio/audio'
import { display } from '../../../../framework/runtime/display'
import { isNative } from '../../../../framework/runtime/is'
import { getOption } from '../../../../framework/runtime/options'
import { platformPort } from '../../../../framework/runtime/platformPort'
import { setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { audioPorts } from '../../../core/audio/audioPorts'
import { stopStoryVoice } from '../../../core/audio/sounds'
import { funOpen } from '../../../core/gates/funOpen'
import { NewbieStatEvent, SpotStatEvent } from '../../../core/report/statEvents'
import { spotStat, statEvent } from '../../../core/report/statReport'
import { addDisposableListener } from '../../../core/util/disposables'
import { tellSuccess } from '../../../ui/widgets/tellSuccess'
import { GuideStep } from '../steps/guideStep'
import { loadAhead } from '../story/storyScene'
import { StoryMist } from './storyMist'

type PlayVideo = (path: string) => Promise<{ code: number } | undefined>

const tipMs = 1000
/** For how long a shell may leave its player without news of the film. */
const longestMs = 120_000
const musicVolume = 0.8
/** The first shell of that edition that can play films. */
const firstWithFilms = 9

/** The film that shells of the game bring along; pages go on without it. */
export class OpeningVideoStep extends GuideStep {
  protected override onExecute(): void {
    stopStoryVoice()
    loadAhead('juqing1')
    if (!funOpen.isOpen('juqing')) {
      console.log('开场剧情被后台关了')
      this.dispose()
    } else if (getOption('pf') === 'traxo') this.dispose()
    else if (!isNative()) {
      UI.runScene(new StoryMist(tipMs))
      tellSuccess('guide@video')
      this.hold(setTimeout(this.dispose, this, tipMs))
    } else {
      const film = findFilm()
      const play: PlayVideo | undefined = platformPort.getConstant('playVideo')
      if (film && play) void this.play(play, film)
      else this.dispose()
    }
  }

  private async play(play: PlayVideo, film: string): Promise<void> {
    this.hold(setTimeout(this.dispose, this, longestMs))
    // The film lies over the page: whoever can touch that has seen the end of it.
    this.hold(addDisposableListener(display.stage, TouchEvent.TAP, this.dispose, this))
    audio.setVolume('music', 0)
    this.hold({ dispose: () => audio.setVolume('music', musicVolume) })
    const end = await play(film).catch(console.warn)
    console.log('video', end)
    if (end?.code === 1) {
      spotStat({ type: SpotStatEvent.videoSkip })
      statEvent({ type: NewbieStatEvent.videoSkip })
    }
    this.dispose()
  }
}

/** Its place for the shell, where this one can play it. */
function findFilm(): string | undefined {
  const version = String(getOption('gVer') ?? '')
  const isDotted = version.includes('.')
  if (!platformPort.getConstant('notchScreen')?.()) return undefined
  if (getOption('pf') === 'peltra' && version && !isDotted && Number(version) < firstWithFilms)
    return undefined
  const film = resources.getEntry(
    audioPorts.isCantonese() && isDotted ? 'video_begin_hant_mp4' : 'video_begin_mp4',
  )
  return film && `game/${film.root}${film.url}`
}
