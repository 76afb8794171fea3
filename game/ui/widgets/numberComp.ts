/*
 * Splits a number into digits and gives each place of the skin its picture, from the units
 * upwards. It draws when the value is set and when the skin is ready, each time only if
 * `numberFun` is there.
 */
import type { Image } from '../../../engine/ui/image'
import { partOf } from '../../../engine/ui/partOf'
import { Component } from '../../../framework/ui/component'
import { setShownInLayout } from '../../core/view/layout'

const places = ['m1', 'm10', 'm100', 'm1000', 'm10000', 'm100000', 'm1000000', 'm10000000', 'm100000000']

/** A whole number in painted digits; its skin says how long it can be. */
export class NumberComp extends Component {
  /** The picture of each digit. */
  numberFun: ((digit: number) => string) | null = null
  private number = 0

  get value(): number {
    return this.number
  }

  set value(value: number) {
    this.number = value
    this.draw()
  }

  override onReady(): void {
    this.draw()
  }

  private draw(): void {
    if (!this.numberFun) return
    let rest = this.number
    for (const place of places) {
      const image = partOf<Image>(this, place)
      if (!image) return
      // For 205 the places get 5, 0 and 2, and higher ones are hidden; 0 still shows one digit.
      const isShown = rest > 0 || place === 'm1'
      setShownInLayout(image, isShown)
      if (isShown) image.source = this.numberFun(rest % 10)
      rest = Math.floor(rest / 10)
    }
  }
}
