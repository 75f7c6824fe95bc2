/*
 * Serves the page behind a download link, which asks for a code and then sends the photos of a
 * pack as a zip. Both `showPack` and `sendPack` look the pack up through `linked` and answer 410
 * when the link no longer holds. After that `sendPack` has the code proved: a refusal brings the
 * form back with its message, and a right code starts the download. The pages are plain HTML from
 * `frame`, without any script.
 */
import type { Context } from 'hono'
import { html } from 'hono/html'
import { callerAddress } from '../address'
import { allOrNothing } from '../changes'
import { meetDeadlines } from '../deadlines'
import { Refusal } from '../reply'
import { dateTime } from '../time'
import { now } from '../world'
import { zipOf } from '../zip'
import { albums } from './albums'
import { filesOf, packCodes, packs, type StoredPack } from './packs'

/** The pack behind a link, with its album, for as long as the link holds. */
function linked(context: Context) {
  meetDeadlines()
  const [pack] = packs.where('key', context.req.param('key') ?? '')
  const album = pack && albums.get(pack.albumId)
  // The moment of `expireTime` itself is already too late. An unknown key, a missing album,
  // another status and an expired link all give undefined, so the page can't tell them apart.
  return album && pack.status === 1 && now() < pack.expireTime ? { pack, album } : undefined
}

/**
 * Hono's `html` escapes plain strings such as an album's title, while the parts built with `html`
 * are inserted as markup.
 */
const frame = (title: string, content: unknown) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <meta name="robots" content="noindex" />
      <title>${title}</title>
      <style>
        body {
          margin: 0;
          min-height: 100vh;
          display: grid;
          place-items: center;
          background: #f5f6f8;
          color: #222;
          font:
            16px/1.6 system-ui,
            'PingFang SC',
            'Microsoft YaHei',
            sans-serif;
        }
        main {
          box-sizing: border-box;
          width: min(420px, 100vw - 32px);
          padding: 32px;
          border-radius: 12px;
          background: white;
        }
        h1 {
          margin: 0 0 8px;
          font-size: 20px;
          overflow-wrap: anywhere;
        }
        p {
          margin: 0 0 16px;
          color: #666;
          font-size: 14px;
        }
        [role='alert'] {
          color: #c62828;
        }
        input,
        button {
          box-sizing: border-box;
          width: 100%;
          height: 48px;
          margin-top: 8px;
          border-radius: 8px;
          font: inherit;
        }
        input {
          padding: 0 16px;
          border: 1px solid #ccc;
          letter-spacing: 4px;
        }
        button {
          margin-top: 16px;
          border: 0;
          background: #1f6feb;
          color: white;
          cursor: pointer;
        }
      </style>
      <main>${content}</main>
    </html>`

const gone = () =>
  frame(
    '照片下载',
    html`<h1>下载链接已失效</h1>
      <p>链接已过期或被删除，请联系相册的主人重新生成。</p>`,
  )

/**
 * `refusal` is there only after a failed try; the form posts to its own address, so the key
 * needn't be repeated in it.
 */
const form = (title: string, { photoIds, expireTime }: StoredPack, refusal?: string) =>
  frame(
    `${title} · 照片下载`,
    html`<h1>${title}</h1>
      <p>共 ${photoIds.length} 张照片，链接有效期至 ${dateTime(expireTime)}</p>
      <form method="post">
        <label>提取码<input name="code" required maxlength="20" autocomplete="off" autofocus /></label>
        ${refusal ? html`<p role="alert">${refusal}</p>` : ''}
        <button>下载照片</button>
      </form>`,
  )

/** Where the link of a pack leads: the page that asks for its code. */
export function showPack(context: Context) {
  const found = linked(context)
  return found ? context.html(form(found.album.title, found.pack)) : context.html(gone(), 410)
}

/** Whoever tells the right code gets the photos. */
export async function sendPack(context: Context) {
  const { code } = await context.req.parseBody()
  // Looked up anew, as the link may have expired while the form was open. The body is read first,
  // so nothing is awaited between this lookup and the proof of the code.
  const found = linked(context)
  if (!found) return context.html(gone(), 410)
  const { pack, album } = found
  try {
    allOrNothing(() => proveCode(pack, String(code ?? ''), callerAddress(context)))
  } catch (failure) {
    // Only a refusal belongs on the form; other failures are passed on instead of being shown as a
    // wrong code.
    if (!(failure instanceof Refusal)) throw failure
    return context.html(form(album.title, pack, failure.message), 403)
  }
  // The length is known before the stream starts, so the header can announce it.
  const { length, stream } = await zipOf(filesOf(pack))
  // Header values can't carry Chinese characters as they are, so the title goes into `filename*`
  // percent-encoded as UTF-8.
  return context.body(stream(), 200, {
    'content-type': 'application/zip',
    'content-length': String(length),
    'content-disposition': `attachment; filename*=UTF-8''${encodeURIComponent(`${album.title}_N.zip`)}`,
  })
}

function proveCode(pack: StoredPack, code: string, address: string) {
  if (packCodes.isRight(code, pack, address)) return
  // `countWrong` is handed over as a callback, so the wrong try isn't counted yet at the moment of
  // the throw inside `allOrNothing`. Tries are counted by pack and address together.
  throw new Refusal('提取码错误', 1, () => packCodes.countWrong(pack, address))
}
