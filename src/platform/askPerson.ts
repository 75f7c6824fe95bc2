/**
 * Asks whoever sits in front of the browser what the phone, or an app on it, would have answered.
 * `extra` stands above the choices: a picture to judge, a field to fill in.
 */
export function askPerson<Choice extends string>(
  title: string,
  text: string,
  choices: readonly Choice[],
  ...extra: HTMLElement[]
) {
  return new Promise<Choice>((resolve) => {
    const dialog = document.createElement('dialog')
    dialog.className = 'ask-person'
    const heading = Object.assign(document.createElement('strong'), { textContent: title })
    const body = Object.assign(document.createElement('p'), { textContent: text })
    const buttons = choices.map((choice) => {
      const button = Object.assign(document.createElement('button'), {
        textContent: choice,
        className: 'ask-person-choice',
      })
      button.onclick = () => {
        dialog.remove()
        resolve(choice)
      }
      return button
    })
    dialog.append(heading, body, ...extra, ...buttons)
    document.body.append(dialog)
    dialog.show()
  })
}
