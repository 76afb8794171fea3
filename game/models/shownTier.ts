import { getGameSetValue, setGameSetValue } from '../core/player/gameSet'
import { getWuxueMasterLv } from './newWuxue/newWuxueModel'
import { getEquipMasterLv } from './role/equipMaster'
import { getGemMasterLv } from './role/gems'

/** The tier of a mastery that its player was told of last. The next may come with a late answer, or while nobody looks. */
class ShownTier {
  constructor(
    private readonly setting: string,
    private readonly reached: () => number,
  ) {}

  /** Whoever has been told of none yet begins with the one he has. */
  begin(): void {
    if (!getGameSetValue(this.setting)) this.mark()
  }

  /** True once for each new tier, for whoever asks first: he tells of it. */
  take(): boolean {
    this.begin()
    if (getGameSetValue(this.setting) === this.reached()) return false
    this.mark()
    return true
  }

  mark(): void {
    setGameSetValue(this.setting, this.reached())
  }
}

export const shownTier = {
  equip: new ShownTier('equip_master_play', getEquipMasterLv),
  gems: new ShownTier('gem_master_play', getGemMasterLv),
  wuxue: new ShownTier('card_master_play', getWuxueMasterLv),
}
