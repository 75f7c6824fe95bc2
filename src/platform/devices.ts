/** A picture beside the virtual phone: in its gallery, or in a camera. */
export interface LoosePicture {
  name: string
  url: string
  size: number
  width: number
  height: number
  /** As the camera writes it. */
  captureTime?: string
  /** The camera can't read it. */
  isBroken?: boolean
}

/** What the camera on the cable does. */
export type CableEvent = 'in' | 'out' | 'shot'

/** Takes the place of a camera's FTP program, as long as the phone's server runs. */
export interface FtpServer {
  login(userName: string, password: string): boolean
  receive(folder: string, picture: LoosePicture): Promise<unknown>
}

interface Devices {
  /** Undefined: whoever sits in front is asked for files. */
  gallery?: LoosePicture[]
  camera: {
    isPlugged: boolean
    /** Sony's way to send each photo as it is shot. */
    sendsAtOnce: boolean
    card: LoosePicture[]
    tell(event: CableEvent): void
  }
  /** The next server won't start. */
  ftpFails: boolean
  ftp?: FtpServer
}

declare global {
  interface Window {
    devices?: Devices
  }
}

/** Belongs to the page around the phone frame, if there is one, and so outlives the app's run. */
export const devices = ((parent as Window).devices ??= {
  camera: { isPlugged: false, sendsAtOnce: false, card: [], tell() {} },
  ftpFails: false,
})

/** The name stands at its end, as in a path. */
export const pathOf = ({ url, name }: LoosePicture) => `${url}#/${name}`
