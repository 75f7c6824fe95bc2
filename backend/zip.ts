import { createReadStream } from 'node:fs'
import { stat } from 'node:fs/promises'
import { Readable } from 'node:stream'
import { crc32 } from 'node:zlib'
import { dateTime } from './time'

export interface ZipFile {
  /** In the archive. */
  name: string
  path: string
  time: number
}

interface Entry extends ZipFile {
  size: number
  /** Where its header stands in the archive. */
  offset: number
  checksum: number
}

/** Small numbers, lowest byte first, each of so many bytes. */
const numbers =
  (bytes: 2 | 4 | 8) =>
  (...values: number[]) => {
    const written = Buffer.alloc(values.length * bytes)
    // More than six bytes are never needed.
    values.forEach((value, place) => written.writeUIntLE(value, place * bytes, Math.min(bytes, 6)))
    return written
  }
const [short, long, huge] = [numbers(2), numbers(4), numbers(8)]

/** What doesn't fit into its field stands in a larger one, which only newer programs read. */
const limits = { short: 0xffff, long: 0xffffffff }

const inUtf8 = 0x0800
/** Names from other systems are taken for an old Chinese or Western encoding by some programs. */
const fromUnix = (3 << 8) | 45
const plainFile = 0o100644 * 0x10000

/** Larger pieces than usual: there are fewer of them in 50 GB. */
const read = (path: string) => createReadStream(path, { highWaterMark: 1024 * 1024 })

/** What both the header before a file and the directory tell of it. */
function facts({ name, time, size, checksum }: Entry, extraLength = 0) {
  const [year, month, day, hours, minutes, seconds] = dateTime(time).match(/\d+/g)!.map(Number)
  const clock = (hours << 11) | (minutes << 5) | (seconds >> 1)
  const date = ((year - 1980) << 9) | (month << 5) | day
  return [short(inUtf8, 0, clock, date), long(checksum, size, size), short(Buffer.byteLength(name), extraLength)]
}

const header = (entry: Entry) => Buffer.concat([long(0x04034b50), short(20), ...facts(entry), Buffer.from(entry.name)])

function listed(entry: Entry) {
  const isFar = entry.offset >= limits.long
  const extra = isFar ? [short(1, 8), huge(entry.offset)] : []
  return Buffer.concat([
    long(0x02014b50),
    short(fromUnix, isFar ? 45 : 20),
    ...facts(entry, isFar ? 12 : 0),
    short(0, 0, 0),
    long(plainFile, Math.min(entry.offset, limits.long)),
    Buffer.from(entry.name),
    ...extra,
  ])
}

/** The list of all files, which ends the archive. */
function directory(entries: Entry[], start: number) {
  const list = Buffer.concat(entries.map(listed))
  const count = entries.length
  const isLarge = count >= limits.short || start >= limits.long
  const large = [
    long(0x06064b50),
    huge(44),
    short(fromUnix, 45),
    long(0, 0),
    huge(count, count, list.length, start),
    long(0x07064b50, 0),
    huge(start + list.length),
    long(1),
  ]
  const shownCount = Math.min(count, limits.short)
  return Buffer.concat([
    list,
    ...(isLarge ? large : []),
    long(0x06054b50),
    short(0, 0, shownCount, shownCount),
    long(list.length, Math.min(start, limits.long)),
    short(0),
  ])
}

async function checksumOf(path: string) {
  let sum = 0
  for await (const part of read(path)) sum = crc32(part, sum)
  return sum
}

/**
 * A ZIP archive of files as they lie on the disk, for a download: one after the other, uncompressed and never whole in
 * memory. No file may be larger than 4 GB, but all together may. Those that are gone are left out.
 */
export async function zipOf(files: ZipFile[]) {
  const entries: Entry[] = []
  let start = 0
  for (const file of files) {
    const found = await stat(file.path).catch(() => undefined)
    if (!found?.isFile()) continue
    const entry = { ...file, size: found.size, offset: start, checksum: 0 }
    entries.push(entry)
    start += header(entry).length + entry.size
  }

  async function* parts() {
    for (const entry of entries) {
      entry.checksum = await checksumOf(entry.path)
      yield header(entry)
      yield* read(entry.path)
    }
    yield directory(entries, start)
  }
  return {
    length: start + directory(entries, start).length,
    stream: () => Readable.toWeb(Readable.from(parts(), { objectMode: false })) as ReadableStream,
  }
}
