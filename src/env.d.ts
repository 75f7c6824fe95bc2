/// <reference types="vite/client" />
/// <reference types="@dcloudio/types" />
/// <reference types="sard-uniapp/global" />

interface ImportMetaEnv {
  readonly VITE_PUBLIC_URL: string
  readonly VITE_API_URL: string
  readonly VITE_PRODUCTION_API_URL: string
  readonly VITE_TEST_API_URL: string
  readonly VITE_PRODUCTION_H5_URL: string
  readonly VITE_TEST_H5_URL: string
  readonly VITE_PRODUCTION_IM_APP_ID: string
  readonly VITE_TEST_IM_APP_ID: string
  readonly VITE_SIGNING_TEXT: string
  readonly VITE_BUCKET_URL: string
  readonly VITE_BUCKET_HOSTS: string
  readonly VITE_PLACES_URL: string
  readonly VITE_PLACES_KEY: string
  readonly VITE_ADDRESS_KEY: string
  readonly VITE_PC_SITE: string
  readonly VITE_SELLER_SITE: string
  readonly VITE_OFFICIAL_ACCOUNT_URL: string
  readonly VITE_FTP_PASSWORD: string
  readonly VITE_MINI_PROGRAM_ID: string
  readonly VITE_SERVICE_PHONE: string
  readonly VITE_BADGED_SHOP_ID: string
  readonly VITE_VIDEO_USER_ID: string
  readonly VITE_VIDEO_HOST: string
}

/** Its own typings can't be found. */
declare module 'solarlunar' {
  const solarLunar: {
    /** The day's place in the lunar month, its name, the month's, and the solar term that begins on it, if any. */
    solar2lunar(
      year: number,
      month: number,
      day: number,
    ): { lDay: number; dayCn: string; monthCn: string; term: string }
  }
  export default solarLunar
}

/** Colours and frames of moving pictures, as far as the app uses them. */
declare module 'gifenc' {
  export function quantize(pixels: Uint8Array | Uint8ClampedArray, colours: number): number[][]
  export function applyPalette(pixels: Uint8Array | Uint8ClampedArray, palette: number[][]): Uint8Array
  export function GIFEncoder(): {
    writeFrame(
      index: Uint8Array,
      width: number,
      height: number,
      options: { palette: number[][]; /** In ms. */ delay: number },
    ): void
    finish(): void
    bytes(): Uint8Array<ArrayBuffer>
  }
}
