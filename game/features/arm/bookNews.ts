import { sendIfConnected } from '../../core/net/requests'
import { ArmBookModel } from '../../models/arm/armBookModel'

/** The player has seen what is new in the book. */
export function clearBookNewFlags(): void {
  const id = ArmBookModel.getList().flatMap(({ p }) => (p?.isNew ? p.id : []))
  if (id.length) void sendIfConnected('bt.b', { id })
}
