/*
 * Builds an .xlsx file, which is a zip of XML files, as a stream, so that a long table needn't be
 * held in memory as a whole. The fixed files go in first, then the sheet grows row by row. The zip
 * hands its output to a callback, which collects it in `ready`; the generator passes it on from
 * there and empties the list each time.
 */
import { Readable } from 'node:stream'
import { setImmediate as othersTurn } from 'node:timers/promises'
import { Zip, ZipDeflate } from 'fflate'

const xml = (content: string) => Buffer.from(`<?xml version="1.0" encoding="UTF-8" standalone="yes"?>${content}`)
const openXml = 'http://schemas.openxmlformats.org'
const sheetMl = `${openXml}/spreadsheetml/2006/main`
const relations = `${openXml}/package/2006/relationships`
const officeRelations = `${openXml}/officeDocument/2006/relationships`
const contentType = 'application/vnd.openxmlformats-officedocument.spreadsheetml'

/** What every workbook with a single sheet consists of beside that. */
const frame = {
  '[Content_Types].xml': `<Types xmlns="${openXml}/package/2006/content-types"><Default Extension="rels" ContentType="application/vnd.openxmlformats-package.relationships+xml"/><Default Extension="xml" ContentType="application/xml"/><Override PartName="/xl/workbook.xml" ContentType="${contentType}.sheet.main+xml"/><Override PartName="/xl/worksheets/sheet1.xml" ContentType="${contentType}.worksheet+xml"/></Types>`,
  '_rels/.rels': `<Relationships xmlns="${relations}"><Relationship Id="rId1" Type="${officeRelations}/officeDocument" Target="xl/workbook.xml"/></Relationships>`,
  'xl/workbook.xml': `<workbook xmlns="${sheetMl}" xmlns:r="${officeRelations}"><sheets><sheet name="Sheet1" sheetId="1" r:id="rId1"/></sheets></workbook>`,
  'xl/_rels/workbook.xml.rels': `<Relationships xmlns="${relations}"><Relationship Id="rId1" Type="${officeRelations}/worksheet" Target="worksheets/sheet1.xml"/></Relationships>`,
}

/** A, B … Z, AA, AB … */
const column = (place: number): string =>
  (place < 26 ? '' : column(Math.floor(place / 26) - 1)) + String.fromCharCode(65 + (place % 26))

/**
 * All three are replaced in a single pass, so the & of a fresh `&lt;` isn't escaped again.
 */
const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' }
const escaped = (text: string) =>
  // Control characters make the whole file unreadable.
  // eslint-disable-next-line no-control-regex
  text.replace(/[\x00-\x08\x0b\x0c\x0e-\x1f\ufffe\uffff]/g, '').replace(/[&<>]/g, (sign) => entities[sign])

/**
 * Every cell carries its own text, so the workbook needs no table of shared strings. Its reference
 * joins column and row: the 27th cell of row 3 has place 26, which gives `column(0)` and another
 * A, thus AA3.
 */
const rowXml = (row: string[], number: number) =>
  `<row r="${number}">${row
    .map((text, place) => [`${column(place)}${number}`, escaped(text)])
    .map(([cell, text]) => `<c r="${cell}" t="inlineStr"><is><t xml:space="preserve">${text}</t></is></c>`)
    .join('')}</row>`

/**
 * A spreadsheet (.xlsx) for a download, made row by row as it travels: others get their turn in between. All cells are
 * texts, and none is taken for a formula.
 */
export function spreadsheet(rows: Iterable<string[]>) {
  async function* parts() {
    const ready: Uint8Array[] = []
    const zip = new Zip((failure, part) => {
      if (failure) throw failure
      ready.push(part)
    })
    // An entry must be added to the zip before data is pushed into it, because the zip attaches
    // the receiver for its output.
    const file = (name: string) => {
      const entry = new ZipDeflate(name, { level: 1 })
      zip.add(entry)
      return entry
    }
    // These are complete after one push, which `true` marks as the last; the sheet stays open for
    // its rows.
    for (const [name, content] of Object.entries(frame)) file(name).push(xml(content), true)
    const sheet = file('xl/worksheets/sheet1.xml')
    sheet.push(
      xml(`<worksheet xmlns="${sheetMl}"><sheetFormatPr defaultColWidth="18" defaultRowHeight="16"/><sheetData>`),
    )
    // Raised before use, as rows in a sheet count from 1.
    let number = 0
    for (const row of rows) {
      sheet.push(Buffer.from(rowXml(row, ++number)))
      // Rows 1 to 49 go straight on; after the 50th, what is ready is sent and other work gets its
      // turn.
      if (number % 50) continue
      // `splice(0)` also empties the list, without which the same bytes would be sent again.
      yield* ready.splice(0)
      await othersTurn()
    }
    // The sheet has to be finished before `zip.end()` writes the directory of the archive. What
    // both produce is still in `ready` and goes out last, even if there were no rows at all.
    sheet.push(Buffer.from('</sheetData></worksheet>'), true)
    zip.end()
    yield* ready
  }
  // `Readable.from` would treat the parts as objects by default; this way they are bytes, and
  // buffering is measured by their size.
  return Readable.toWeb(Readable.from(parts(), { objectMode: false })) as ReadableStream
}
