import type { DisplayObject } from '../../../engine/display/displayObject'
import type { Stage } from '../../../engine/display/stage'
import { TouchEvent } from '../../../engine/display/touch'
import { partOf } from '../../../engine/ui/partOf'
import { SkinComponent } from '../../../engine/ui/skinComponent'

/** Tells developers on the console what they have tapped. */
export function traceTaps(stage: Stage): void {
  stage.addEventListener(TouchEvent.TAP, (event) => console.debug(traceParent(event.target as DisplayObject)))
}

/** One line for each level, from the object out to the root. */
function traceParent(object: DisplayObject): string {
  const lines: string[] = []
  for (
    let each: DisplayObject | null = object;
    each?.parent && each.parent !== each.stage;
    each = each.parent
  )
    lines.push(describe(each))
  return lines.join('\n')
}

function describe(object: DisplayObject): string {
  const facts = {
    ID: partName(object),
    name: object.name,
    skinName: object instanceof SkinComponent ? object.skin?.constructor.name : '',
  }
  const known = Object.entries(facts).filter(([, value]) => value)
  return [...known.map(([label, value]) => `${label}: ${value}`), `cla: ${object.constructor.name}`].join(
    ' | ',
  )
}

/** The name under which the nearest view with a skin holds the object. */
function partName(object: DisplayObject): string | undefined {
  const holder = getParent(object)
  return holder?.skin?.partNames.find((name) => partOf(holder, name) === object)
}

function getParent(object: DisplayObject): SkinComponent | null {
  for (let each = object.parent; each; each = each.parent)
    if (each instanceof SkinComponent && each.skin?.partNames.length) return each
  return null
}
