import { ref } from 'vue'
import { onNetworkChange } from '@/platform/network'

/** How often the phone has found back to a network: what failed to load before can be asked for again. */
export const reconnections = ref(0)
onNetworkChange((type) => type === 'none' || reconnections.value++)
