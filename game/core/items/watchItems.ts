import { cache } from '../../../framework/data/cache'
import type { Disposable } from '../../../framework/runtime/disposable'
import { on } from '../../../framework/runtime/events'
import { bindHandler } from '../../../framework/ui/bindings'
import { currencyField } from '../../shared/currencies'
import { PropId } from '../../shared/propIds'
import { getIdsByEffectType, getIdsByType } from './itemTables'
import { PropModel } from './propModel'

type Callback = () => unknown

const bag = 'Bag.getList'

/** After the models have taken the change in, however young they are. */
function onBagChange(check: Callback): Disposable {
  return cache.onChange(bag, check, null, null, -1)
}

/** Calls back whenever the player has more or less of an item or currency than before. */
export function watchNum(item: PropModel | number, callback: Callback, context?: unknown): Disposable {
  const id = typeof item === 'number' ? item : item.propId
  const check = changeOf([id], callback, context)
  const isCurrency = !!currencyField(id)
  if (!isCurrency && id !== PropId.xyval) return onBagChange(check)
  const handles = isCurrency ? [] : [onBagChange(check)]
  let signals = followModel(id, check)
  // A bag that was replaced has new models.
  const renew = () => {
    signals?.dispose()
    signals = followModel(id, check)
    check()
  }
  on('Reset.Bag.getList', renew, handles)
  return {
    dispose: () => {
      signals?.dispose()
      for (const handle of handles) handle.dispose()
    },
  }
}

function followModel(id: number, check: Callback): Disposable | null {
  const model = PropModel.get(id)
  return model && bindHandler(model, ['num'], check)
}

/** Calls back once however many of the items changed together. */
export function watchIdList(ids: readonly number[], callback: Callback, context?: unknown): Disposable {
  return onBagChange(changeOf(ids, callback, context))
}

export function watchType(type: number, callback: Callback, context?: unknown): Disposable {
  return watchIdList(getIdsByType(type), callback, context)
}

export function watchEffectType(effectType: number, callback: Callback, context?: unknown): Disposable {
  return watchIdList(getIdsByEffectType(effectType), callback, context)
}

/** Compares the amounts with those of its last call. */
function changeOf(ids: readonly number[], callback: Callback, context?: unknown): Callback {
  const read = () => ids.map((id) => PropModel.getNum(id))
  let known = read()
  return () => {
    if (PropModel.haveNums(ids, known)) return
    known = read()
    callback.call(context)
  }
}
