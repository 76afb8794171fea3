import { tr } from '../../../framework/data/locale'

/** More of them stand behind a button. */
const listed = 7

/** The servers that take part in an event: each by its name, or how many. Mode 2 names all of them. */
export function getServerListText(ids: readonly number[], mode = 1): { str: string; isAll: boolean } {
  if (ids.length > listed && mode !== 2)
    return { str: tr('main@serverShow3', { v: ids.length }), isAll: false }
  const names = ids.map((v) => tr('main@serverShow1', { v }))
  return { str: `${tr('main@server')}:${names.join('、')}`, isAll: true }
}
