import { tr } from '../../../../framework/data/locale'
import { put } from '../../../../framework/runtime/events'
import { CrossSocketType } from '../../../boot/session/crossTarget'
import { isReply } from '../../../core/net/requests'
import type { BattleMap } from '../../../shared/events/guildBattle'
import { FightType } from '../../../shared/fight'
import type { PlotGroup } from '../../../shared/world/rows'
import { crossServed } from '../../../world/delegates/crossServed'
import { type FightDelegate, type Left, lasting } from '../../../world/delegates/fightDelegate'
import { NamedSceneDelegate } from '../../../world/delegates/namedSceneDelegate'
import { GuildBattleData } from '../plan/guildBattleData'

/** What every map of the battle answers, wherever it lies. */
function map<Base extends abstract new (...args: any[]) => FightDelegate>(Kind: Base) {
  abstract class BattleMapDelegate extends Kind {
    /** The next entry cannot wait for what the last one has left. */
    override async leave(full = true): Promise<Left> {
      const data = GuildBattleData.Instance
      const { cId } = this
      data.curMapId = 0
      const reply = await super.leave(full)
      if (isReply(reply) && reply.cd) {
        data.setMapCd(cId, reply.cd)
        put('upDate_guildBattle_cd')
      }
      return reply
    }

    get c(): (BattleMap & { plot?: PlotGroup[] }) | null {
      return GuildBattleData.Instance.baseData[this.cId] ?? null
    }

    override fightType(): FightType {
      return FightType.guildBattle
    }

    override name(): string {
      return tr(this.c?.name ?? '')
    }

    override res(): string {
      return `bg_guildBattle_${this.cId}_jpg`
    }

    override isMMAct(): boolean {
      return true
    }

    override get isShowEnemyLogo(): boolean {
      return false
    }

    override maxRebornTime(): number {
      return 0
    }
  }
  return BattleMapDelegate
}

/** Maps on the player's own server. */
export class GuildBattleDelegate extends map(NamedSceneDelegate) {
  override sceneName(): string {
    return 'guildBattle'
  }
}

/** Maps that several servers share. */
class CrossGuildBattleDelegate extends map(crossServed(NamedSceneDelegate)) {
  override serverType(): number {
    return CrossSocketType.crossGuildBattle
  }

  override sceneName(): string {
    return 'crossGuildBattle'
  }
}

/** Whoever has entered one battle's map stays in that battle until he leaves it. */
const delegates = {
  guildBattle: lasting(new GuildBattleDelegate()),
  crossGuildBattle: lasting(new CrossGuildBattleDelegate()),
}

/** For the battle that is on the screen. */
export const gbd = () => delegates[GuildBattleData.Instance.actType]
