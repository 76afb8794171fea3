import { NoticeView } from '../../boot/notices/noticeView'
import { funOpen } from '../../core/gates/funOpen'
import { FunUnlockManager } from '../../core/gates/funUnlock'
import { cachedRequest } from '../../core/net/requests'
import { FunKey } from '../../shared/funKey'

/** What the operators have to say comes up by itself at every entry. */
export async function showGameNotice(): Promise<void> {
  if (!FunUnlockManager.i.isOpen(FunKey.notice) || !funOpen.isOpen('notice1')) return
  const notices = await cachedRequest('u.i', 'Notice.inGame', () => true).catch(() => null)
  if (notices?.l?.length) await NoticeView.show(true)
}
