import { register } from 'tsx/esm/api'

// Node's threads start without the loader that reads TypeScript.
register()
await import('./draw.ts')
