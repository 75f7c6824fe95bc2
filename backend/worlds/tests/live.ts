import communities from './communities'
import { register } from './dispatches'
import shop from './shop'

/** The owner of the communities has a shop and may go live. */
export default function () {
  communities()
  shop()
  register(1001, 3)
}
