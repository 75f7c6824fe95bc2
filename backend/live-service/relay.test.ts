/*
 * Checks that a viewer, entered before the offer is read, is removed once the failed connection
 * has closed.
 */
import { expect, test } from 'vitest'
import { Relay } from './relay'

test('an offer that is no good leaves nobody among the viewers', async () => {
  const relay = new Relay()
  await expect(relay.send('m=video 9 UDP/TLS/RTP/SAVPF 96\r\na=mid:0\r\na=rtpmap:96 VP8/90000\r\n')).rejects.toThrow()
  await expect.poll(() => relay).toHaveProperty('viewers.size', 0)
})
