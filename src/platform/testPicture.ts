/** A moving picture with a clock, and a tone, for whoever has no camera. Answers how to end it, too. */
export function testPicture() {
  const canvas = Object.assign(document.createElement('canvas'), { width: 540, height: 960 })
  const { width, height } = canvas
  const pen = canvas.getContext('2d')!
  const draw = () => {
    const now = new Date()
    // One round takes six seconds. At 1500 ms `turn` is 0.25: the hue is 90 and the dot stands
    // straight below the centre, as a canvas counts y downwards.
    const turn = (now.getTime() % 6000) / 6000
    const ground = pen.createLinearGradient(0, 0, width, height)
    ground.addColorStop(0, `hsl(${turn * 360} 45% 45%)`)
    ground.addColorStop(1, `hsl(${turn * 360 + 70} 45% 30%)`)
    pen.fillStyle = ground
    pen.fillRect(0, 0, width, height)
    pen.fillStyle = '#fff'
    pen.beginPath()
    // The end angle 7 is more than 2π, so the circle closes.
    pen.arc(width / 2 + Math.cos(turn * 2 * Math.PI) * 170, height / 2 + Math.sin(turn * 2 * Math.PI) * 170, 36, 0, 7)
    pen.fill()
    pen.font = '600 64px monospace'
    pen.textAlign = 'center'
    pen.fillText(now.toTimeString().slice(0, 8), width / 2, height / 2 + 22)
  }
  draw()
  // Every 66 ms makes about 15 drawings a second, the rate at which the stream captures.
  const frames = setInterval(draw, 66)
  const picture = canvas.captureStream(15)

  const sound = new AudioContext()
  const tone = sound.createOscillator()
  const volume = sound.createGain()
  const output = sound.createMediaStreamDestination()
  volume.gain.value = 0.05
  // The tone goes into the stream alone, not to the speakers.
  tone.connect(volume).connect(output)
  tone.start()
  const media = new MediaStream([...picture.getTracks(), ...output.stream.getTracks()])

  return {
    media,
    end() {
      // Stopping the tracks would end neither the timer nor the audio context, so each is ended by
      // itself.
      clearInterval(frames)
      void sound.close()
      media.getTracks().forEach((track) => track.stop())
    },
  }
}
