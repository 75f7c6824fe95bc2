import type { ApiResponse } from '@/api/service'
import type { CosCredentials } from '@/api/records/common'
import { uploadSignature } from '@/lib/media/uploadSignature'
import { signApi } from '@/lib/sign'
import { api, bucket } from './site'

/** Puts the moving picture into the bucket and tells its address to the app's page. */
export async function uploadFile(gif: Blob) {
  const credentials = await getAuthorization()
  if (!credentials) return
  const key = `${Date.now()}app${Math.ceil(Math.random() * 1000)}.gif`
  const form = new FormData()
  const fields = {
    key,
    success_action_status: '200',
    Signature: uploadSignature(credentials),
    'x-cos-security-token': credentials.XCosSecurityToken,
  }
  for (const [name, value] of Object.entries(fields)) form.append(name, value)
  form.append('file', gif, key)
  const { status } = await fetch(bucket, { method: 'POST', body: form })
  if (status === 200) tellApp(bucket + key)
}

async function getAuthorization() {
  const address = `${api}common-service/upload/getAuthorization`
  const timestamp = Date.now()
  const sign = await new Promise<string>((done) => signApi(address, { timestamp }, done))
  const answer = await fetch(address, { method: 'POST', body: JSON.stringify({ timestamp, sign }) })
  const { code, data } = (await answer.json()) as ApiResponse<CosCredentials>
  return code === 0 ? data : undefined
}

/** To the page of the app in whose `web-view` this one stands. */
function tellApp(address: string) {
  if (parent !== window) return parent.postMessage(address, '*')
  const { webview } = (window as unknown as { plus: { webview: WebViews } }).plus
  const data = { name: 'postMessage', arg: { data: [address] } }
  const message = { type: 'WEB_INVOKE_APPSERVICE', args: { data, webviewIds: [webview.currentWebview().id] } }
  webview.postMessageToUniNView(message, '__uniapp__service')
}

interface WebViews {
  currentWebview(): { id: string }
  postMessageToUniNView(message: object, to: string): void
}
