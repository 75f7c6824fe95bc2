/** Plugins tell plain paths, which pages would take for the app's own pictures. */
export function fileAddress(path: string) {
  const plain = path.startsWith('_') ? plus.io.convertLocalFileSystemURL(path)! : path
  return plain.startsWith('/') ? `file://${plain}` : plain
}

const entryOf = (path: string) =>
  new Promise<PlusIoDirectoryEntry>((resolve, reject) =>
    plus.io.resolveLocalFileSystemURL(`_doc/${path}`, (entry) => resolve(entry as PlusIoDirectoryEntry), reject),
  )

/**
 * Goes down into subfolders, all at once. Paths stay relative to `_doc`, as `ownFile` takes them;
 * an empty folder adds nothing, and one unreadable folder fails the whole call.
 */
export async function filesIn(folder: string): Promise<string[]> {
  const entry = await entryOf(folder)
  const entries = await new Promise<PlusIoDirectoryEntry[]>((resolve, reject) =>
    entry.createReader!().readEntries((found) => resolve(found as never), reject),
  )
  const paths = entries.map(async ({ name, isDirectory }) =>
    isDirectory ? filesIn(`${folder}/${name}`) : [`${folder}/${name}`],
  )
  return (await Promise.all(paths)).flat()
}

export async function ownFile(path: string) {
  const entry = await entryOf(path)
  const { size = 0, modificationTime } = await new Promise<PlusIoMetadata>((resolve, reject) =>
    entry.getMetadata!(resolve, reject, false),
  )
  // The time is in milliseconds since 1970.
  return { address: fileAddress(`_doc/${path}`), size, time: modificationTime!.getTime() }
}
