/*
 * Presents the player and his rival for two seconds and then hands over to the fight. The rival's
 * data comes with the match that opens the view, the player's own from the user data and the arena
 * info. A movie carries both figures, while the two cards with the texts slide in separately. One
 * timer, set at the end of onReady, removes the view and starts the duel.
 */
import { tween } from '../../../../engine/time/tween'
import type { Group } from '../../../../engine/ui/group'
import { tr } from '../../../../framework/data/locale'
import { Movie } from '../../../../framework/movie/movie'
import { setTimeout } from '../../../../framework/runtime/timers'
import { UI } from '../../../../framework/ui/ui'
import { UIComponent } from '../../../../framework/ui/uiComponent'
import type { Label } from '../../../../framework/ui/widgets/labels'
import type { AnswerTo } from '../../../core/net/replies'
import { getOwnGuildName } from '../../../core/player/players'
import { getUserField } from '../../../core/player/userField'
import { setForeignText } from '../../../core/view/richText'
import type { DuelKind } from '../../../shared/arena'
import { releaseFeatureRes } from '../../../ui/memory/resourceRelease'
import type { CommonRoleComp } from '../../../ui/people/commonRoleComp'
import { ArenaFightPanel } from '../fight/arenaFightPanel'
import { getArenaInfo, getArenaMode } from '../state'

/** Whom the player is to fight. */
export type Match = AnswerTo<'nar.b' | 'ac.caa'>

/**
 * Counted from onReady, so it includes the 250 ms in which the cards slide in.
 */
const SEEN = 2000
const SLIDE = { way: 200, ms: 250 }

/** Both stand there, with what is known of them, before the duel begins. */
export class ArenaReadyView extends UIComponent {
  declare mv: Group
  declare enemy: Group
  declare enemy_role: CommonRoleComp
  declare my_role: CommonRoleComp
  declare grp_ememy: Group
  declare lbl_enemyName: Label
  declare lbl_enemyRank: Label
  declare lbl_enemyJifen: Label
  declare lbl_enemyGuild: Label
  declare lbl_ememyZhanli: Label
  declare grp_my: Group
  declare lbl_myName: Label
  declare lbl_myRank: Label
  declare lbl_myJifen: Label
  declare lbl_myGuild: Label
  declare lbl_myZhanli: Label

  constructor() {
    super()
    this.skinName = 'ViewHuashanReadySkin'
  }

  override onReady({ tId, op }: Match, type: DuelKind): void {
    const movie = Movie.create('lunjian_1_ske_json')
    movie.frameRate = 24
    movie.atLast = true
    // The slot names do not tell who stands in them: 'bone' carries the enemy group, and '敌人'
    // carries the player's own role.
    movie.setSlots([
      { name: 'bone', display: this.enemy },
      { name: '敌人', display: this.my_role },
    ])
    this.mv.addChild(movie)
    movie.play('1', 1)
    this.disposeArr.push(movie)

    this.my_role.setRoleData(getUserField())
    // Mirrors the rival to face the other way. Taking the absolute value first makes the result
    // negative whatever sign the skin has set.
    this.enemy_role.scaleX = -Math.abs(this.enemy_role.scaleX)
    this.enemy_role.setRoleData(op)
    this.showRival(op)
    this.showOwn()
    // Opposite signs let the cards come in from opposite sides: this one from the left, the
    // player's from the right.
    slideIn(this.grp_ememy, -SLIDE.way)
    slideIn(this.grp_my, SLIDE.way)
    const begin = () => {
      // tId and type come from the arguments of onReady, so they are still at hand once the view
      // is removed.
      UI.remove(this)
      void ArenaFightPanel.show1(tId, type, getArenaMode() === 'cross')
    }
    // Kept with the disposables, so that the timer is bound to the view and does not start a duel
    // after it has gone.
    this.disposeArr.push(setTimeout(begin, null, SEEN))
  }

  override onExit(): void {
    super.onExit()
    releaseFeatureRes('', [], ['lunjian_1'])
  }

  /** The arena behind it can only be touched again after the duel. */
  onAndroidBack(): void {}

  private showRival({ name, fp, rank, score, guildName }: Match['op']): void {
    setForeignText(this.lbl_enemyName, name)
    this.lbl_ememyZhanli.text = String(fp)
    // A rank of 0 means no place on the ladder and is shown as a text instead of a number.
    this.lbl_enemyRank.text = tr('arena@rank', { num: rank || tr('main@rankNo') })
    this.lbl_enemyJifen.text = tr('arena@score', { num: score })
    // Whoever has no guild gets the text for none in its place.
    setForeignText(this.lbl_enemyGuild, tr('arena@guild', { name: guildName || tr('main@none') }))
  }

  private showOwn(): void {
    // Rank and score fall back to 0 while there is no arena info, which shows the player as
    // unranked.
    const { rank = 0, score = 0 } = getArenaInfo() ?? {}
    const { uNa, fp } = getUserField()
    setForeignText(this.lbl_myName, uNa)
    this.lbl_myZhanli.text = String(fp)
    this.lbl_myRank.text = tr('arena@rank', { num: rank || tr('main@rankNo') })
    this.lbl_myJifen.text = tr('arena@score', { num: score })
    setForeignText(this.lbl_myGuild, tr('arena@guild', { name: getOwnGuildName() }))
  }
}

/**
 * The card's place in the skin is its goal, so x is read before the card is moved. With x = 300
 * and from = -200 it starts unseen at 100 and reaches 300 in 250 ms.
 */
function slideIn(card: Group, from: number): void {
  const { x } = card
  Object.assign(card, { x: x + from, alpha: 0 })
  tween(card).to({ x, alpha: 1 }, SLIDE.ms)
}
