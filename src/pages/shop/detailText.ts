/** A cleared description, which the goods' page shows as nothing at all. */
const cleared = ' '

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' }
const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => escapes[sign])
const signs = Object.fromEntries(Object.entries(escapes).map(([sign, escape]) => [escape, sign]))

export const pictureMark = (address: string) => `![](${address})`
const pictures = /!\[]\((https?:\/\/[^)\s]+)\)/i

/**
 * The HTML of a description that was typed as plain text with picture marks. A picture stands between paragraphs:
 * inside one, it would come back with an empty line more at every edit.
 */
export function detailHtml(text: string) {
  if (!text) return cleared
  return text.replace(/\n$/, '').split('\n').map(lineHtml).join('')
}

function lineHtml(line: string) {
  const pieces = line.split(pictures) // Texts and addresses in turn.
  if (pieces.length === 1) return paragraph(line)
  return pieces
    .map((piece, place) => (place % 2 ? `<img src="${escaped(piece)}">` : piece.trim() && paragraph(piece)))
    .join('')
}

/** An empty one wouldn't be seen. */
const paragraph = (text: string) => `<p>${escaped(text) || '<br>'}</p>`

/** The way back, also from HTML that was written elsewhere. */
export const detailText = (html: string) =>
  html === cleared
    ? ''
    : html
        .replace(/<p>([^\n]*?)<\/p>/g, '$1\n')
        .replace(
          /<img\s+src="([^"]*)"[^>]*>/g,
          (_, address: string) => `${pictureMark(address.replace(/\)/g, '%29'))}\n`,
        )
        .replace(/<[^>]*>/g, '')
        .replace(/&(?:amp|lt|gt|quot);/g, (escape) => signs[escape])
