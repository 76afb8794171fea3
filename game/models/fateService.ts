import { getConfig } from '../../framework/data/tables'
import { singleton } from '../../framework/runtime/singleton'
import type { LetterText } from '../shared/letters'

/** What the game's people have to do with the player. */
export class FateService {
  static get Inst(): FateService {
    return singleton(FateService)
  }

  /** The words of a letter, by who writes or gets it. */
  getMsg(npcId: number, msgId: number | string): LetterText | undefined {
    return getConfig('npc_json', npcId)?.mail?.find(({ id }) => id === Number(msgId))
  }
}
