/*
 * Shows one guild as a row and fetches its details on a tap before opening them.
 */
import { Item } from '../../../../framework/ui/widgets/item'
import { isReply, singly, socketRequest } from '../../../core/net/requests'
import type { GuildCard } from '../../../models/guild/jinLanProxy'
import { JinLanDetailView } from './detailView'
import { fillGuildCard, type GuildCardView } from './guildCard'

/** A guild in the list of those that can be joined; a tap shows more of it. */
export class JinLanJoinItem extends Item {
  override onReady(): void {
    this.tap(
      this,
      singly(() => this.look()),
    )
  }

  override onDataUpdate(card: GuildCard | null): void {
    if (card) fillGuildCard(this as GuildCardView, card)
  }

  private async look(): Promise<void> {
    const card: GuildCard = this.data
    const reply = await socketRequest('lg.j', { gId: card.id })
    // The row may have left the stage while the request was running; then no box opens.
    if (!isReply(reply) || !this.stage) return
    // The row's own apply overrides the one in the reply. The details work on this new object, so
    // its apply is copied back to the row's card on exit, and reopening shows the right button.
    const guild = { ...reply.i, apply: card.apply }
    JinLanDetailView.show(guild).exit(() => {
      card.apply = guild.apply
    })
  }
}
