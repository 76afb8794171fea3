import { resources } from '../../../engine/resource/resourceManager'
import type { Image } from '../../../engine/ui/image'
import { Movie } from '../../../framework/movie/movie'
import { pull } from '../../../framework/runtime/events'
import { playSound } from '../../core/audio/sounds'
import { getUserField } from '../../core/player/userField'
import { serverNow } from '../../core/time/serverClock'
import { withLoading } from '../../ui/loading/withLoading'
import { FullViewBehavior } from '../../ui/views/fullViewBehavior'
import type { Fighter } from '../fighter'
import type { FightHeadBase } from '../heads/fightHeadBase'
import { BannerQueue, FighterBanner } from './fighterBanner'

const pause = 30

/** Announces the best fighter of a sect, each sect at most once in half a minute. `next`: from when on, by sect. */
export function offerEntryTip(next: Map<number, number>, role: Fighter): void {
  const { group } = role
  // The player may have left his sect since he came as its best.
  if (!group || FullViewBehavior.fullBoxes.length || serverNow() < (next.get(group) ?? 0)) return
  next.set(group, serverNow() + pause)
  showEntryTip(role)
}

const movie = 'coming_light_ske_json'
const sound = 'the_first_info_mp3'
const signOf = ({ group }: Fighter) => `img_mainfight_coming_${group}_png`

/** The best of a sect enters the scene. */
class EntryBanner extends FighterBanner<Fighter> {
  declare head: FightHeadBase
  declare img_bg: Image

  constructor(queue: Fighter[]) {
    super('ViewMainFightComingSkin', movie, queue)
  }

  protected get guests() {
    return [
      { name: 'shoutu', display: this.head },
      { name: 'bg_1', display: this.img_bg },
    ]
  }

  protected mayShow(): boolean {
    return pull<boolean>('get_fightPanel_visible', false) === true
  }

  protected fill(role: Fighter): void {
    // The player himself appears above the others.
    this.mv.verticalCenter = role.uId === getUserField('uId') ? -300 : 0
    this.img_bg.source = signOf(role)
    this.head.setUserInfo({
      ...role,
      isChoose: false,
      hp: role.maxHp,
      _canJuexue: false,
      _canMiJi: false,
    })
    playSound(sound)
  }
}

const queue = new BannerQueue<Fighter>(
  (waiting) => new EntryBanner(waiting),
  (role) => withLoading([Movie.preload(movie), ...[signOf(role), sound].map((name) => resources.load(name))]),
)

/** One after the other. */
export function showEntryTip(role: Fighter): void {
  queue.append(role)
}
