/*
 * Holds the types of requests and cached blocks to what the server's routes declare: a route or a
 * cache key goes in, and the type inferred for the result is compared with the shared row types.
 */
import { expectTypeOf, test } from 'vitest'
import type { Mail } from '../../shared/letters'
import type { WonRow } from '../../shared/tables'
import type { BagItem } from '../../shared/userRecord'
import { getBlock } from './getBlock'
import { paidRequest } from './payments'
import type { AnswerTo } from './replies'
import { isReply, mergedRequest, socketRequest } from './requests'

/** The compiler tests it: nothing is asked here. Were answers `any` again, none of these lines would stand. */
test('a request knows by its route what the server answers, and the cache by its key what is kept of it', () => {
  expectTypeOf(() => getBlock('Mail.getList')?.l).returns.toEqualTypeOf<Mail[] | undefined>()
  expectTypeOf(() => getBlock('Bag.getList')?.l).returns.toEqualTypeOf<BagItem[] | undefined>()
  expectTypeOf<AnswerTo<'ml.a'>['l']>().toEqualTypeOf<Mail[]>()
  // The outcome may also be a boolean, which stands for a failure, so `extract<object>` takes out
  // the reply before the comparison.
  expectTypeOf(() => socketRequest('ml.a'))
    .returns.resolves.extract<object>()
    .toEqualTypeOf<AnswerTo<'ml.a'>>()
  // A payment may also end as 'refused' or 'unknown'; `isReply` rules out both texts, so `awds`
  // can be read without a cast.
  const claim = async () => {
    const reply = await paidRequest('ml.c', { id: 1 })
    return isReply(reply) ? reply.awds : []
  }
  expectTypeOf(claim).returns.resolves.toEqualTypeOf<WonRow[]>()
  const misread = async () => {
    const reply = await mergedRequest('ml.a')
    // @ts-expect-error: no answer has it
    return isReply(reply) && reply.letters
  }
  expectTypeOf(misread).toBeFunction()
})
