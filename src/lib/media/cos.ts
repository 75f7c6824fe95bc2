import { sha1 } from 'js-sha1'
import type { CosCredentials } from '@/api/records/common'
import { getAuthorization } from '@/api/common-service'
import { bucketRoot } from '@/app/config'
import { told } from '@/lib/tips'
import { uploadSignature } from './uploadSignature'

type Progress = (event: UniApp.OnProgressUpdateResult) => void

/**
 * A name that nobody guesses: identity photos lie open until their form is accepted, at most a day. The hash keeps one
 * name from telling what the phone's random numbers will be next.
 */
export function objectName() {
  const secret = sha1(`${Math.random()}${Math.random()}${Math.random()}`)
  return `${Date.now()}app${parseInt(secret.slice(0, 13), 16)}`
}

let cached: CosCredentials | undefined
let asking: Promise<void> | undefined
let isTold = false

/** Once for all uploads that wait for them. */
async function credentials() {
  if (cached && Date.now() / 1000 + 30 < cached.ExpiredTime) return cached
  await (asking ??= ask().finally(() => (asking = undefined)))
  // Where no new ones were to be had, the bucket may still take the old ones.
  return cached
}

async function ask() {
  const answer = await getAuthorization().catch(() => undefined)
  if (answer?.code === 0) cached = answer.data
  else if (!isTold) {
    isTold = true
    void told('', '临时密钥获取失败').then(() => (isTold = false))
  }
}

/** Puts a local file into the bucket and answers its address there. */
const upload = (path: string, extension: string, progress?: Progress) =>
  put(`${objectName()}.${path.includes('.mp3') ? 'mp3' : extension}`, path, progress)

async function put(key: string, path: string, progress?: Progress) {
  const secret = await credentials()
  if (!secret) throw { message: '上传失败' }

  return new Promise<string>((resolve, reject) => {
    const task = uni.uploadFile({
      url: bucketRoot(),
      filePath: path,
      name: 'file',
      header: { 'x-cos-acl': 'default' },
      formData: {
        key,
        success_action_status: '200',
        Signature: uploadSignature(secret),
        'x-cos-security-token': secret.XCosSecurityToken,
        'x-cos-acl': 'default',
      },
      success: ({ statusCode }) =>
        statusCode === 200 ? resolve(bucketRoot() + key) : reject({ message: '上传失败', statusCode }),
      fail: () => reject({ message: '网络超时' }),
    })
    if (progress) task.onProgressUpdate(progress)
  })
}

/** The first three differ in the ending that the file gets in the bucket. */
export const cosUploader = {
  uploadFile: (path: string) => upload(path, 'png'),
  /** Keeps the file's own ending, if it has one: what is chosen in a browser hasn't. */
  uploadImage: (path: string, progress?: Progress) => upload(path, /\.(\w+)$/.exec(path)?.[1] ?? 'png', progress),
  /** Takes an ending, or a type as "image/png". */
  uploadImgFix: (type: string, path: string, progress?: Progress) => upload(path, type.replace('image/', ''), progress),
  /** Under a name of its own. */
  uploadAs: put,
}
