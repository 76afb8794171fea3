const typesByExtension: Record<string, string> = {
  png: 'image',
  jpg: 'image',
  jpeg: 'image',
  webp: 'image',
  gif: 'image',
  json: 'json',
  txt: 'text',
  exml: 'text',
  fnt: 'font',
  mp3: 'sound',
  ogg: 'sound',
  wav: 'sound',
  sheet: 'sheet',
}

/** A file's name without folders, its last dot turned into an underscore. */
export function resourceName(file: string): string {
  return fileName(file).replace(/\.([^.]*)$/, '_$1')
}

export function typeOfFile(url: string): string {
  return typesByExtension[fileName(url).split('.').pop()!.toLowerCase()] ?? 'bin'
}

/** The file beside another one, with that one's query or fragment. */
export function siblingUrl(url: string, file: string): string {
  if (file.includes('://')) return file
  const [, path, trail] = url.replaceAll('\\', '/').match(/^([^?#]*)(.*)$/s)!
  return path.slice(0, path.lastIndexOf('/') + 1) + file + trail
}

function fileName(url: string): string {
  return url.replace(/[?#].*$/s, '').replace(/^.*[\\/]/s, '')
}
