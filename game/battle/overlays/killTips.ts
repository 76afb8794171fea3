/*
 * Announces who has felled whom, one pair after the other. showKillTip puts the pair into the
 * module's one queue, which loads the movie and opens a KillBanner on the waiting pairs;
 * FighterBanner then calls mayShow and fill for each.
 */
import { Movie } from '../../../framework/movie/movie'
import { MovieEvent } from '../../../framework/movie/movieEvent'
import { pull } from '../../../framework/runtime/events'
import { playSound } from '../../core/audio/sounds'
import { setGrey } from '../../ui/widgets/greyed'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { BannerQueue, FighterBanner } from './fighterBanner'

const movie = 'kill_light_ske_json'

interface Kill {
  killer: Fighter
  victim: Fighter
}

/** One player has felled another. */
class KillBanner extends FighterBanner<Kill> {
  declare kill: FightHeadBase
  declare dead: FightHeadBase

  constructor(queue: Kill[]) {
    super('ViewMainFightInfoSkin', movie, queue)
  }

  protected get guests() {
    return [
      { name: 'zhujue1', display: this.kill },
      { name: 'zhujue2', display: this.dead },
    ]
  }

  override onReady(): void {
    super.onReady()
    // The player exists only after super.onReady. fill greys the victim for each pair, and the
    // movie's frame label lifts that again.
    this.player?.event(MovieEvent.FRAME_LABEL, () => setGrey(this.dead, false), null, this.disposeArr)
  }

  /** Over the home's menus nobody would know what it is about. */
  protected mayShow(): boolean {
    return !pull<boolean>('get_is_Menu_Show', false)
  }

  protected fill({ killer, victim }: Kill): void {
    // Spread after the fighter's own fields, so that these values win.
    const noSkills = { _canJuexue: false, _canMiJi: false }
    this.kill.setUserInfo({ ...killer, ...noSkills })
    // The victim has just fallen; his head is shown with full hp all the same.
    this.dead.setUserInfo({ ...victim, ...noSkills, isChoose: false, hp: victim.maxHp })
    setGrey(this.dead, true)
    playSound('kill_info_mp3')
  }
}

const queue = new BannerQueue<Kill>(
  (waiting) => new KillBanner(waiting),
  () => Movie.preload(movie),
)

export function showKillTip(killer: Fighter, victim: Fighter): void {
  queue.append({ killer, victim })
}
