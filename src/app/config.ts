import { storage } from '@/lib/storage'
import { appOrigin } from '@/platform/origin'

const settings = import.meta.env

/** An address that starts with "/" lies on the server the app came from. */
const absolute = (address: string) => (address.startsWith('/') ? appOrigin() + address : address)

/** Where uploads go and where pictures and region tables are read from. */
export const bucketRoot = () => absolute(settings.VITE_BUCKET_URL)

/** One of the app's own pictures in the bucket, as `image/avatar.png`. A whole address stays as it is. */
export const picture = (name: string) => (name.startsWith('http') ? name : `${bucketRoot()}vrn-images/${name}`)

function envConfig() {
  const url_config = storage.get('ip') || absolute(settings.VITE_API_URL)
  const isProduction = url_config === settings.VITE_PRODUCTION_API_URL
  const apiHost = absolute(isProduction ? settings.VITE_PRODUCTION_API_URL : settings.VITE_TEST_API_URL)
  const h5SharePath = absolute(isProduction ? settings.VITE_PRODUCTION_H5_URL : settings.VITE_TEST_H5_URL)
  return {
    url_config,
    im_SDKAppID: Number(isProduction ? settings.VITE_PRODUCTION_IM_APP_ID : settings.VITE_TEST_IM_APP_ID),
    /** The edition of the WeChat mini program: 0 released, 2 trial. */
    miniProgram_type: isProduction ? (0 as const) : (2 as const),
    mapUrl: `${apiHost}qvmr-static/baiduMap/index.html#/`,
    /** How cameras are connected. */
    cameraTutorial: `${apiHost}qvmr-static/cameraTutorial/index.html`,
    /** What members agree to, and whoever goes live. */
    agreements: `${apiHost}qvmr-static/`,
    h5SharePath,
    /** Where members publish from a computer. */
    pcSite: absolute(settings.VITE_PC_SITE),
    /** Where sellers look after their shop from a computer. */
    sellerSite: absolute(settings.VITE_SELLER_SITE),
    /** What the official account says about itself. */
    officialAccount: absolute(settings.VITE_OFFICIAL_ACCOUNT_URL),
    h5ProxyUrl: `${h5SharePath}txcos/`,
    isDevelopment: !isProduction,
    placesUrl: absolute(settings.VITE_PLACES_URL),
    placesKey: settings.VITE_PLACES_KEY,
    addressKey: settings.VITE_ADDRESS_KEY,
  }
}

let settled: ReturnType<typeof envConfig> | undefined

/** Settled at the first call, when the app starts; afterwards only `url_config` moves (api/request.ts). */
export const config = () => (settled ??= envConfig())

/** Where the backend has what isn't a call: the chat service, and the streams of lives. */
export const backendOrigin = () => /^http[^/]*\/\/[^/]+/.exec(config().url_config)?.[0] ?? ''
