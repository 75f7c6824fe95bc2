/** In a browser the framework's `web-view` doesn't hand on what its page posts. Answers how to stop listening. */
export function hearHostedPage(address: string, posted: () => void) {
  function receive({ source }: MessageEvent) {
    const frames = [...document.querySelectorAll('iframe')]
    if (
      frames.some(({ src, contentWindow }) => src === new URL(address, location.href).href && contentWindow === source)
    )
      posted()
  }
  window.addEventListener('message', receive)
  return () => window.removeEventListener('message', receive)
}
