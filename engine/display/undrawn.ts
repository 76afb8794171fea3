/**
 * Software drawing takes more than a core for each page. What goes to the screen is left out until somebody looks at it;
 * what the game draws for itself, into textures, is not. Runs in the page, also as text: it uses nothing from outside.
 */
export function leaveScreenUndrawn(): void {
  const gl = WebGL2RenderingContext.prototype as any
  const screens = new WeakMap<object, boolean>()
  const { bindFramebuffer } = gl
  gl.bindFramebuffer = function (target: number, buffer: object | null) {
    if (target !== this.READ_FRAMEBUFFER) screens.set(this, !buffer)
    bindFramebuffer.call(this, target, buffer)
  }
  const whole = globalThis as any
  for (const name of [
    'drawElements',
    'drawArrays',
    'drawElementsInstanced',
    'drawArraysInstanced',
    'clear',
  ]) {
    const draw = gl[name]
    gl[name] = function (...args: unknown[]) {
      const isForScreen = screens.get(this) !== false
      if (isForScreen && !whole.__draws) return
      if (isForScreen) whole.__isDrawn = true
      draw.apply(this, args)
    }
  }
}

/** From now on this page draws all it shows. */
export const drawToScreen = (): void => void Object.assign(globalThis, { __draws: true })
