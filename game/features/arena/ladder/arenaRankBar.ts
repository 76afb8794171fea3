/*
 * Fills the bar with the top rows of the cached ladder reply and adds the player's own row, built
 * from his current data. It asks again when another part calls onTypeReady and once the ranking
 * box has been opened. A failed request leaves the bar as it was.
 */
import { singly } from '../../../core/net/requests'
import { registerGlobal } from '../../../core/util/registerGlobal'
import { setShownInLayout } from '../../../core/view/layout'
import { BAR_ROWS, RankBar } from '../../../ui/rankBar/rankBar'
import { getArenaRank, ownRankRow } from './arenaRank'
import { ArenaRankPanel } from './arenaRankPanel'

/** The head of the ladder, and where the player stands. */
export class ArenaRankBar extends RankBar {
  override onReady(): void {
    super.onReady()
    for (const part of [this.lbl_time, this.grp_2, this.lbl_none]) setShownInLayout(part, false)
    this.g_personal.visible = this.g_server.visible = false
    this.lbl_4.text = 'main@head'
    this.lbl_5.text = 'main@name'
    this.lbl_6.text = 'main@jifen'
    this.lbl_des.text = 'main@noPeople'
    this.tap(
      this.btn_rank,
      singly(() => this.openRanking()),
    )
    void this.refresh()
  }

  /** The player's own points may have moved. */
  onTypeReady(): void {
    // A call before the bar is entered and skinned can be dropped, because onReady refreshes by
    // itself.
    if (this.isEnter && this.isSetSkin) void this.refresh()
  }

  protected async refresh(force = false): Promise<void> {
    const reply = await getArenaRank(BAR_ROWS, force).catch(() => undefined)
    if (reply && this.isEnter) this.showRows({ ...reply, self: ownRankRow(reply.self) }, 'locale')
  }

  private async openRanking(): Promise<void> {
    // This wait ends when the box has opened, not when it is closed.
    await ArenaRankPanel.show()
    if (this.isEnter) void this.refresh()
  }
}
registerGlobal('ArenaRankBar', ArenaRankBar)
