/*
 * Fetches the ranking of a battle and shows it in a box, with the winner on top, the own guild's
 * row and the list of places. The static show loads the reply and hands it to the constructor, so
 * that a box is built only when its data is there. Once ready, the box picks the winner by score,
 * fills the rows through fillGuildRow and, if somebody has won, plays a sound and a movie. The
 * kind of battle, its record and the score to reach come from the shared GuildBattleData.
 */
import type { Group } from '../../../../engine/ui/group'
import type { Image } from '../../../../engine/ui/image'
import type { UIElement } from '../../../../engine/ui/uiElement'
import { tr } from '../../../../framework/data/locale'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { List } from '../../../../framework/ui/widgets/lists'
import { playSound } from '../../../core/audio/sounds'
import { singly } from '../../../core/net/requests'
import { getOwnGuildName } from '../../../core/player/players'
import { whileInSession } from '../../../core/session/onSessionEnd'
import { setGuildFlag } from '../../../core/view/guildFlag'
import { escapeMarkup, setForeignText, setHtmlText } from '../../../core/view/richText'
import { RankDataCache, type RankRow } from '../../../models/rankDataCache'
import { DECIDED } from '../../../shared/events/guildBattle'
import { setListData } from '../../../ui/widgets/listData'
import { playMovie } from '../../../ui/widgets/playMovie'
import { GuildBattleData } from '../plan/guildBattleData'
import { fillGuildRow, type GuildRow, GuildRowItem, nameOf } from './guildRow'

const ROWS = 20
/** Which guild has won a battle, and how the others did. */
export class GuildBattleResultBox extends UIComponent {
  declare rect: UIElement
  declare img_win: Image
  declare lbl_tip: Label
  declare g_winner: Group
  declare img_flag: Image
  declare lbl_guildName: Label
  declare lbl_jifen: Label
  declare comp_my: Group & GuildRow
  declare list_hurtRank: List
  declare grp_resultEffectContainer: Group

  /** Where the ranking cannot be had nothing opens, and whoever asks may do so again. `shown` runs once it is there. */
  static readonly show = singly(async (shown?: () => void): Promise<void> => {
    const { actType, isCross } = GuildBattleData.Instance
    const params = { max: ROWS }
    const reply = await whileInSession(
      RankDataCache.getData(actType, params, isCross ? 'ac.ck' : 'ac.k', true),
    )
    // Goes on only if the cache holds this very reply: the comparison is by identity, so type and
    // params must be the same as in the request. Otherwise no box opens and shown does not run.
    if (RankDataCache.cacheData(actType, params) !== reply) return
    UI.openBox(new GuildBattleResultBox(reply.l, reply.self))
    shown?.()
  })

  constructor(
    private readonly places: RankRow[],
    private readonly own: RankRow,
  ) {
    super()
    this.skinName = 'PanelGuildBattleJiesuanSkin'
  }

  override onReady(): void {
    this.tap(this.rect, () => UI.remove(this))
    // The first place is split off as the start value, because reduce without one throws on an
    // empty list; here an empty list simply gives no winner.
    const [first, ...others] = this.places
    // The highest score wins, whatever the order of the list. On a tie the earlier place stays, as
    // the comparison is strict: of 300, 500 and 500 the second is taken.
    const winner = others.reduce((best, place) => (place.score! > best!.score! ? place : best), first)
    this.g_winner.visible = !!winner
    this.img_win.visible = !!winner
    // The others look at somebody else's victory.
    if (winner?.rank !== this.own.rank) this.img_win.source = 'tip_over_png'
    if (winner) this.showWinner(winner)
    else this.lbl_tip.text = 'guildBattle@noWinner'
    // The order of the spread matters: a name that comes with the own place replaces the player's
    // guild name, while isMe holds whatever the place says.
    fillGuildRow(this.comp_my, { name: getOwnGuildName(), ...this.own, isMe: true })
    this.list_hurtRank.itemRenderer = GuildRowItem
    setListData(this.list_hurtRank, this.places)
    // Without a winner the rows above are still filled; only sound and movie are left out.
    if (!winner) return
    playSound('normal_win_mp3')
    void this.delayFun(() => this.celebrate(), 150)
  }

  private showWinner(winner: RankRow): void {
    const { record, endScore } = GuildBattleData.Instance
    const name = nameOf(winner)
    // A battle without a record gets the same text as one that is not decided.
    const key = record?.status === DECIDED ? 'guildBattle@info2' : 'guildBattle@info3'
    // The line is read as markup, so the guild's name is escaped first; a name with a tag in it
    // would otherwise change how the rest looks.
    setHtmlText(this.lbl_tip, tr(key, { name: escapeMarkup(name), count: endScore }))
    setGuildFlag(this.img_flag, winner.flag)
    setForeignText(this.lbl_guildName, `${tr('main@rushTop2')}:${name}`)
    this.lbl_jifen.text = `${tr('main@jifen')}:${winner.score}`
  }

  private celebrate(): void {
    const parent = this.grp_resultEffectContainer
    const once = { pool: false, onceAutoDispose: true, context: this }
    playMovie({ movie: 'fight_win_1_ske_json', parent, scale: 0.8, ...once })
  }
}
