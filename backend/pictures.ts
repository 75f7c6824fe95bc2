import sharp from 'sharp'

// Other formats can bring in files of this machine, as an SVG does, whatever it is named.
sharp.block({ operation: ['VipsForeignLoad'] })
sharp.unblock({ operation: ['Jpeg', 'Png', 'Webp', 'Nsgif', 'Heif'].map((format) => `VipsForeignLoad${format}`) })

/** Above what cameras make. A small file can claim so many that nobody else's pictures would come any more. */
const mostPixels = 110_000_000

/** Opens a picture that somebody has sent, the right way up. */
export const opened = (picture: string | Buffer) => sharp(picture, { autoOrient: true, limitInputPixels: mostPixels })
