import type { LoosePicture } from './devices'

/** What lies in the app's own documents folder outlives a run. Phones side by side have one each. */
const store = new Promise<IDBDatabase>((resolve, reject) => {
  const opening = indexedDB.open(`documents ${window.name}`)
  opening.onupgradeneeded = () => opening.result.createObjectStore('files')
  opening.onsuccess = () => resolve(opening.result)
  opening.onerror = () => reject(opening.error)
})

async function ask<Result>(mode: IDBTransactionMode, request: (files: IDBObjectStore) => IDBRequest<Result>) {
  const asked = request((await store).transaction('files', mode).objectStore('files'))
  return new Promise<Result>((resolve, reject) => {
    asked.onsuccess = () => resolve(asked.result)
    asked.onerror = () => reject(asked.error)
  })
}

/** The path of a picture in the app's documents folder, as `Home/DCIM/1.jpg`. */
export const keepFile = (path: string, content: File) => ask('readwrite', (files) => files.put(content, path))

export const fileOf = async ({ url, name }: LoosePicture) => new File([await (await fetch(url)).blob()], name)

/** All files below a folder of the app's documents, by their paths there. */
export async function filesIn(folder: string) {
  const paths = (await ask('readonly', (files) => files.getAllKeys())) as string[]
  return paths.filter((path) => path.startsWith(`${folder}/`))
}

/** A file of the app's documents: where pages and uploads find it, its bytes, and when it was made. */
export async function ownFile(path: string) {
  const file = (await ask('readonly', (files) => files.get(path))) as File | undefined
  if (!file) throw { message: `There is no ${path}` }
  return { address: `${URL.createObjectURL(file)}#/${path}`, size: file.size, time: file.lastModified }
}
