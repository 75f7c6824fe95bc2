/*
 * Gives each caller a fresh empty ref; the name is ignored and nothing is stored.
 */
import { ref } from 'vue'

export const runText = (_name: string) => ref('')
