/*
 * Turns downloads into text, bytes, parsed JSON or sounds, and reports a failed download or broken
 * JSON as unreadable.
 */
import { Sound } from '../sound/sound'
import { ResourceError, resourceErrors } from './resourceError'
import type { Processor, ProcessorHost, ResourceEntry } from './resourceManager'

const nothingToFree = () => {}

export const textType: Processor = {
  load: (host, entry) => read(host, entry, 'text'),
  remove: nothingToFree,
}

export const binType: Processor = {
  load: (host, entry) => read(host, entry, 'bytes'),
  remove: nothingToFree,
}

export const jsonType: Processor = {
  async load(host, entry) {
    // Stays outside the try: a failed load keeps its own error, and only text that does not parse,
    // even an empty one, is reported below.
    const text = await host.load(entry, 'text')
    try {
      return JSON.parse(text)
    } catch {
      throw new ResourceError(resourceErrors.unreadable, entry.url)
    }
  },
  remove: nothingToFree,
}

export const soundType: Processor = {
  load: async (host, entry) => new Sound(await read(host, entry, 'bytes')),
  // An entry for which the host holds nothing is passed over.
  remove: (host, entry) => (host.get(entry) as Sound | undefined)?.dispose(),
}

async function read<K extends 'text' | 'bytes'>(host: ProcessorHost, entry: ResourceEntry, kind: K) {
  const url = host.address(entry)
  try {
    // Without the await, a rejected download would slip past the catch.
    return await host.download(url, kind)
  } catch {
    throw new ResourceError(resourceErrors.unreadable, url)
  }
}
