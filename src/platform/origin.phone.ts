/** A packed app comes from no server: what begins with "/" lies beside its backend. */
export const appOrigin = () => import.meta.env.VITE_API_URL.split('/', 3).join('/')
