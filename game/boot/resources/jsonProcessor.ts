import { type Processor, resources } from '../../../engine/resource/resourceManager'
import { expandCompactResConfig } from './compactList'

/** Reads data files; the resource lists among them become plain ones. What cannot be read counts as missing. */
const jsonProcessor: Processor = {
  async load(host, entry) {
    const value = parse(await host.load(entry, 'text'), entry.name)
    return value && entry.name.includes('default.res.') ? expandCompactResConfig(entry.root, value) : value
  },
  remove() {},
}

function parse(text: string, name: string): any {
  try {
    return JSON.parse(text)
  } catch {
    console.error(`json parse error: ${name}`)
    return undefined
  }
}

resources.mapType('json', jsonProcessor)
