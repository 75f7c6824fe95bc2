const MiB = 1024 * 1024

/** The quality, 1 to 100, that a picture of so many bytes is compressed to. */
export function compressSize(bytes: number) {
  if (bytes <= 3 * MiB) return 100
  if (bytes <= 5 * MiB) return 90
  if (bytes <= 8 * MiB) return 50
  if (bytes <= 15 * MiB) return 45
  return 25
}
