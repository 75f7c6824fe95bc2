/** Cut behind so many characters, an emoji counting as one. Not everybody has a job: nothing stays nothing. */
export function cut(text: string | null | undefined, longest: number, left = longest) {
  const characters = [...(text ?? '')]
  return characters.length > longest ? `${characters.slice(0, left).join('')}...` : characters.join('')
}
