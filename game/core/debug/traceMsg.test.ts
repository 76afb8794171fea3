/*
 * Checks the whole text that is declared for a nested record.
 */
import { expect, test } from 'vitest'
import { declarationOf } from './traceMsg'

test('a record is declared with all records inside it, in the order of their numbers', () => {
  // The lists `ids` and `none` use up numbers 2 and 3, so `gone` is object4; `more` is reached
  // only afterwards and gets 5.
  const message = { level: 1, info: { title: 'x', more: [{ id: 2 }] }, ids: [1, 2], none: [], gone: null }
  expect(declarationOf(message)).toBe(`declare interface object0 {
        level?: number;//1
        info?: object1;
        ids?: Array<number>;//1,2
        gone?: object4;
}

declare interface object1 {
        title?: string;//x
        more?: Array<object5>;
}

declare interface object5 {
        id?: number;//2
}

`)
})
