import { isReply, socketRequest } from '../../../core/net/requests'

/** Puts a gem into a hole, or with 0 takes out the one that is there. All 0: the best gems everywhere. */
export async function setGem(pos: number, grid: number, cId: number): Promise<boolean> {
  return isReply(await socketRequest('e.e', { pos, grid, cId }))
}
